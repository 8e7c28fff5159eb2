import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { root } from './tools/project.ts';

/** Orders that no test names, and why. */
const excused = {
  'They only ask for a code.': ['CB_PAYERSENDSMS', 'sendSms'],
  'The answer to their code carries them out, and that is tried.': [
    'cancelScheduling',
    'setDefaultBankForAlias',
  ],
  'No client reaches them yet.': ['account/post-bind-partner-with-phone', 'generateWalletRegData'],
};

const read = (pattern: string, exclude: string[] = []) =>
  globSync(pattern, { cwd: root, exclude }).map((file) => readFileSync(join(root, file), 'utf8'));

// A journey taps: only who refuses an order, loses its answer or counts it names the call. Seen are
// orders whose name stands in the call itself.
test('tests try the bad endings of every order', () => {
  const [names] = read('src/core/requests/api-names.ts');
  const nameOf = (action: string) => names.match(`  ${action} = '(?:server/)?([^']+)'`)?.[1];
  const sent =
    /\b_?order\w*(?:<[^(]*>)?\(\s*(?:ApiModule\.\w+,\s*)?(?:ApiAction\.(\w+)|'([\w/-]+)')/g;
  const orders = read('src/**/*.ts', ['**/*.test.ts', 'src/devtools/**']).flatMap((code) =>
    [...code.matchAll(sent)].map(([, action, service]) => (action ? nameOf(action) : service)),
  );
  const tests = read('{src/**/*.test,e2e/**/*}.ts').join();
  const untried = new Set(orders.filter((order) => !new RegExp(`\\b${order}['\`]`).test(tests)));
  assert.deepEqual(
    [...untried].sort(),
    Object.values(excused).flat().sort(),
    'Give the order `badEndings` or `expectSoundEndings` (e2e/README.md)',
  );
});
