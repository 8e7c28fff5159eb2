/*
 * Tries how pieces of code are put together into files, given their sizes, their imports and the
 * sets in which they are fetched. Pieces have one-letter names, so a string such as 'abd' stands
 * for three of them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { groupPieces } from './tools/file-groups.ts';

const fetch = (names: string, weight = 1) => ({ pieces: new Set(names), weight });
const piece = (size: number, imports = '') => ({ size, imports: [...imports] });
/**
 * Sorted within each file and among the files, so the tests do not depend on the order in which
 * groups are found.
 */
const grouped = (pieces: Record<string, ReturnType<typeof piece>>, ...fetches: unknown[]) =>
  groupPieces(new Map(Object.entries(pieces)), fetches as ReturnType<typeof fetch>[])
    .map((names) => names.sort().join(''))
    .sort();

test('small pieces that are fetched together lie in one file, others by themselves', () => {
  const pieces = { a: piece(100), b: piece(200), c: piece(300), d: piece(90_000), e: piece(100) };
  assert.deepEqual(grouped(pieces, fetch('abd'), fetch('abc'), fetch('ab'), fetch('e')), [
    'abc',
    'd',
    'e',
  ]);
});

test('what is fetched most carries nothing that only a rare page needs', () => {
  const pieces = { a: piece(1000), b: piece(1000) };
  assert.deepEqual(grouped(pieces, fetch('a'), fetch('ab')), ['ab']);
  // With equal weights b may ride along with a; once a alone is fetched 50 times as often, b is
  // kept out.
  assert.deepEqual(grouped(pieces, fetch('a', 50), fetch('ab')), ['a', 'b']);
});

test('no two files need each other', () => {
  // "a" needs "c" by way of "b", which is too large to come along for everybody.
  const pieces = { a: piece(10, 'b'), b: piece(90_000, 'c'), c: piece(10) };
  const fetches = [fetch('ac'), fetch('ac'), fetch('abc')];
  // Two fetches want a and c together, but a file "ac" would need b while b needs c from it.
  // Without the import in a, the next line gets them joined.
  assert.deepEqual(grouped(pieces, ...fetches), ['a', 'b', 'c']);
  assert.deepEqual(grouped({ ...pieces, a: piece(10) }, ...fetches), ['ac', 'b']);
});
