import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MaskOptions } from './mask-options';
import { readPhone } from './read-phone';
import { TvMask } from './tv-mask.directive';
import { TvMaskNew } from './tv-mask-new.directive';

const phone: MaskOptions = { mask: '+7 (999) 999-99-99', unMask: true, printMask: '+7' };
const date: MaskOptions = { mask: '99.99.9999', emitOnComplete: true };
const card: MaskOptions = { mask: '0000 0000 0000 0000', rules: { '0': /[0-9]/ } };

@Component({
  imports: [ReactiveFormsModule, TvMask, TvMaskNew],
  template: `
    @if (isNew()) {
      <input [formControl]="control" [tvMaskNew]="mask()" (foreignPhone)="foreign = true" />
    } @else {
      <input [formControl]="control" [tvMask]="mask()" />
    }
  `,
})
class Host {
  readonly mask = signal<MaskOptions | null>(null);
  readonly isNew = signal(false);
  readonly control = new FormControl<string | null>(null);
  foreign = false;
}

/** Does to an input what a browser does. */
class Field {
  readonly sent: (string | null)[] = [];

  constructor(
    readonly host: Host,
    readonly element: HTMLInputElement,
  ) {
    host.control.valueChanges.subscribe((value) => this.sent.push(value));
  }

  /** The text with the caret as "|". */
  get shown(): string {
    const { value, selectionStart } = this.element;
    return `${value.slice(0, selectionStart ?? 0)}|${value.slice(selectionStart ?? 0)}`;
  }

  get last(): string | null | undefined {
    return this.sent.at(-1);
  }

  select(from: number, to = from): this {
    this.element.setSelectionRange(from, to);
    return this;
  }

  put(text: string, inputType = 'insertFromPaste'): this {
    const { value, selectionStart, selectionEnd } = this.element;
    const start = selectionStart ?? 0;
    this.element.value = value.slice(0, start) + text + value.slice(selectionEnd ?? 0);
    this.select(start + text.length);
    this.element.dispatchEvent(new InputEvent('input', { inputType, bubbles: true }));
    return this;
  }

  type(text: string): this {
    for (const char of text) this.put(char, 'insertText');
    return this;
  }

  delete(isForward = false): this {
    const { selectionStart, selectionEnd } = this.element;
    if (selectionStart === selectionEnd) {
      const place = selectionStart ?? 0;
      this.select(isForward ? place : place - 1, isForward ? place + 1 : place);
    }
    return this.put('', isForward ? 'deleteContentForward' : 'deleteContentBackward');
  }

  leave(): this {
    this.element.blur();
    return this;
  }
}

async function open(
  mask: MaskOptions | null,
  value: string | null = null,
  isNew = false,
): Promise<Field> {
  const fixture = TestBed.createComponent(Host);
  fixture.componentInstance.mask.set(mask);
  fixture.componentInstance.isNew.set(isNew);
  fixture.componentInstance.control.setValue(value);
  document.body.append(fixture.nativeElement);
  await fixture.whenStable();
  const element = fixture.nativeElement.querySelector('input') as HTMLInputElement;
  element.focus();
  return new Field(fixture.componentInstance, element).select(element.value.length);
}

