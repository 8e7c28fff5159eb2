import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, map } from 'rxjs';
import { TemplateService } from '../template.service';

export const NAMELESS = 'Без описания';

/** What the list calls a template, for the header of a screen that is still reading the template itself. */
export function listedTemplateName(id: string | undefined): Signal<string | undefined> {
  const templates = inject(TemplateService);
  return toSignal(
    id
      ? templates.getSimpleTemplateById(id).pipe(
          map((template) => template?.Comment || NAMELESS),
          catchError(() => EMPTY),
        )
      : EMPTY,
  );
}
