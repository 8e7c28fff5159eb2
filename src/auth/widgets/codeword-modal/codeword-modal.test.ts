import { TestBed } from '@angular/core/testing';
import { CodewordModalComponent } from './codeword-modal';

it('hides the code word, and hands it to the opener as it was typed', async () => {
  const fixture = TestBed.createComponent(CodewordModalComponent);
  await fixture.whenStable();
  const modal = fixture.componentInstance;
  const words: string[] = [];
  modal.submit.subscribe(() => words.push(modal.codewordForm.toModel()));
  const input = document.querySelector('input');
  const send = [...document.querySelectorAll('button')].find(({ textContent }) =>
    textContent.includes('Продолжить'),
  );

  send?.click();
  Object.assign(input ?? {}, { value: 'два слова ' });
  input?.dispatchEvent(new Event('input'));
  input?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect([input?.getAttribute('type'), words]).toEqual(['password', ['', 'два слова ']]);
});
