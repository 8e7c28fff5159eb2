/** The position at a point of a scroll: it starts and ends softly. */
export function scrollEasing(
  start: number,
  end: number,
  elapsed: number,
  duration: number,
): number {
  const share = duration > 0 ? Math.min(1, elapsed / duration) : 1;
  return start + ((end - start) * (1 - Math.cos(Math.PI * share))) / 2;
}

/** Scrolls the page to its top; the promise is fulfilled when it has arrived. */
export function scrollToTop(duration = 500): Promise<void> {
  const { documentElement: page, body } = document;
  return animate(page.scrollTop || body.scrollTop, 0, duration, (position) => {
    page.scrollTop = position;
    body.scrollTop = position;
  });
}

export function scrollElementTo(element: Element, target: number, duration = 500): void {
  void animate(element.scrollTop, target, duration, (position) => {
    element.scrollTop = position;
  });
}

/** Where an element stands in the page, in whole pixels. */
export function elementOffset(element: Element): { top: number; left: number } {
  const box = element.getBoundingClientRect();
  const page = document.documentElement;
  return {
    top: Math.round(box.top + window.scrollY - page.clientTop),
    left: Math.round(box.left + window.scrollX - page.clientLeft),
  };
}

function animate(
  start: number,
  end: number,
  duration: number,
  move: (position: number) => void,
): Promise<void> {
  const begun = performance.now();
  return new Promise((resolve) => {
    const frame = (): void => {
      const elapsed = performance.now() - begun;
      move(scrollEasing(start, end, elapsed, duration));
      if (elapsed > duration) resolve();
      else requestAnimationFrame(frame);
    };
    frame();
  });
}
