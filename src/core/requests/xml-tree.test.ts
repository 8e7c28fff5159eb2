/*
 * Pairs XML texts with the trees they must give.
 */
import { xmlTree } from './xml-tree';

it.each([
  ['<a/>', { a: {} }],
  ['<a>Тариф &amp; лимит</a>', { a: { '#text': 'Тариф & лимит' } }],
  ['<a id="1" b=""/>', { a: { '@attributes': { id: '1', b: '' } } }],
  ['<a><p/><q/><p n="2"/><p/></a>', { a: { p: [{}, { '@attributes': { n: '2' } }, {}], q: {} } }],
  ['<a>1<!--n-->2</a>', { a: { '#text': ['1', '2'], '#comment': 'n' } }],
  ['<a><constructor>1</constructor></a>', { a: { constructor: { '#text': '1' } } }],
])('reads %s', (xml, tree) => {
  expect(JSON.stringify(xmlTree(xml))).toBe(JSON.stringify(tree));
});
