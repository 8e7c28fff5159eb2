/*
 * Checks on a player of two slides without pictures how its next button reads a press. Held for
 * 400 ms by touch, it leaves the index at 0; after 100 ms it moves to 1; with an empty pointer
 * type it moves however long the press took.
 */
import { TestBed } from '@angular/core/testing';
import { SlidePlayerComponent } from './slide-player';

describe('a slide', () => {
  it.each([
    ['stays when the finger that has held it is lifted', 'touch', 400, 0],
    ['is turned by a short tap', 'touch', 100, 1],
    ['is turned by a key', '', 400, 1],
  ])('%s', async (_what, pointerType, time, index) => {
    const player = TestBed.createComponent(SlidePlayerComponent);
    player.componentRef.setInput('pictures', [[], []]);
    await player.whenStable();
    const element = player.nativeElement as HTMLElement;
    const next = element.querySelector('[aria-label="Следующий слайд"]');
    const send = (name: string, timeStamp: number): void => {
      // Some browsers tell no detail of a finger's click.
      const event = new PointerEvent(name, { pointerType, bubbles: true });
      // `timeStamp` can't be set through the constructor, so an own property stands in front of
      // the inherited getter.
      Object.defineProperty(event, 'timeStamp', { value: timeStamp });
      next?.dispatchEvent(event);
    };

    send('pointerdown', 0);
    send('pointerup', time);
    send('click', time);

    expect(player.componentInstance.index()).toBe(index);
  });
});
