// The quick look before a commit: `npm run check`. Formats and lints what differs from main,
// mending what can be mended, and checks the types and layers that those files can reach.
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { sprite } from './sprite.ts';
import { layers, types } from './tools/checks.ts';
import { capture, giveUp, root } from './tools/project.ts';
import { runSteps, type Step } from './tools/steps.ts';
import { waitingFiles } from './tools/waiting-files.js';

const git = async (...args: string[]) => {
  const { code, output } = await capture('git', args);
  return code ? [] : output.split('\n').filter(Boolean);
};

const [base] = [
  ...(await git('merge-base', 'main', 'HEAD')),
  ...(await git('merge-base', 'origin/main', 'HEAD')),
];
if (!base) giveUp('There is no branch "main" to compare with: git fetch origin main');
const changed = [
  ...(await git('diff', '--name-only', base)),
  ...(await git('ls-files', '--others', '--exclude-standard')),
].filter((file) => existsSync(join(root, file)));
const code = changed.filter((file) => /\.ts$|^src\/.*\.html$/.test(file));

const when = (files: RegExp, step: Step): Step[] =>
  changed.some((file) => files.test(file)) ? [step] : [];

const results = await runSteps(
  [
    ...when(/^src\/.*(?<!\.test)\.(ts|html)$/, types.application),
    ...when(/^src\/.*\.ts$/, types.tests),
    // The stand-in bank speaks the application's types.
    ...when(/^(sandbox|e2e|scripts)\/|^src\/.*(?<!\.test)\.ts$/, types.tools),
    ...when(/\.ts$/, layers),
    ...when(/\.ts$|^src\/.*\.html$/, {
      name: 'lint',
      command: ['eslint', '--fix', '--max-warnings=0', ...code],
    }),
  ],
  3,
);
// After the lint, whose mends are not formatted.
const formatting: Step = {
  name: 'formatting',
  command: ['prettier', '--write', '--ignore-unknown', ...changed],
};
results.push(...(await runSteps(when(/./, formatting), 1)));
if (results.some(({ ok }) => !ok)) process.exitCode = 1;

// They look like living code, and nobody would see the change.
for (const [reason, files] of Object.entries(waitingFiles)) {
  for (const file of files.filter((one) => changed.some((name) => name.startsWith(`src/${one}.`))))
    console.log(`! No client reaches src/${file} yet. It waits for ${reason}`);
}

// Fails on the name of an icon that has no drawing.
sprite();
