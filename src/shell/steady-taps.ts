import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { isWithoutPointer } from '@bank/core/utils/events';

const controls =
  'a, button, label, summary, .ion-activatable, [role=button], [role=link], [role=tab], [role=switch], [role=radio], [role=checkbox], [role=option]';

/**
 * A tap means what lay under the finger when it came down. The browser presses whatever lies there
 * when it goes up, which may have come meanwhile: an answer of the bank has moved the rows, or a
 * swipe has brought those of the next card. For a mouse it keeps to this rule by itself.
 */
export function start(): void {
  const document = inject(DOCUMENT);
  let touch: { x: number; y: number; control: Element | null } | undefined;
  const on = (name: string, react: (event: PointerEvent) => void): void => {
    fromEvent<PointerEvent>(document, name, { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(react);
  };

  on('pointerdown', ({ pointerType, clientX: x, clientY: y, target }) => {
    const isTouch = pointerType === 'touch';
    touch = isTouch ? { x, y, control: (target as Element).closest(controls) } : undefined;
  });
  on('click', (event) => {
    const pressed = touch;
    // A label passes its click on to its field.
    touch = undefined;
    // Maybe after a finger has scrolled.
    if (!pressed || isWithoutPointer(event)) return;
    const { x, y, control } = pressed;
    // A browser may press the button next to the finger: so what counts is the place, not the target.
    if ((document.elementFromPoint(x, y)?.closest(controls) ?? null) === control) return;
    event.preventDefault();
    event.stopPropagation();
  });
}
