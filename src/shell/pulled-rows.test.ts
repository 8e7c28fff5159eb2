/*
 * Plays whole mouse presses on a chip inside a row and checks both the row's position and whether
 * the chip hears the click. The second press starts where the first one left the row, so it also
 * shows that nothing of the first pull lingers.
 */
import { TestBed } from '@angular/core/testing';
import { start } from './pulled-rows';

describe('a row that scrolls sideways', () => {
  afterEach(() => {
    vi.unstubAllGlobals();
    document.body.replaceChildren();
  });

  it('is pulled by a mouse, whose next click presses again', () => {
    const row = document.body.appendChild(document.createElement('div'));
    const chip = row.appendChild(document.createElement('button'));
    // The test page has no layout.
    Object.defineProperties(row, { scrollWidth: { value: 900 }, clientWidth: { value: 390 } });
    vi.stubGlobal('getComputedStyle', () => ({ scrollbarWidth: 'none' }));
    const pressed = vi.fn();
    chip.addEventListener('click', pressed);
    const press = (from: number, to: number): void => {
      const steps = { mousedown: from, mousemove: to, mouseup: to, click: to };
      for (const [name, clientX] of Object.entries(steps)) {
        const event = { clientX, buttons: 1, detail: 1, bubbles: true };
        chip.dispatchEvent(new MouseEvent(name, event));
      }
    };
    TestBed.runInInjectionContext(start);

    // The edge is 0 + 300, so the row goes to 300 - 180 = 120.
    press(300, 180);
    expect(row.scrollLeft).toBe(120);
    expect(pressed).not.toHaveBeenCalled();

    // Now the edge is 120 + 180 = 300 and the target 122: only 2 px away, within CLICK.
    press(180, 178);
    expect(row.scrollLeft).toBe(120);
    expect(pressed).toHaveBeenCalledOnce();
  });
});
