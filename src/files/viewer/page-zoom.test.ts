import { Component } from '@angular/core';
import { Drawn } from '@bank/ui-kit/testing/drawn';
import { PageZoomDirective } from './page-zoom.directive';

@Component({
  imports: [PageZoomDirective],
  template: '<main [pageZoom]="pages"><div #pages></div></main>',
})
class Pages {}

/** Fingers on one line, around x = 200. */
async function pinch(from: number, to?: number) {
  const drawn = await Drawn.of(Pages);
  const [scroller, pages] = drawn.all('main, main div');
  const touch = (type: string, ...xs: number[]) => {
    const touches = xs.map((clientX) => ({ clientX, clientY: 100 }));
    scroller.dispatchEvent(Object.assign(new Event(type), { touches }));
  };
  touch('touchstart', 200 - from / 2, 200 + from / 2);
  if (to) touch('touchmove', 200 - to / 2, 200 + to / 2);
  touch('touchend', 200);
  // The finger that stays zooms nothing.
  touch('touchmove', 900);
  touch('touchend');
  return { zoom: parseFloat(pages.style.width) / 100, scroller, pages };
}

describe('a pinch', () => {
  it.each([
    [4, 0.1],
    [7, 0.07],
    [800, 8],
    [undefined, 1],
  ])('from 100 to %s px zooms to %s', async (to, zoom) => {
    expect((await pinch(100, to)).zoom).toBeCloseTo(zoom);
  });

  it('keeps its starting point under the fingers, and leaves no stretch behind', async () => {
    const { scroller, pages } = await pinch(100, 300);
    expect([scroller.scrollLeft, scroller.scrollTop]).toEqual([400, 200]);
    expect(pages.style.transform).toBe('none');
  });
});
