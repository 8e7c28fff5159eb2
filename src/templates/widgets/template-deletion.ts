import { inject } from '@angular/core';
import { Busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';
import { ParentPage } from './parent-page';

/**
 * The bin of a template's screen, which is left once the template is gone or may be. Called in its
 * constructor. Meanwhile the screen's own mark is raised: nothing else may be ordered then.
 */
export function templateDeletion(parent: ParentPage): (id: string | undefined, mark: Busy) => void {
  const resolver = inject(TemplateRouteResolver);
  return (id, mark) => {
    if (!id) return;
    resolver
      .deleteTemplate(id)
      .pipe(mark.during())
      .subscribe({
        next: (isDeleted) => isDeleted && parent.open(),
        // It has been told.
        error: ({ OutcomeUnknown }: HttpError) => OutcomeUnknown && parent.open(),
      });
  };
}
