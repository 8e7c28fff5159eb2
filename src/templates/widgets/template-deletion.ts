import { inject } from '@angular/core';
import { HttpError } from '@bank/core/requests/http-error';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';
import { ParentPage } from './parent-page';

/** The bin of a template's screen, which is left once the template is gone or may be. Called in its constructor. */
export function templateDeletion(parent: ParentPage): (id: string | undefined) => void {
  const resolver = inject(TemplateRouteResolver);
  return (id) => {
    if (!id) return;
    resolver.deleteTemplate(id).subscribe({
      next: (isDeleted) => isDeleted && parent.open(),
      // It has been told.
      error: ({ OutcomeUnknown }: HttpError) => OutcomeUnknown && parent.open(),
    });
  };
}
