/*
 * Renders one host component that carries several attribute directives at once and checks what a
 * user would notice: the shown value, the focus, classes, pictures and reported events. Each test
 * starts from a fresh component attached to the document, under a fake clock that it advances by
 * hand. Tests fire DOM events or change the component's control and signal, then read the DOM, the
 * control and the mocks. The input wears three directives together, so masking, filtering and
 * focusing have to get along on one element.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Tracker } from '@bank/core/statistics/tracker';
import { BlurTextMaskDirective } from './blur-text-mask.directive';
import { ClickAnimationDirective } from './click-animation.directive';
import { EventTrackerDirective } from './event-tracker.directive';
import { HyphenNoWordBreakDirective } from './hyphen-no-word-break.directive';
import { ImageChangerDirective } from './image-changer.directive';
import { RegexpReplaceMaskDirective } from './regexp-replace-mask.directive';
import { SetFocusDirective } from './set-focus.directive';

@Component({
  imports: [
    BlurTextMaskDirective,
    ClickAnimationDirective,
    EventTrackerDirective,
    HyphenNoWordBreakDirective,
    ImageChangerDirective,
    ReactiveFormsModule,
    RegexpReplaceMaskDirective,
    SetFocusDirective,
  ],
  template: `
    <input
      [formControl]="card"
      [blurTextMask]="{ enabled: true }"
      [regexpReplaceMask]="notDigits"
      [setFocus]="isFocused()"
    />
    <button
      (clickAnimation)="tell()"
      eventTracker="click"
      eventCategory="Карты"
      eventAction="Открыть"
    >
      Открыть
    </button>
    <p hyphenNoWordBreak>Санкт-Петербург и Ростов-на-Дону</p>
    <img
      src="card.png"
      alt="Карта"
      class="card"
      [onErrorSrc]="'other.png'"
      imageChanger
      [loaderAllow]="true"
    />
  `,
})
class Screen {
  readonly card = new FormControl('2200123412341234');
  /**
   * With the global flag a pattern remembers in `lastIndex` where it stopped; the repeated 'a'
   * further down proves that this doesn't let a second one through.
   */
  readonly notDigits = /\D/g;
  readonly isFocused = signal<boolean | undefined>(undefined);
  readonly tell = vi.fn();
}

describe('directives', () => {
  let fixture: ComponentFixture<Screen>;
  const find = <T extends HTMLElement>(selector: string): T =>
    fixture.nativeElement.querySelector(selector);
  const trackEvent = vi.fn();

  beforeEach(async () => {
    vi.useFakeTimers();
    trackEvent.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: Tracker, useValue: { trackEvent } }] });
    fixture = TestBed.createComponent(Screen);
    // An element outside the document can't take the focus, so the checks of
    // `document.activeElement` need this.
    document.body.append(fixture.nativeElement);
    fixture.detectChanges();
  });
  afterEach(() => {
    fixture.nativeElement.remove();
    vi.useRealTimers();
  });

  it('hide the middle of a number while the field has no focus', () => {
    const field = find<HTMLInputElement>('input');
    expect(field.value).toBe('22************34');
    field.focus();
    expect(field.value).toBe('2200123412341234');
    field.blur();
    expect(field.value).toBe('22************34');
    expect(fixture.componentInstance.card.value).toBe('2200123412341234');
  });

  it('hide a number that the form writes meanwhile, and give that one back', () => {
    const field = find<HTMLInputElement>('input');
    fixture.componentInstance.card.setValue('4000999988887777');
    expect(field.value).toBe('40************77');
    field.focus();
    expect(field.value).toBe('4000999988887777');
  });

  it('refuse forbidden characters each time, and take out those of keyboards that compose', () => {
    const field = find<HTMLInputElement>('input');
    const type = (data: string): boolean =>
      field.dispatchEvent(new InputEvent('beforeinput', { data, cancelable: true }));
    // `dispatchEvent` returns false once a listener has prevented the default. The whole of '12
    // 34' is refused for its one space.
    expect([type('a'), type('a'), type('5'), type('12 34')]).toEqual([false, false, true, false]);

    field.focus();
    // The caret at 4 puts the composed '2ab' at positions 1 to 4 of '12ab34'. Its '2' alone
    // survives, so the field becomes '1' + '2' + '34' and the caret lands at 1 + 1 = 2.
    field.value = '12ab34';
    field.setSelectionRange(4, 4);
    field.dispatchEvent(new InputEvent('input', { data: '2ab' }));
    expect(field.value).toBe('1234');
    expect(field.selectionStart).toBe(2);
    expect(fixture.componentInstance.card.value).toBe('1234');
  });

  it('focus a field as soon as it appears, within a second', () => {
    const field = find<HTMLInputElement>('input');
    let height = 0;
    // The directive takes a height above 0 for visible, so this getter decides when the field
    // appears.
    Object.defineProperty(field, 'offsetHeight', { get: () => height });
    fixture.componentInstance.isFocused.set(true);
    fixture.detectChanges();
    // Checks run every 100 ms: those at 100 and 200 find no height, and the one at 300 is the
    // first to see 48.
    vi.advanceTimersByTime(250);
    height = 48;
    expect(document.activeElement).not.toBe(field);
    vi.advanceTimersByTime(50);
    expect(document.activeElement).toBe(field);

    fixture.componentInstance.isFocused.set(false);
    fixture.detectChanges();
    expect(document.activeElement).not.toBe(field);
    height = 0;
    fixture.componentInstance.isFocused.set(true);
    fixture.detectChanges();
    // Ten checks without a height use up the wait, so a field that appears afterwards stays
    // without focus.
    vi.advanceTimersByTime(1000);
    height = 48;
    vi.advanceTimersByTime(5000);
    expect(document.activeElement).not.toBe(field);
  });

  it('tell a tap once, after its highlight, and count it once in two seconds', () => {
    const button = find('button');
    button.click();
    button.click();
    fixture.detectChanges();
    expect(button.className).toBe('anim_bg');
    vi.advanceTimersByTime(299);
    expect(fixture.componentInstance.tell).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    fixture.detectChanges();
    expect(button.className).toBe('');
    expect(fixture.componentInstance.tell).toHaveBeenCalledTimes(1);
    expect(trackEvent.mock.calls).toEqual([['Карты', 'Открыть', undefined, undefined]]);
    // 300 ms have passed since the first click, so the next one comes at 2500 ms, beyond the 2000
    // ms in which further clicks are not counted.
    vi.advanceTimersByTime(2200);
    button.click();
    expect(trackEvent).toHaveBeenCalledTimes(2);
  });

  it('keep hyphenated words whole', () => {
    const words = [...find('p').querySelectorAll('span')].map((word) => word.textContent);
    expect(words).toEqual(['Санкт-Петербург', 'Ростов-на-Дону']);
    expect(find('p').textContent).toBe('Санкт-Петербург и Ростов-на-Дону');
  });

  it('put another picture in the place of a broken one, and an empty one when that is broken, too', () => {
    const picture = find<HTMLImageElement>('img');
    expect(picture.style.display).toBe('none');
    // The placeholder is a div that copies the picture's attributes, its class included.
    expect(find('div.card').style.animation).toContain('blinking');
    picture.dispatchEvent(new Event('error'));
    expect(find('div.card')).toBeNull();
    expect(picture.style.display).toBe('');
    expect(picture.getAttribute('src')).toBe('other.png');
    // The source already equals the other picture, so a second failure ends at the empty one
    // instead of asking for the same file again.
    picture.dispatchEvent(new Event('error'));
    expect(picture.src).toMatch(/^data:/);
  });
});
