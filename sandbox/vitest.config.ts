/*
 * Sets which specs run, those of the sandbox and the scripts, and their shared setup file.
 */
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: { include: ['sandbox/**/*.spec.ts', 'scripts/*.spec.mjs'], setupFiles: ['src/testing/patience.ts'] },
});
