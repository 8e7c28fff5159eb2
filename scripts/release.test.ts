import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { androidManifest } from './tools/manifest.ts';
import { root } from './tools/project.ts';
import { releaseFaults } from './tools/release-check.ts';

const read = (file: string) => readFileSync(join(root, file), 'utf8');

test('a build with the emulated phone, the developer route or a style that crashes is no release', (t) => {
  const pages = mkdtempSync(join(tmpdir(), 'bank-release-'));
  t.after(() => rmSync(pages, { recursive: true }));
  mkdirSync(join(pages, 'settings'));
  // Each call overwrites the same two files, so it judges only the script and settings it was
  // given.
  const faults = (script: string, settings: string) => {
    writeFileSync(join(pages, 'main.js'), script);
    writeFileSync(join(pages, 'settings/tevlar-settings.json'), settings);
    return releaseFaults(pages);
  };

  assert.deepEqual(faults('', read('public/settings/tevlar-settings.json')), []);
  // Empty settings count as an open route: it has to be closed explicitly, as the shipped settings
  // do.
  assert.deepEqual(faults(read('src/device/emulation.demo.ts'), '{}'), [
    'main.js holds the emulated phone',
    'the developer route is open',
  ]);

  const closed = read('public/settings/tevlar-settings.json');
  const style = '@starting-style{.toast{opacity:0}}';
  assert.deepEqual(faults(style, closed), ['main.js crashes older browsers']);
  assert.deepEqual(faults(`@supports (color: light-dark(red,red)){${style}}`, closed), []);
});

test('every build tells the bank the version that the phone has installed', () => {
  const { version } = JSON.parse(read('package.json'));
  const told = [...read('angular.json').matchAll(/"APP_VERSION": "'(.*)'"/g)];
  // A set folds equal numbers into one, so a single build with another version adds a second
  // member and fails, as does a file without any match.
  assert.deepEqual(new Set(told.map(([, number]) => number)), new Set([version]));
});

test('only the build outside the store asks to install packages', () => {
  assert.match(androidManifest(false), /REQUEST_INSTALL_PACKAGES/);
  assert.doesNotMatch(androidManifest(true), /REQUEST_INSTALL_PACKAGES/);
});

test("no phone copies a client's data to its successor", () => {
  assert.match(androidManifest(true), /dataExtractionRules="@xml\/data_extraction_rules"/);
  const rules = read('native/android/app/src/main/res/xml/data_extraction_rules.xml');
  // The web view's storage, with the identifier of a known device, and the phone's preferences.
  for (const place of ['root', 'sharedpref']) {
    // Compared as plain text, so the rule has to keep this spelling, attribute order and spacing.
    assert.ok(rules.includes(`<exclude domain="${place}" path="." />`));
  }
});