describe('an input mask', () => {
  it('shows the phone taking shape and sends its bare digits', async () => {
    const field = await open(phone);
    expect(field.shown).toBe('+7 (|');
    const seen = Array.from('0001112233', (digit) => field.type(digit).shown);
    expect(seen).toEqual([
      '+7 (0|',
      '+7 (00|',
      '+7 (000)|',
      '+7 (000) 1|',
      '+7 (000) 11|',
      '+7 (000) 111-|',
      '+7 (000) 111-2|',
      '+7 (000) 111-22-|',
      '+7 (000) 111-22-3|',
      '+7 (000) 111-22-33|',
    ]);
    expect(field.sent.slice(-2)).toEqual(['000111223', '0001112233']);
  });

  it.each<[string, (field: Field) => Field, string, string]>([
    ['a deletion at the end', (f) => f.delete(), '+7 (000) 111-22-3|', '000111223'],
    [
      'a digit deleted in the middle',
      (f) => f.select(11).delete(),
      '+7 (000) 1|1-22-33',
      '000112233',
    ],
    [
      'its replacement',
      (f) => f.select(11).delete().type('5'),
      '+7 (000) 15|1-22-33',
      '0001512233',
    ],
    ['a deletion behind a blank', (f) => f.select(9).delete(), '+7 (00|111-22-33', '001112233'],
    [
      'a digit corrected from there',
      (f) => f.select(9).delete().type('7'),
      '+7 (007) |111-22-33',
      '0071112233',
    ],
    [
      'a digit corrected with the Delete key',
      (f) => f.select(7).delete(true).type('7'),
      '+7 (000) 7|11-22-33',
      '0007112233',
    ],
    ['a deletion of everything', (f) => f.select(0, 18).delete(), '+7 (|', ''],
    ['a digit over everything', (f) => f.select(0, 18).type('5'), '+7 (5|', '5'],
    [
      'a digit before the printed part',
      (f) => f.select(0).type('5'),
      '+7 (5|00) 011-12-23',
      '5000111223',
    ],
    ['a digit over some', (f) => f.select(9, 12).type('4'), '+7 (000) 4|22-33-', '00042233'],
  ])('keeps text, caret and value together after %s', async (_, edit, shown, sent) => {
    const field = edit(await open(phone, '0001112233'));
    expect(field.shown).toBe(shown);
    expect(field.host.control.value).toBe(sent);
    expect(field.leave().element.value).toBe((await open(phone, sent)).element.value);
  });

  it('never loses its printed part', async () => {
    const field = (await open(phone)).delete();
    expect(field.shown).toBe('+7 |(');
    expect(field.type('9').shown).toBe('+7 (9|');
  });

  it('keeps a date in shape', async () => {
    const field = await open(date);
    expect(field.type('12').shown).toBe('12.|');
    expect(field.sent).toEqual([]);
    expect(field.type('032020').last).toBe('12.03.2020');
    expect(field.delete().last).toBe('12.03.202');
    expect(field.type('0').select(3).delete().shown).toBe('1|0.32.020');
    expect(field.last).toBe(field.element.value);
    expect(field.type('1').select(2).delete(true).type('1').shown).toBe('11.1|3.2020');
  });

  it('sends a date that was left incomplete: it stands in the field', async () => {
    const field = (await open(date)).type('1203').leave();
    expect([field.element.value, field.last]).toEqual(['12.03.', '12.03.']);
  });

  it.each([
    [card, '56789', '5678 9'],
    [{ mask: 'дд-мм-гггг', rules: { д: /\d/, м: /\d/, г: /\d/ } }, '12032020', '12-03-2020'],
    [{ mask: '+7 (999) 999-99-99', unMask: true }, '70001112233', '+7 (000) 111-22-33'],
    [{ mask: '+9 (999) 999-99-99', unMask: true }, '70001112233', '+7 (000) 111-22-33'],
    [{ mask: 'CCC', rules: { C: /[а-яё-]/i } }, 'Ёж1-я', 'Ёж-'],
    [{ mask: '9' }, 'x7', '7'],
    [date, '1.12', '01.12.'],
    [date, '1,2,2026', '01.02.2026'],
    [{ mask: 'CCC' }, 'ab', 'CCC'],
    [{ ...card, enabled: false }, 'как есть', 'как есть'],
  ])('fits to %j the text %s as %s', async (mask, typed, shown) => {
    expect((await open(mask)).type(typed).element.value).toBe(shown);
  });

  it('disables its input with the form', async () => {
    const field = await open(card);
    field.host.control.disable();
    expect(field.element.disabled).toBe(true);
  });
});

describe('a field that takes whole phone numbers', () => {
  it.each([
    ['89001112233', '+7 (900) 111-22-33'],
    ['+7 900 111-22-33', '+7 (900) 111-22-33'],
    ['7 (900) 111 22 33', '+7 (900) 111-22-33'],
    ['9001112233', '+7 (900) 111-22-33'],
    ['+375 29 111-22-33', '+7 (555) 000-11-22'],
    ['+45 12 34 56 78', '+7 (555) 000-11-22'],
    ['112 233', '+7 (555) 000-11-22'],
  ])('pasted as %s shows %s', async (pasted, shown) => {
    const field = await open(phone, '5550001122', true);
    expect(field.put(pasted).element.value).toBe(shown);
    const isForeign = pasted.startsWith('+') && !pasted.startsWith('+7');
    expect(field.host.foreign).toBe(isForeign);
    expect(field.host.control.value).toBe(readPhone(shown));
  });

  it.each([
    ['phone', 'dblclick', phone, '9135551234', '89265550316', '9265550316'],
    ['card', 'contextmenu', card, '2200123456789019', '4276550012345678', '4276 5500 1234 5678'],
  ])(
    'gives up the whole %s to what is typed after a %s',
    async (_, event, mask, former, typed, sent) => {
      const field = (await open(mask, former, true)).select(10, 14);
      field.element.dispatchEvent(new MouseEvent(event));
      expect(field.type(typed).last).toBe(sent);
    },
  );

  it('takes the 8 that many type by habit for what it is', async () => {
    const field = (await open(phone, null, true)).type('89001112233');
    expect(field.shown).toBe('+7 (900) 111-22-33|');
  });

  it('is filled by the browser without having the focus', async () => {
    const field = (await open(phone, null, true)).leave();
    field.element.value = '+79001112233';
    field.element.dispatchEvent(new Event('input', { bubbles: true }));
    expect(field.element.value).toBe('+7 (900) 111-22-33');
    expect(field.last).toBe('9001112233');
  });

  it.each([
    ['79001112233', '9001112233'],
    ['+375291112233', ''],
    ['900', '900'],
  ])('given %s by the form, corrects it to %s', async (given, held) => {
    const { host } = await open(phone, given, true);
    expect(host.control.value).toBe(held);
  });

  it('leaves the country of a number under an international mask to the client', async () => {
    const international = { mask: '+999999999999999', unMask: true };
    expect((await open(international, null, true)).put('6591234567').last).toBe('6591234567');
  });

  it('leaves the 8 of other numbers alone', async () => {
    const inn = { mask: '000000000000', rules: { '0': /\d/ } };
    expect((await open(inn, null, true)).put('812345678901').last).toBe('812345678901');
  });
});
