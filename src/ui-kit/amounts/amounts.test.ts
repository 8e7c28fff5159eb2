/*
 * Checks how amounts and currency signs are written: in elements by the directives, as strings by
 * the pipes and the formatter. The directives write in effects, so their cases set signals on a
 * host component and wait for `whenStable`. The pipes need no injection and are called directly.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { AmountHtmlFormatter } from './amount-html-formatter';
import { BalanceFormatDirective } from './balance-format.directive';
import { CurrencySignDirective } from './currency-sign.directive';
import { CurrencySignLYVDirective } from './currency-sign-lyv.directive';
import { MoneyFormatPipe } from './money-format.pipe';
import { NumberPipe } from './number.pipe';
import { NumberFormatDirective } from './number-format.directive';

type Amount = number | string | null;

/**
 * Binds both amount directives to the same signals, so one case compares their texts. The
 * placeholder shows whether a missing amount leaves the element's own content alone.
 */
@Component({
  imports: [BalanceFormatDirective, NumberFormatDirective],
  template: `
    <p [balanceFormat]="amount()" [showPlusSign]="plus()">Нет данных</p>
    <p [numberFormat]="amount()" [showPlusSign]="plus()">Нет данных</p>
  `,
})
class Amounts {
  readonly amount = signal<Amount>(null);
  readonly plus = signal(false);
}

@Component({
  imports: [CurrencySignDirective],
  template: `<span [currencySign]="code()"></span>`,
})
class MarkupSign {
  readonly code = signal('810');
}

/**
 * With both directives imported, both match `[currencySign]` on the one element;
 * `CurrencySignDirective` then finds the other there and leaves the writing to it. Inheriting
 * `code` lets one loop drive both hosts.
 */
@Component({
  selector: 'app-text-sign',
  imports: [CurrencySignDirective, CurrencySignLYVDirective],
  template: `<span [currencySign]="code()"></span>`,
})
class TextSign extends MarkupSign {}

const texts = (fixture: ComponentFixture<unknown>, selector: string): string[] =>
  [...fixture.nativeElement.querySelectorAll(selector)].map((element) => element.textContent);

describe('amounts in elements', () => {
  // The columns are amount, plus sign, `balanceFormat` text and `numberFormat` text. Numbers come
  // out with two decimals, while a string keeps longer ones: '12.345' gives 12,345. A plus needs a
  // whole part above zero, so 0.5 gets none.
  it.each<[Amount, boolean, string, string]>([
    [0, false, '0,00', '0'],
    [7654321.891, false, '7 654 321,89', '7 654 321.89'],
    [-0.5, false, '-0,50', '-0.50'],
    [0.004, false, '0,00', '0'],
    [3300.2999999999997, false, '3 300,30', '3 300.30'],
    ['1500.5', false, '1 500,50', '1 500.50'],
    ['1500,5', false, '1 500,50', '1 500.50'],
    ['12', false, '12,00', '12'],
    ['12.0', false, '12,00', '12'],
    ['12.345', false, '12,345', '12.345'],
    [1000, true, '+1 000,00', '+1 000'],
    [0.5, true, '0,50', '0.50'],
    [-20, true, '-20,00', '-20'],
    ['<img src=x>', false, '<img src=x>,00', '<img src=x>'],
  ])('%s, plus sign %s: %s and %s', async (amount, plus, balance, number) => {
    const fixture = TestBed.createComponent(Amounts);
    fixture.componentInstance.plus.set(plus);
    fixture.componentInstance.amount.set(amount);
    await fixture.whenStable();
    expect(texts(fixture, 'p')).toEqual([balance, number]);
    // An amount that looks like markup must stay text; `AmountDisplay` writes it through
    // `textContent`, so no element comes of it.
    expect(fixture.nativeElement.querySelector('img')).toBeNull();
  });

  it('sets the kopecks apart, and a missing amount removes the one before', async () => {
    const fixture = TestBed.createComponent(Amounts);
    await fixture.whenStable();
    // Nothing has been written yet, so null removes nothing and the placeholder stays. The first
    // amount replaces it for good, which is why the later null leaves the element empty.
    expect(texts(fixture, 'p')).toEqual(['Нет данных', 'Нет данных']);
    fixture.componentInstance.amount.set(1.5);
    await fixture.whenStable();
    expect(texts(fixture, '.balance_kopek')).toEqual([',50', '.50']);
    fixture.componentInstance.amount.set(null);
    await fixture.whenStable();
    expect(texts(fixture, 'p')).toEqual(['', '']);
  });
});

