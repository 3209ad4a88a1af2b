// Runs every check and stops at the first that fails. Prints what failed, and how many tests ran.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { stripVTControlCharacters } from 'node:util';
import { installIfMissing } from './install.mjs';

installIfMissing();
const folder = mkdtempSync(join(tmpdir(), 'kitchnest-test-'));
const [unit, sandbox, browser] = ['unit', 'sandbox', 'browser'].map((name) => join(folder, `${name}.json`));
// The browser step is told its report's path through the environment, which child processes
// inherit; the other two get theirs as an argument.
process.env.PLAYWRIGHT_JSON_OUTPUT_FILE = browser;
// The steps write into a pipe, where tools would find no terminal and drop their colours. A value
// that is already set stays.
if (process.stdout.isTTY) process.env.FORCE_COLOR ??= '1';

const steps = [
  ['lint'],
  ['types'],
  ['texts'],
  ['test:unit', '--reporters=json', '--reporters=minimal', `--output-file=${unit}`],
  ['build:sandbox'],
  ['test:sandbox', '--reporter=json', '--reporter=minimal', `--outputFile=${sandbox}`],
  ['build:app'],
  ['build:production'],
  ['test:browser', '--reporter=dot,json'],
];
for (const [step, ...args] of steps) {
  console.log(`\n> ${step}`);
  // Setting the exit code instead of leaving at once lets the lines below still count the results
  // and remove the folder after a failure.
  process.exitCode = await run(step, args);
  if (process.exitCode) {
    console.log(`\n${step} failed`);
    break;
  }
}

const { passed, failed, skipped } = count();
rmSync(folder, { recursive: true });
console.log(`\n${passed} passed, ${failed} failed, ${skipped} skipped`);

/** Leaves out the tables of files that each build of the app prints. */
async function run(step, args) {
  const child = spawn('npm', ['run', '--silent', step, '--', ...args], {
    stdio: ['inherit', 'pipe', 'inherit'],
    shell: process.platform === 'win32',
  });
  // Listens before the output is read: the child may close while the loop still runs, and a
  // listener added later would wait forever.
  const ended = once(child, 'close');
  for await (const line of createInterface({ input: child.stdout })) {
    // Colour codes are taken out for the comparison only. A row like "main.js | main | 1.20 MB" is
    // dropped.
    if (!/ \| .*(Raw size|\d (bytes|[kM]B))|more lazy chunks/.test(stripVTControlCharacters(line))) console.log(line);
  }
  const [code] = await ended;
  // A step ended by a signal has no code and counts as failed.
  return code ?? 1;
}

/** Adds up what the runners report. */
function count() {
  const total = { passed: 0, failed: 0, skipped: 0 };
  // A step that was never reached left no report and adds nothing.
  for (const file of [unit, sandbox, browser].filter(existsSync)) {
    const { stats, ...report } = JSON.parse(readFileSync(file, 'utf8'));
    // Only Playwright's report has `stats`. A flaky test there failed first and passed when
    // repeated, so it counts as passed.
    total.passed += stats ? stats.expected + stats.flaky : report.numPassedTests;
    total.failed += stats ? stats.unexpected : report.numFailedTests;
    total.skipped += stats ? stats.skipped : report.numPendingTests + report.numTodoTests;
  }
  return total;
}
