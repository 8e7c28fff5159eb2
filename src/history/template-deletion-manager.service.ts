import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { defaultIfEmpty, finalize, mergeMap, Observable, of, switchMap, tap } from 'rxjs';
import { escapeMarkup } from '@bank/core/markup/escape';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { AnalyticsEventCategory, TemplatePageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { orderGuard } from '@bank/operations/order-guard';
import { PageLeaving } from '@bank/operations/page-leaving';
import { UnknownTemplateAdvice } from '@bank/operations/unknown-template-advice';
import { TemplateKind } from '@bank/templates/model/template-type-constants';
import { TemplateService } from '@bank/templates/template.service';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { ResultModalComponent } from '@bank/ui-kit/result/result-modal';

const DELETED = 'Шаблон удален';

/** Deletes a template once the client has agreed, and says how that went. */
@Service()
export class TemplateDeletionManagerService {
  private readonly _templates = inject(TemplateService);
  private readonly _modals = inject(ModalService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _injector = inject(Injector);
  /** The templates whose deletion is on its way. Each has a guard of its own: none holds another up. */
  private readonly _deleted = new Set<string>();

  /** One answer: false also for an unknown template and for a question closed without a word. */
  delete(id: string): Observable<boolean> {
    return this._leaving.unlessLeft(this._templates.getSimpleTemplateById(id)).pipe(
      tap({ error: (error: unknown) => this._modals.showError(error) }),
      switchMap((template) => {
        if (!template) return of(false);
        const name = escapeMarkup(template.Comment || 'Без описания');
        return askQuestion(this._modals, 'Удалить шаблон', {
          no: 'Отмена',
          message: `Вы действительно хотите удалить шаблон "${name}"?`,
          inSheet: !!template.Type,
        }).pipe(mergeMap((isSure) => (isSure ? this._order(id, template.Type) : of(false))));
      }),
      defaultIfEmpty(false),
    );
  }

  private _order(id: string, kind: TemplateKind | undefined): Observable<boolean> {
    if (this._deleted.has(id)) return of(false);
    this._deleted.add(id);
    this._tracker.trackEvent(
      AnalyticsEventCategory.templatePageActions,
      TemplatePageAction.deleteTemplate,
    );
    const guard = runInInjectionContext(this._injector, orderGuard);
    const outcome$ = guard.send(() => this._templates.deleteTemplate(id, kind ?? 'payment'), {
      movesMoney: false,
      unknownAdvice: UnknownTemplateAdvice,
    });
    // Apart from the caller, whose screen may be gone by then.
    outcome$.pipe(finalize(() => this._deleted.delete(id))).subscribe({
      next: (isDeleted) => isDeleted && this._tellDeleted(kind),
      error: (error: unknown) => this._modals.showError(error),
    });
    return outcome$;
  }

  private _tellDeleted(kind: TemplateKind | undefined): void {
    if (!kind) {
      this._modals.showSuccess(DELETED);
      return;
    }
    const nextSteps = [
      { title: 'К шаблонам', action: OperationAction.toTemplates },
      { title: 'На главную', action: OperationAction.toMain },
    ];
    openModal(this._modals, ResultModalComponent, [DELETED, null, nextSteps], AsResult);
  }
}
