import {
  findObjectWithKey,
  normalizeXmlArrays,
  parseJsonSafe,
  stringifySafe,
  toArray,
  toArrayIfObject,
} from './object-utils';

it('finds the object that owns a key, depth first', () => {
  const value = { ERRORCODE: 5 };
  const reply = {
    Header: { Id: null },
    Body: [{ Result: { Value: value } }],
    Late: { ERRORCODE: 0 },
  };
  expect(findObjectWithKey(reply, 'ERRORCODE')).toBe(value);
  expect(findObjectWithKey(reply, 'CODE')).toBeNull();
  expect(findObjectWithKey(reply, '')).toBe(reply);
  expect(findObjectWithKey(null, 'ERRORCODE')).toBeNull();
});

it.each([
  ['lines of a text', { STR1: 'a', STR2: 'b', Note: 'dropped' }, [/STR/], ['a', 'b']],
  [
    'tables of rows of cells',
    { TABLES: { TABLE1: { ROW1: { COL1: '1', COL2: {} } }, TABLE2: { Name: 'x' } } },
    [/ROW/, /COL/, /TABLE[0-9]*$/],
    { TABLES: [[['1', []]], { Name: 'x' }] },
  ],
  ['an empty tree', {}, [/ROW/], []],
])('turns %s into lists', (_, tree, patterns, lists) => {
  const before = structuredClone(tree);
  expect(normalizeXmlArrays(tree, patterns)).toEqual(lists);
  expect(tree).toEqual(before);
});

it('reads lists that may come as single objects', () => {
  const card = { Id: 1 };
  expect([toArray(card), toArray([card]), toArray(0), toArray('')]).toEqual([
    [card],
    [card],
    [],
    [],
  ]);
  expect([toArrayIfObject(card), toArrayIfObject('text'), toArrayIfObject(null)]).toEqual([
    [card],
    [],
    [],
  ]);
});

it('survives broken JSON and objects that refer to themselves', () => {
  const loop: { self?: unknown } = {};
  loop.self = loop;
  expect(parseJsonSafe('{"a":1}')).toEqual({ a: 1 });
  expect(parseJsonSafe('{"a":')).toBe('{"a":');
  expect(stringifySafe(loop)).toBe('null');
});
