/*
 * Sends real input events through a field attached to the document, because the code under test
 * listens there and not on the field. The first table checks which signs vanish or become plain
 * spaces and where the caret lands, the second which fields stay untouched.
 */
import { TestBed } from '@angular/core/testing';
import { start } from './plain-texts';

describe('a text that is put into a field', () => {
  afterEach(() => document.body.replaceChildren());

  it.each([
    ['\u202a+7 (921) 555-44-18\u202c', '+7 (921) 555-44-18'],
    ['150\u200b000', '150000'],
    ['1\u202f500,50\u00a0₽', '1 500,50 ₽'],
    ['С Новым годом 👨‍👩‍👧', 'С Новым годом 👨‍👩‍👧'],
  ])('loses the marks that nobody sees: %j', (pasted, plain) => {
    TestBed.runInInjectionContext(start);
    const field = document.body.appendChild(document.createElement('input'));
    let read: string | undefined;
    field.addEventListener('input', () => (read = field.value));
    field.value = `${pasted}!`;
    field.setSelectionRange(pasted.length, pasted.length);
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    expect(read).toBe(`${plain}!`);
    expect(field.selectionEnd).toBe(plain.length);
  });

  it.each([
    ['a keyboard that is composing a word', 'off', true],
    ['a password', 'current-password', false],
  ] as const)('leaves %s alone', (_, autocomplete, isComposing) => {
    TestBed.runInInjectionContext(start);
    const field = document.body.appendChild(document.createElement('input'));
    field.autocomplete = autocomplete;
    field.value = 'Луч\u00a0м';
    field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing }));
    expect(field.value).toBe('Луч\u00a0м');
  });
});
