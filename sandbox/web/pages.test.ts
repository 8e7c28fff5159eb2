/*
 * Checks over real HTTP how a bank serves a built application. The test writes a tiny build into a
 * temporary folder, starts a bank on it and compares status, headers and text of the replies.
 */
import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { TestClient } from '../test-client.ts';

test('the application is served with its routes, packed and cached by name', async (t) => {
  const pages = mkdtempSync(join(tmpdir(), 'pages-'));
  t.after(() => rmSync(pages, { recursive: true }));
  const inline = "document.title = 'Банк'";
  writeFileSync(join(pages, 'index.html'), `<body><script>${inline}</script>${' '.repeat(2000)}`);
  writeFileSync(join(pages, 'main-4SWWAO7R.js'), '// '.padEnd(5000, 'x'));
  mkdirSync(join(pages, 'static'));
  writeFileSync(join(pages, 'static/bank-settings.json'), '{}');
  const { bank } = await TestClient.open(t, { pages });
  const get = (path: string) =>
    fetch(bank.url + path, { headers: { 'Accept-Encoding': 'gzip, br' } });

  const route = await get('/cabinet/main?id=1');
  assert.equal(route.status, 200);
  assert.match(await route.text(), /Банк/);
  assert.equal(route.headers.get('Cache-Control'), 'no-cache');
  // The digest covers the exact text between the script tags; one blank more would change it.
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(inline));
  const policy = route.headers.get('Content-Security-Policy');
  assert.ok(policy?.includes(`'sha256-${Buffer.from(digest).toString('base64')}'`));

  // Brotli is expected although gzip stands first in the request, since the server goes by its own
  // order.
  const script = await get('/main-4SWWAO7R.js');
  assert.equal(script.headers.get('Content-Encoding'), 'br');
  assert.match(script.headers.get('Cache-Control') ?? '', /immutable/);
  assert.equal((await script.text()).length, 5000);

  // "settings" after the dash looks like a hash of eight characters, but static is not a folder
  // where hashed names are recognised.
  const settings = await get('/static/bank-settings.json');
  assert.equal(settings.headers.get('Cache-Control'), 'no-cache', 'a word of eight letters');

  assert.equal((await get('/main-OLD00000.js')).status, 404, 'a missing script is not the page');
  // Written as %2f, the slashes keep fetch from folding the dots away. Decoded and normalised, the
  // path is /etc/passwd inside the pages folder, where nothing lies; having no extension, it
  // counts as a route.
  assert.equal(
    (await get('/..%2f..%2fetc%2fpasswd')).status,
    200,
    'the page, no file from outside',
  );
  assert.match(await (await get('/..%2f..%2fetc%2fpasswd')).text(), /Банк/);
});
