/*
 * Tries the size accounting of the build in a temporary folder, then the real route list of the
 * repository. The first test writes chunks of known size and hands over matching build metadata,
 * so the expected totals can be added up by hand.
 */
import assert from 'node:assert/strict';
import { randomBytes } from 'node:crypto';
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { loadsOf, wayToMainPage } from './tools/budgets.ts';
import { root } from './tools/project.ts';

test('a load counts what it imports, and neither what came before nor what comes on use', (t) => {
  const pages = mkdtempSync(join(tmpdir(), 'bank-budgets-'));
  t.after(() => rmSync(pages, { recursive: true }));
  writeFileSync(join(pages, 'index.html'), '<link href="styles.css"><script src="main.js">');
  // The sizes given below are powers of two, so a wrong total tells which chunk was counted or
  // left out. Random bytes do not shrink when compressed.
  const chunk = (name: string, kilobytes: number, imports: string[] = [], onUse: string[] = []) => {
    writeFileSync(join(pages, name), randomBytes(kilobytes * 1000));
    const all = [
      ...imports.map((path) => ({ path, kind: 'import-statement' })),
      ...onUse.map((path) => ({ path, kind: 'dynamic-import' })),
    ];
    return { [name]: { inputs: { [`src/${name}`]: {} }, imports: all } };
  };
  const outputs = {
    ...chunk('styles.css', 1),
    ...chunk('main.js', 2, [], ['cabinet.js']),
    ...chunk('cabinet.js', 4, ['main.js', 'lists.js'], ['loans.js']),
    ...chunk('lists.js', 8, ['money.js']),
    ...chunk('money.js', 16),
    ...chunk('loans.js', 32, ['money.js']),
  };

  const sizes = loadsOf(pages, { outputs }, ['src/cabinet.js']).map(({ size }) => Math.round(size));
  // The start is styles.css and main.js, 1 + 2 = 3. The cabinet adds itself, lists.js and, through
  // that, money.js: 4 + 8 + 16 = 28. Its import of main.js is already loaded, and loans.js comes
  // only on use.
  assert.deepEqual(sizes, [3, 28]);
  assert.throws(() => loadsOf(pages, { outputs }, ['src/moved.js']), /does not hold/);
});

test('the way to the main page is read from the list that the application fetches', () => {
  const way = wayToMainPage();
  assert.ok(way.includes('src/dashboard/main.routes.ts'));
  assert.deepEqual(
    way.filter((file) => !existsSync(join(root, file))),
    [],
  );
});
