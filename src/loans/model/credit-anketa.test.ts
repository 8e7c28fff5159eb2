import { CreditAnketaFieldRecord, CreditAnketaRecord, parseCreditAnketa } from './credit-anketa';

const field = (NAME: string, PROPERTIES: object = {}): CreditAnketaFieldRecord => ({
  PID: { NAME },
  PROPERTIES,
});
const [a, b, psk] = [field('A'), field('B'), field('PSK')];

it.each<[string, CreditAnketaRecord | undefined, Record<string, string[]>]>([
  ['nothing', undefined, {}],
  [
    'every group',
    {
      PERSONALDATA: [b, a],
      ADDRESSES: [a],
      ADDINFO: [b],
      RESTRUCTPARAMS: [a],
      OFFER: [b],
      CONTACTS: [a],
      OVERALL: [b],
    },
    {
      personalData: ['B', 'A'],
      addresses: ['A'],
      addinfo: ['B'],
      restructParam: ['A'],
      offer: ['B'],
      contacts: ['A'],
      overall: ['B'],
    },
  ],
  [
    'the full cost after a programme',
    { CREDITPSK: psk, CREDITPROGRAM: [a, b], OFFER: [a] },
    { creditProgram: ['A', 'B', 'PSK'], offer: ['A'] },
  ],
  ['the full cost without a programme', { CREDITPSK: psk, CREDITPROGRAM: [] }, {}],
  ['a lone field', { PERSONALDATA: a }, { personalData: ['A'] }],
])('reads %s of a description', (_, description, expected) => {
  const groups = Object.entries(parseCreditAnketa(description))
    .filter(([, fields]) => fields.length)
    .map(([group, fields]) => [group, fields.map(({ name }: { name: string }) => name)]);
  expect(Object.fromEntries(groups)).toEqual(expected);
});

const conditions = [{ field: 'B', target: 'EDIT', compare: '1' }];

it.each([
  [
    { MANDATORY: '0', EDIT: 1, PREFILL: true },
    { mandatory: true, edit: true, prefill: true },
  ],
  [
    { MANDATORY: 0, EDIT: '', PREFILL: false },
    { mandatory: false, edit: false, prefill: false },
  ],
  [{ '\u0421ONDITIONS': conditions }, { conditions }],
  [{ '\u0421ONDITIONS': conditions[0] }, { conditions }],
  [{ CONDITIONS: conditions }, { conditions: undefined }],
])('reads the properties %j', (properties, expected) => {
  expect(parseCreditAnketa({ OFFER: [field('A', properties)] }).offer[0]).toMatchObject(expected);
});

it('adds to a given description, behind its fields', () => {
  const target = parseCreditAnketa({ OFFER: [a] });
  parseCreditAnketa({ OFFER: [b] }, true, target);
  expect(target).toMatchObject({ adjustableRate: true, offer: [{ name: 'A' }, { name: 'B' }] });
});
