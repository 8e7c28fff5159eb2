import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { isWithoutPointer } from '@bank/core/utils/events';

/** A press that moves no further is a click, in px. */
const CLICK = 5;

/**
 * Lets a mouse pull the rows that scroll sideways: they show no scroll bar, and its wheel moves the
 * page alone.
 */
export function start(): void {
  const document = inject(DOCUMENT);
  /** The row under the pressed button, and where it would stand with the mouse at the left edge. */
  let pull: { row: HTMLElement; edge: number } | undefined;
  let hasPulled = false;
  const on = (name: string, react: (event: MouseEvent) => void): void => {
    fromEvent<MouseEvent>(document, name, { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(react);
  };

  on('mousedown', ({ button, clientX, target }) => {
    const row = button === 0 ? rowAround(target as HTMLElement) : undefined;
    pull = row && { row, edge: row.scrollLeft + clientX };
    hasPulled = false;
  });
  on('mousemove', ({ buttons, clientX }) => {
    // A menu of the browser keeps the button's release to itself.
    if (!pull || !buttons) return;
    const left = pull.edge - clientX;
    hasPulled ||= Math.abs(left - pull.row.scrollLeft) > CLICK;
    if (!hasPulled) return;
    // A row that snaps would not follow the mouse, but jump from card to card.
    pull.row.style.scrollSnapType = 'none';
    pull.row.scrollLeft = left;
  });
  on('mouseup', ({ clientX }) => {
    if (pull && hasPulled) {
      pull.row.style.scrollSnapType = '';
      // Only a row that is moved is sure to snap to the nearest card.
      pull.row.scrollLeft = pull.edge - clientX;
    }
    pull = undefined;
  });
  on('click', (event) => {
    // It only ends the pull.
    if (!hasPulled || isWithoutPointer(event)) return;
    event.preventDefault();
    event.stopPropagation();
  });
  // The browser would carry a picture or a link away, or mark the texts.
  for (const name of ['dragstart', 'selectstart']) {
    on(name, (event) => pull && event.preventDefault());
  }
}

function rowAround(element: HTMLElement): HTMLElement | undefined {
  for (let one: HTMLElement | null = element; one; one = one.parentElement) {
    const isWider = one.scrollWidth > one.clientWidth;
    if (isWider && getComputedStyle(one).scrollbarWidth === 'none') return one;
  }
  return undefined;
}
