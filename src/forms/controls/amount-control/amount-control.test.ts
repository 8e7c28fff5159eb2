import { Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { AmountControlModel, AmountControlModelOptions } from '../../model/amount-control-model';
import {
  CreditCreateSliderControlModel,
  SliderControlModelOptions,
} from '../../model/credit-create-slider-control-model';
import { AmountControl } from './amount-control';
import { AmountProgressControl } from './amount-progress-control';
import { AmountSliderControl } from './amount-slider-control';

let fixture: ComponentFixture<unknown>;
let page: HTMLElement;
let field: HTMLInputElement;

async function draw(component: Type<unknown>, inputs: Record<string, unknown>): Promise<void> {
  fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  page = fixture.nativeElement;
  field = page.querySelector('input') as HTMLInputElement;
}

function insert(data: string): void {
  field.setRangeText(data, field.selectionStart ?? 0, field.selectionEnd ?? 0, 'end');
  field.dispatchEvent(new InputEvent('input', { data, inputType: 'insertText' }));
}

const type = (keys: string): void => [...keys].forEach(insert);
const shown = (): string =>
  `${field.value.slice(0, field.selectionStart ?? 0)}|${field.value.slice(field.selectionStart ?? 0)}`;
const texts = (selector: string): string[] =>
  [...page.querySelectorAll(selector)].map((part) => part.textContent.replace(/\s+/g, ' ').trim());

describe('amount-control', () => {
  async function drawAmount(
    value: number | null,
    options: AmountControlModelOptions = {},
    inputs = {},
  ): Promise<AmountControlModel> {
    const model = new AmountControlModel('Amount', value, { showFastButton: true, ...options });
    await draw(AmountControl, { model, ...inputs });
    return model;
  }

  async function press(index: number): Promise<void> {
    page.querySelectorAll('button')[index].click();
    await fixture.whenStable();
  }

  it.each<[string, string, number, string, AmountControlModelOptions?]>([
    ['5678', '5 678|', 5678, '5 678,00'],
    ['12.', '12,|', 12, '12,00'],
    ['1,5,', '1,5|', 1.5, '1,50'],
    [',', '0,|', 0, '0,00'],
    ['07', '7|', 7, '7,00'],
    ['00', '0|', 0, '0,00'],
    ['0,05', '0,05|', 0.05, '0,05'],
    ['12,345', '12,34|', 12.34, '12,34'],
    ['-1р5', '1,5|', 1.5, '1,50'],
    ['1500ю50', '1 500,50|', 1500.5, '1 500,50'],
    ['1500Б50', '1 500,50|', 1500.5, '1 500,50'],
    ['1500/50', '1 500,50|', 1500.5, '1 500,50'],
    ['р', '|', 0, ''],
    ['98765432109871', '9 876 543 210 987,|', 9876543210987, '9 876 543 210 987,00'],
    ['12,5', '12|', 12, '12', { isIntegerOnly: true, autoFractionZero: false }],
    ['1,234.', '1,234|', 1.234, '1,2340', { fractionSize: 4 }],
    ['1234,5', '1234.5|', 1234.5, '1234.50', { decimalSeparator: '.', withSeparator: false }],
  ])('takes the keys %s as %s', async (keys, typed, sent, left, options) => {
    const model = await drawAmount(null, options);
    const heard = vi.fn();
    model.ValueChanges.subscribe(heard);
    field.focus();
    type(keys);
    await fixture.whenStable();
    expect([shown(), model.CurrentValue]).toEqual([typed, sent]);
    if (!options?.isIntegerOnly) expect(heard).toHaveBeenCalledTimes(keys.length);
    field.blur();
    expect([field.value, model.CurrentValue]).toEqual([left, sent]);
  });

  it.each([
    ['1500-00', '1 500,00|', 1500],
    ['12 300–50', '12 300,50|', 12300.5],
    ['1 500 руб 50 коп', '1 500,50|', 1500.5],
    ['1 500 руб. 50 коп.', '1 500,50|', 1500.5],
    ['1500/50', '1 500,50|', 1500.5],
    ['1500 ₽ за 3 мес.', '1 500|', 1500],
  ])('takes %s, copied from a document, as %s', async (copied, typed, sent) => {
    const model = await drawAmount(null);
    field.focus();
    insert(copied);
    expect([shown(), model.CurrentValue]).toEqual([typed, sent]);
  });

  it.each<[unknown, string, number]>([
    [1500.5, '1 500,50', 1500.5],
    [3300.2999999999997, '3 300,30', 3300.3],
    [-150, '0,00', 0],
    ['1500.5', '1 500,50', 1500.5],
    ['1,239', '1,23', 1.23],
    [1e21, '9 999 999 999 999,00', 9999999999999],
  ])('shows what it sends when %s is put into its reactive control', async (put, text, sent) => {
    const model = await drawAmount(null);
    model.Control.setValue(put);
    await fixture.whenStable();
    expect([field.value, model.CurrentValue]).toEqual([text, sent]);
  });

  it.each<AmountControlModelOptions>([{}, { fractionSize: 0 }, { decimalSeparator: '.' }])(
    'with %j shows what it sends through a thousand edits at any place',
    async (options) => {
      const model = await drawAmount(null, options);
      const pieces = ['0', '9', '5', ',', '.', '', ' ', '-', '000', '1.234,5', '9999999999', 'р.'];
      let seed = 1;
      const any = (count: number): number => (seed = (seed * 48271) % 2147483647) % count;
      field.focus();
      for (let step = 1; step <= 1000; step++) {
        const start = any(field.value.length + 1);
        field.setSelectionRange(start, start + any(3));
        insert(pieces[any(pieces.length)]);
        if (step % 7 === 0) await press(any(4));
        if (step % 11 === 0) field.blur();
        expect(field.value).toMatch(/^((0|[1-9]\d{0,2}( \d{3}){0,4})([.,]\d{0,2})?)?$/);
        expect(Number(field.value.replaceAll(' ', '').replace(',', '.'))).toBe(model.CurrentValue);
        field.focus();
      }
    },
    60_000,
  );

  it('tells of each edit, and once of a held Enter', async () => {
    const model = await drawAmount(null);
    const told: unknown[] = [];
    model.OnInput.subscribe((text) => told.push([text, model.CurrentValue]));
    model.OnEnter.subscribe(() => told.push('enter'));
    field.focus();
    type('1,');
    for (const repeat of [false, true]) {
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', repeat }));
    }
    expect(told).toEqual([['1', 1], ['1,', 1], 'enter']);
  });

  it.each<[AmountControlModelOptions, number, string]>([
    [{}, 200000, 'может быть не более 184320.5'],
    [{ maxValue: 15000 }, 20000, 'может быть не более 15000'],
    [{ minValue: 1000 }, 5, 'должно быть не менее 1000'],
    [{ minValue: 0.01 }, 0, 'должно быть не менее 0.01'],
  ])('with %j and a balance says of %d: %s', async (options, amount, message) => {
    const model = await drawAmount(null, { label: 'Сумма', ...options });
    model.setProduct({ Balance: 184320.5 }, true);
    model.setValue(amount);
    await fixture.whenStable();
    expect(texts('.form__validation')).toEqual([`Значение в поле "Сумма" ${message}`]);
  });

  it('takes back a decimal point alone', async () => {
    await drawAmount(null, { decimalSeparator: '.' });
    field.focus();
    type('1500.');
    field.setRangeText('', 5, 6, 'end');
    field.dispatchEvent(new InputEvent('input', { inputType: 'deleteContentBackward' }));
    expect(shown()).toBe('1 500|');
  });

  it('does not make 50 of a 5 typed before the zero', async () => {
    const model = await drawAmount(0);
    field.focus();
    field.setSelectionRange(0, 0);
    type('5');
    expect([shown(), model.CurrentValue]).toEqual(['5|', 5]);
  });

  it.each(['dblclick', 'contextmenu'])('gives up the whole amount after a %s', async (event) => {
    const model = await drawAmount(1058.92);
    field.focus();
    // As browsers do, and phones at a long press: the group of digits under the pointer.
    field.setSelectionRange(2, 5);
    field.dispatchEvent(new MouseEvent(event));
    type('1000');
    expect([shown(), model.CurrentValue]).toEqual(['1 000|', 1000]);
  });

  it('shows what a listener makes of the amount, and lets one that repeats it be', async () => {
    const model = await drawAmount(null);
    model.ValueChanges.subscribe((amount) => model.setValue(Math.min(amount, 500), false));
    field.focus();
    type('12,0');
    await fixture.whenStable();
    expect(shown()).toBe('12,0|');
    field.select();
    type('9999');
    expect([field.value, model.CurrentValue]).toEqual(['500', 500]);
  });

  it('adds quick amounts to the kopeck and enters the balance of the moment', async () => {
    const model = await drawAmount(0.07, {}, { isShowAllAmount: true });
    expect(texts('button')).toEqual(['+ 100₽', '+ 500₽', '+ 1 000₽', 'Всю сумму']);
    await press(0);
    await press(2);
    expect([field.value, model.CurrentValue]).toEqual(['1 100,07', 1100.07]);
    await press(3);
    expect(model.CurrentValue).toBe(0);
    model.setProduct({ Currency: '840', Balance: 320.57 });
    await press(3);
    expect([field.value, texts('.amount-control__currency'), texts('button')[0]]).toEqual([
      '320,57',
      ['$'],
      '+ 100$',
    ]);
    expect(page.classList).not.toContain('is-overlimit');
    model.setValue(320.58, false);
    await fixture.whenStable();
    expect(page.classList).toContain('is-overlimit');
  });

  it('sends no form by Enter on a quick amount or on the help', async () => {
    TestBed.configureTestingModule({ providers: [{ provide: ModalService, useValue: {} }] });
    await drawAmount(500, { label: 'Сумма', hint: 'До 15 000 ₽' }, { isShowAllAmount: true });
    const heard: unknown[] = [];
    page.addEventListener('keydown', ({ target }) => heard.push(target));
    for (const element of [...page.querySelectorAll('button'), field]) {
      element.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    }
    expect(heard).toEqual([field]);
  });

  it('never rounds the whole balance up to more than there is', async () => {
    const model = await drawAmount(null, { fractionSize: 0 }, { isShowAllAmount: true });
    model.setProduct({ Balance: 320.57 });
    await press(3);
    expect([field.value, model.CurrentValue]).toEqual(['320', 320]);
  });

  it.each([{ readonly: true }, { disabled: true }])('with %j takes nothing', async (options) => {
    const model = await drawAmount(1000, options);
    field.focus();
    type('5');
    await press(0);
    expect([field.readOnly, field.value, model.CurrentValue]).toEqual([true, '1 000,00', 1000]);
  });
});

describe('amount-progress-control', () => {
  it.each([
    [250.1, '74.99', ['Остаток: 749.90 ₽']],
    [1200, '0', []],
  ])('takes %d from 1000', async (value, percent, line) => {
    const model = new AmountControlModel('Limit', 1000, { currency: 'RUR' });
    await draw(AmountProgressControl, { model, value });
    const fill = page.querySelector<HTMLElement>('.amountControl__graph__line__fill');
    expect(parseFloat(fill?.style.width ?? '')).toBeCloseTo(Number(percent));
    expect(texts('.amountControl__leftBalance')).toEqual(line);
    model.Focus.next();
    expect(document.activeElement).toBe(field);
  });
});

describe('amount-slider-control', () => {
  const loan = { minValue: 100000, maxValue: 5000000, sliderStep: 10000, currency: '810' };
  let heard: number[];

  async function drawSlider(
    value: number,
    options: SliderControlModelOptions,
  ): Promise<CreditCreateSliderControlModel> {
    const model = new CreditCreateSliderControlModel('Sum', value, {
      showSlider: true,
      ...options,
    });
    heard = [];
    model.ValueChanges.subscribe((sum) => heard.push(sum));
    await draw(AmountSliderControl, { model });
    return model;
  }

  it.each([
    ['9999999', '5 000 000', '5 000 000', 5000000],
    ['50', '50', '100 000', 100000],
    ['250000,99', '250 000', '250 000', 250000],
  ])('brings %s within its bounds when it is left', async (keys, typed, left, sent) => {
    await drawSlider(300000, loan);
    expect([field.value, ...texts('.amount-control__range-label-item')]).toEqual([
      '300 000',
      '100 000 ₽',
      '5 000 000 ₽',
    ]);
    field.focus();
    field.select();
    type(keys);
    expect([field.value, heard]).toEqual([typed, []]);
    field.blur();
    await fixture.whenStable();
    expect([field.value, heard]).toEqual([left, [sent]]);
  });

  it('has given the form its amount before a button gets the tap', async () => {
    const model = await drawSlider(300000, loan);
    field.focus();
    type('0');
    document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    expect(model.CurrentValue).toBe(3000000);
  });

  it('follows the thumb and tells the form once, when it is let go', async () => {
    await drawSlider(12, { minValue: 6, maxValue: 264, currency: 'month' });
    const slider = page.querySelector('[type=range]') as HTMLInputElement;
    for (const [months, term] of [
      ['6', '6 мес'],
      ['132', '11 лет'],
      ['252', '21 год'],
      ['30', '2 года 6 мес'],
    ]) {
      slider.value = months;
      slider.dispatchEvent(new Event('input'));
      await fixture.whenStable();
      expect([field.value, texts('.amount-control__currency_month'), heard]).toEqual([
        months,
        [term],
        [],
      ]);
    }
    slider.dispatchEvent(new Event('pointerup'));
    slider.dispatchEvent(new Event('change'));
    expect(heard).toEqual([30]);
  });

  it('stops at round sums, and at both of its bounds', async () => {
    await drawSlider(30500, { minValue: 30500, maxValue: 1234567, sliderStep: 50000 });
    const slider = page.querySelector('[type=range]') as HTMLInputElement;
    const ends = [slider.min, slider.max];
    const stops: string[] = [];
    for (const place of ['0', '50000', '1200000', '1250000']) {
      slider.value = place;
      slider.dispatchEvent(new Event('input'));
      await fixture.whenStable();
      stops.push(field.value);
    }
    expect([slider.step, ...ends]).toEqual(['50000', '0', '1250000']);
    expect(stops).toEqual(['30 500', '50 000', '1 200 000', '1 234 567']);
  });

  it.each([{ minValue: 5, maxValue: 5 }, {}])(
    'with %j leaves nothing to choose',
    async (bounds) => {
      await drawSlider(5, bounds);
      expect([field.readOnly, page.querySelector('[type=range]')]).toEqual([true, null]);
    },
  );
});
