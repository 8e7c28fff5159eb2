/*
 * Checks the sprite against the icon table, the search for icon names in sources, and the errors
 * for names without a drawing.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { iconsIn, iconTable, sprite } from './sprite.ts';

test('every icon that the table or a screen names has a drawing', () => {
  // A symbol counts only if `<path ` directly follows its opening tag.
  const symbols = [...sprite().matchAll(/<symbol id="([^"]+)" viewBox="[^"]+"><path /g)];
  assert.deepEqual(symbols.map(([, id]) => id).sort(), Object.keys(iconTable()).sort());
});

test('icons are found however a screen asks for them, except those named at run time', () => {
  const source = `
    <tv-svg iconPath="sprite.svg#sun" /> <tv-svg [iconPath]="'sprite.svg#' + name" />
    <tv-icon class="large" name="moon" /> <tv-icon [name]="name" />
    <nav-item mainIcon="star" [arrowIcon]="arrow" />
    <tv-ui-button [icon]="{ iconName: 'comet', iconPosition: 'left' }" />
    [{ tab: 'main', icon: 'main' }, { title: 'Марс', icon: 'mars' }, { icon: '/static/a.svg' }]`;
  assert.deepEqual(iconsIn(source), ['sun', 'moon', 'star', 'comet', 'mars']);
});

test('a name without a drawing stops the build', () => {
  // With no used names, the check of the sources cannot throw first, so the error comes from the
  // lookup of the drawing file.
  const none = new Map<string, string>();
  assert.throws(() => sprite({ star: 'no-such-drawing' }, none), /"star".*"no-such-drawing"/);
  assert.throws(
    () => sprite({ star: 'star' }, new Map([['moon', 'page.html']])),
    /page\.html.*"moon"/,
  );
});
