import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, throttleTime } from 'rxjs';
import { Layers } from '@bank/core/navigation/layers';
import { onDisplay } from '@bank/core/navigation/on-display';

const PAUSE = 2000;
/** What has a meaning of its own for the key. */
const TAKES_KEYS = 'input, textarea, select, button, a, [tabindex="0"], [contenteditable]';

/**
 * Outside the fields, Enter does what a tap on the screen's main button does: nothing while another
 * page or a layer lies over the screen. Called in the screen's constructor.
 */
export function pressOnEnter(press: () => void): void {
  const isOnDisplay = onDisplay();
  const layers = inject(Layers);
  fromEvent<KeyboardEvent>(inject(DOCUMENT), 'keydown')
    .pipe(
      filter(({ key, repeat, target }) => {
        const isOutside = !(target instanceof Element && target.closest(TAKES_KEYS));
        return key === 'Enter' && !repeat && isOutside && isOnDisplay() && !layers.top();
      }),
      throttleTime(PAUSE),
      takeUntilDestroyed(),
    )
    .subscribe((event) => {
      event.preventDefault();
      event.stopPropagation();
      press();
    });
}