// The columns are code, markup and plain text. The two tables differ: 392 gets the fallback markup
// but no text, and `month` has a text of its own but only the fallback markup.
it.each([
  ['810', '<span class="currency rub">₽</span>', '₽'],
  ['643', '<span class="currency rub">₽</span>', '₽'],
  ['840', '<span class="currency usd">$</span>', '$'],
  ['978', '<span class="currency eur">€</span>', '€'],
  ['AirMiles', '<span class="currency airmiles">✈</span>', ''],
  ['A99', '<span class="currency silver">Ag</span>', ''],
  ['A76', '<span class="currency platinum">Pt</span>', ''],
  ['month', '<span class="currency other">ед.</span>', 'мес'],
  ['A98', '<span class="currency gold">Au</span>', ''],
  ['392', '<span class="currency other">ед.</span>', ''],
])(
  'the sign of %s as markup, and as text where both directives serve',
  async (code, markup, text) => {
    for (const [type, content] of [
      [MarkupSign, markup],
      [TextSign, text],
    ] as const) {
      const fixture = TestBed.createComponent(type);
      await fixture.whenStable();
      // Changed after a first render with 810, so the rows with another code also prove that a new
      // sign replaces the old one.
      fixture.componentInstance.code.set(code);
      await fixture.whenStable();
      expect(fixture.nativeElement.firstChild.innerHTML).toBe(content);
    }
  },
);

// Rounds to two decimals, halves away from zero: 0.125 gives 0,13 and -0.125 gives -0,13. A tiny
// negative keeps its minus, as in -0,00.
it.each([
  [987, '987,00'],
  [-98, '-98,00'],
  [1000, '1 000,00'],
  [-9876.219, '-9 876,22'],
  [0.125, '0,13'],
  [-0.125, '-0,13'],
  [-0.001, '-0,00'],
  ['9876.567', '9 876,57'],
  [null, '0,00'],
  ['нет', ''],
])('number of %s is "%s"', (value, text) => {
  expect(new NumberPipe().transform(value)).toBe(text);
});

// Decimals are cut, so 12.345 gives 12.34. Yet 3300.2999999999997 gives 3 300.30, because it first
// becomes 3300.300000 at six decimals and is cut after that.
it.each([
  [null, 2, '0.00'],
  ['7654321,891', 2, '7 654 321.89'],
  [-4321.5, 2, '-4 321.50'],
  ['.5', 2, '0.50'],
  [-0.5, 2, '-0.50'],
  [12.345, 2, '12.34'],
  [3300.2999999999997, 2, '3 300.30'],
  ['1 500,5', 2, '1 500.50'],
  [4321.99, 0, '4 321'],
])('moneyFormat of %s with %i decimals is %s', (value, fraction, text) => {
  expect(new MoneyFormatPipe().transform(value, fraction)).toBe(text);
});

// A zero fraction is dropped, and a zero amount reads back as an empty string.
it.each([
  ['4 321.50', '4321.50'],
  ['4 321.00', '4321'],
  ['0', ''],
  ['0.00', ''],
])('moneyFormat reads %s back as "%s"', (text, value) => {
  expect(new MoneyFormatPipe().parse(text)).toBe(value);
});

// A currency code may be a number or a string. A whole amount loses both its kopecks and the space
// before the sign.
it.each([
  [9876.5, '810', '9 876.50 ₽'],
  [9876, 810, '9 876₽'],
  [100, '392', '100ед.'],
])('AmountHtmlFormatter writes %s in %s as %s', (amount, currency, text) => {
  expect(AmountHtmlFormatter(amount, currency, true, true)).toBe(text);
});
