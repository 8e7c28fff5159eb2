/*
 * Runs the builds, checks and test suites as steps and ends with one line of totals. Suites with a
 * `count` write a report into a temporary folder, from which it takes their passed and failed
 * numbers. The results then decide the exit code and the sums.
 */
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { safariWindow } from './tools/browser.ts';
import { layers, types } from './tools/checks.ts';
import { runSteps, type Step, type TestCount } from './tools/steps.ts';

/**
 * A new folder for each run keeps runs side by side from reading each other's reports.
 */
const reports = await mkdtemp(join(tmpdir(), 'bank-tests-'));
const unit = join(reports, 'unit.json');
const node = join(reports, 'node.tap');
const journeys = join(reports, 'journeys.json');

const json = async (file: string) => JSON.parse(await readFile(file, 'utf8'));

// Long ones first, so that none of them is left to run alone.
const steps: Step[] = [
  { name: 'demonstration build', command: ['node', 'scripts/build.ts', 'demo'] },
  {
    name: 'unit and screen tests',
    command: ['ng', 'test', '--reporters=default', '--reporters=json', `--output-file=${unit}`],
    count: async (): Promise<TestCount> => {
      const { numPassedTests, numFailedTests } = await json(unit);
      return { passed: numPassedTests, failed: numFailedTests };
    },
  },
  { name: 'release build within its budgets', command: ['node', 'scripts/build.ts', 'production'] },
  { name: 'lint', command: ['eslint', '--max-warnings=0', '.'] },
  types.application,
  types.tests,
  types.tools,
  layers,
  { name: 'formatting', command: ['prettier', '--check', '.'] },
  {
    name: 'tests of the stand-in bank and the scripts',
    command: [
      'node',
      '--test',
      '--test-reporter=spec',
      '--test-reporter-destination=stdout',
      '--test-reporter=tap',
      `--test-reporter-destination=${node}`,
      '{sandbox,scripts}/**/*.test.ts',
    ],
    count: async () => {
      const report = await readFile(node, 'utf8');
      // The `m` flag lets the pattern match one whole line of the report: `# pass 12` gives 12.
      const total = (name: string) =>
        Number(report.match(new RegExp(`^# ${name} (\\d+)$`, 'm'))?.[1]);
      return { passed: total('pass'), failed: total('fail') };
    },
  },
  {
    name: 'journeys',
    // Beside the other heavy steps the browsers would run out of time.
    after: ['demonstration build', 'unit and screen tests'],
    command: ['playwright', 'test', '--reporter=list,json'],
    env: { PLAYWRIGHT_JSON_OUTPUT_FILE: journeys },
    count: async () => {
      const { stats } = await json(journeys);
      // A flaky test passed only on a retry and counts as failed here: 1 unexpected and 2 flaky
      // make 3.
      return { passed: stats.expected, failed: stats.unexpected + stats.flaky };
    },
  },
];

/**
 * Half of the available parallelism, rounded down but at least 1: 8 gives 4, and 1 gives 1.
 */
const results = await runSteps(steps, Math.max(1, Math.floor(availableParallelism() / 2)));
// The counts come from these files, so the folder may go only after the steps have ended.
await rm(reports, { recursive: true, force: true });

if (!safariWindow())
  console.log(
    "– journey in Safari's engine: left out, since this machine lacks it (webkit2gtk-driver, xvfb, openbox)",
  );

const broken = results.filter(({ ok }) => !ok);
if (broken.length) {
  console.log(`\nFailed: ${broken.map(({ name }) => name).join(', ')}`);
  // Setting the code instead of exiting at once lets the totals below still be printed.
  process.exitCode = 1;
}

// CI reads this line, so it stands alone at the very end. A step that fails without a failed test
// of its own counts as one: a red run never ends on "0 failed".
const passed = results.reduce((sum, result) => sum + result.passed, 0);
/**
 * Broken steps with 0 and 3 failed tests add up to 1 + 3 = 4.
 */
const failed = broken.reduce((sum, result) => sum + Math.max(1, result.failed), 0);
console.log(`\n${passed} passed, ${failed} failed`);
