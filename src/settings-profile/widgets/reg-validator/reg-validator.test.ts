import { TestBed } from '@angular/core/testing';
import { RegValidatorComponent } from './reg-validator';

describe('the checklist of a password', () => {
  // One sign a rule: met, broken or untouched.
  it.each([
    ['', '....'],
    ['Abcdef1!', '++++'],
    ['Abcde1!', '-+++'],
    ['AbcdeЖ1!', '+-++'],
    ['AbcdeЁ1!', '++++'],
    ['abcdefg!', '+--+'],
    ['Abcdef1\\', '+++-'],
    ['Abcdef1!\\', '++++'],
    ['Abcdef1!#', '+++-'],
    ['<Abcdef1!', '+++-'],
  ])('marks "%s" as %s', async (text, marks) => {
    const fixture = TestBed.createComponent(RegValidatorComponent);
    const verdicts: boolean[] = [];
    fixture.componentInstance.isValidByRegExp.subscribe((verdict) => verdicts.push(verdict));
    fixture.componentInstance.setValue(text);
    fixture.componentInstance.setValue(text);
    await fixture.whenStable();

    const shown = [...(fixture.nativeElement as HTMLElement).querySelectorAll('li')].map(
      ({ className }) =>
        className.includes('_untouched') ? '.' : className.includes('_corrected') ? '+' : '-',
    );
    expect(shown.join('')).toBe(marks);
    expect(verdicts).toEqual([marks === '++++', marks === '++++']);
  });
});
