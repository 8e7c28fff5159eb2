import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/** The phone's keyboard takes its room from the page: the field that is typed in stays in view. */
export function start(): void {
  const document = inject(DOCUMENT);
  fromEvent(window, 'resize')
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      const field = document.activeElement;
      if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
    });
}
