import { RequisiteRegExps } from './requisite-reg-exps';

const digits = (count: number) => '7'.repeat(count);
const noInn = [digits(11), `${digits(12)}abc`, `00${digits(10)}`, '0'.repeat(12), ''];

it.each<[Exclude<keyof typeof RequisiteRegExps, 'prototype'>, string[], string[]]>([
  ['innRegexpDefault', ['0', digits(12), `0${digits(11)}`], [...noInn, digits(10)]],
  ['innRegexpWithoutZero', [digits(12)], [...noInn, '0']],
  ['innRecipientTaxRegexpDefault', ['0', digits(10), digits(12)], noInn],
  ['innRecipientSelfRegexpDefault', ['0', digits(10), digits(12)], noInn],
  ['innRecipientPostIncome', [digits(10), digits(12)], [...noInn, '0']],
  ['uinRegexpDefault', ['0', digits(20), digits(25)], [digits(21)]],
  ['uinRegexpWithoutZero', [digits(20), digits(25)], ['0', digits(26)]],
  ['oktmoRegexpDefault', ['', digits(11)], ['0', '00000000', digits(12)]],
  ['docNumberRegexpDefault', ['123;456'], ['', digits(16), '12a']],
  ['docDateRegexpDefault', ['0', '31.12.2199'], ['31.02.2022', '01.13.2022', '31.12.1899']],
  ['docDateRegexpWithoutZero', ['01.01.1900'], ['0', '01.01.2200']],
])('%s', (name, good, bad) => {
  expect([...good, ...bad].filter((text) => RequisiteRegExps[name].test(text))).toEqual(good);
});

it('knows the days of the calendar, and no others', () => {
  const two = (number: number) => String(number).padStart(2, '0');
  const misjudged: string[] = [];
  for (let year = 1900; year < 2200; year++) {
    for (let month = 1; month <= 12; month++) {
      for (let day = 0; day <= 32; day++) {
        const text = `${two(day)}.${two(month)}.${year}`;
        const exists = new Date(Date.UTC(year, month - 1, day)).getUTCDate() === day;
        if (RequisiteRegExps.docDateRegexpWithoutZero.test(text) !== exists) misjudged.push(text);
      }
    }
  }
  expect(misjudged).toEqual([]);
});
