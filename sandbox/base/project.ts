import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

function findProject(folder: string): string {
  return existsSync(join(folder, 'package.json')) ? folder : findProject(dirname(folder));
}

/** Where the app's sources, its packages and its build lie, for the bundled server as for the tests. */
export const projectFolder = findProject(dirname(fileURLToPath(import.meta.url)));
