/*
 * Checks the account key, the VAT computation, the rule for a zero UIN and the reading of kept
 * orders. The validators are called directly on bare form controls, with the neighbouring fields
 * supplied by small functions, so no whole form is built.
 */
import { FormControl } from '@angular/forms';
import { accountKeyValidator } from './account-key-validator';
import { PastOrder, requestOf } from './past-order';
import { vatAmount } from './vat';
import { zeroUinValidator } from './zero-uin-validator';

describe('the requisites of a payment order', () => {
  // Spaces in the account are ignored, and an empty account or an empty BIK passes, since there is
  // nothing to compare yet.
  it.each<[account: string, bik: string, corrAccount: string, isRight: boolean]>([
    ['40702810800000002851', '044525974', '30101810145250000974', true],
    ['40702 810 8 0000 0002851', '044525974', '30101810145250000974', true],
    ['40702810900000002851', '044525974', '30101810145250000974', false],
    ['40702810800000002851', '044525975', '30101810145250000974', false],
    // The treasury's accounts have no key.
    ['03100643000000017300', '017003983', '40102810445370000059', true],
    // At a settlement centre the region stands for the bank.
    ['40101810700000010041', '044525000', '0', false],
    ['40101810800000010041', '044525000', '0', true],
    ['40101810800000010041', '044525000', '30101810145250000974', false],
    ['40702810800000002851', '', '', true],
    ['', '044525974', '', true],
  ])('holds %s against the BIK %s and %s: %s', (account, bik, corrAccount, isRight) => {
    const check = accountKeyValidator(() => ({ bik, corrAccount }));
    expect(check(new FormControl(account)) === null).toBe(isRight);
  });

  // At 20 per cent, 1.01 is 101 kopecks: 101 × 20 = 2020, and four decimal places give 0.2020,
  // trimmed to '0.202'. The rate 16.67 adds two places of its own.
  it.each([
    [1000, '20', '200'],
    [1.01, '20', '0.202'],
    [0.01, '10', '0.001'],
    [1234.56, '0', '0'],
    [100, '16.67', '16.67'],
    [2_000_000.35, '10', '200000.035'],
  ])('computes the tax of %d at %s %% to the last decimal: %s', (amount, rate, tax) => {
    expect(vatAmount(amount, rate)).toBe(tax);
  });

  // In the last row false switches the rule off, so three zeros are not even looked for.
  it.each([
    ['0', ['0', '0'], false],
    ['0', ['0', '12'], true],
    ['18210202200000000018', ['0', '0'], true],
    ['0', false, true],
  ] as const)('takes the UIN %s beside %j: %s', (uin, others, isRight) => {
    const check = zeroUinValidator(() => others && [...others]);
    expect(check(new FormControl(uin)) === null).toBe(isRight);
  });

  // The zero in `FIELD_108` must become '0' and not vanish as an empty value.
  it('are texts again in an order that the bank has kept with numbers', () => {
    const kept = { Currency: 810, FIELD_16: 'ФНС', FIELD_108: 0, NDS_PERCENTAGE: 20, FIELD_482: 1 };
    expect(requestOf(kept as unknown as PastOrder)).toMatchObject({
      Currency: '810',
      FIELD_16: 'ФНС',
      FIELD_108: '0',
      NDS_PERCENTAGE: '20',
      FIELD_482: '1',
    });
  });

  // Beyond 2^53 a JavaScript number cannot hold every integer; at this size neighbours lie 8192
  // apart, so the parsed account may be another one.
  it('name no other account where a number was too long to keep its last digits', () => {
    const kept = JSON.parse('{"FIELD_17":40817810099910004312}') as PastOrder;
    expect(requestOf(kept).FIELD_17).toBeUndefined();
  });
});
