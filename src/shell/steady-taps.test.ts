import { TestBed } from '@angular/core/testing';
import { start } from './steady-taps';

describe('a tap on what has taken the place of another button', () => {
  afterEach(() => {
    Reflect.deleteProperty(document, 'elementFromPoint');
    document.body.replaceChildren();
  });

  it.each([
    ['by the finger that came down on the other one is dropped', { detail: 1 }, 0],
    ['by that finger is dropped in a slider, too', { pointerType: 'touch' }, 0],
    ['by a screen reader counts, also after a finger has scrolled there', {}, 1],
  ])('%s', (_who, click, presses) => {
    const [former, present] = ['Лимиты', 'Закрыть карту'].map(() =>
      document.body.appendChild(document.createElement('button')),
    );
    const pressed = vi.fn();
    present.addEventListener('click', pressed);
    // The test page has no layout.
    document.elementFromPoint = () => present;
    TestBed.runInInjectionContext(start);

    former.dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'touch', bubbles: true }));
    present.dispatchEvent(new PointerEvent('click', { ...click, bubbles: true }));

    expect(pressed).toHaveBeenCalledTimes(presses);
  });
});
