import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, forkJoin, map, NEVER, Observable, of, takeUntil, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { busy } from '@bank/core/reactive/busy';
import { tracked } from '@bank/core/reactive/tracked';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { HistoryService } from '@bank/history/history.service';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { remindOfResult } from '@bank/operations/reminders';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';
import { PaymentSuccessEvent } from '../../../engine/model/payment-confirmation-data';
import { VendorCatalogueService } from '../../../engine/vendor-catalogue.service';
import { PaymentHeaderComponent } from '../../../engine/widgets/payment-header/payment-header';
import { certificateOf } from '../../model/payment-certificate';
import { PaymentSummary } from '../../model/payment-summary';

const states = {
  accepted: {
    title: 'Платеж принят',
    picture: 'sprite.svg#check-boxing',
    colour: 'var(--success)',
  },
  denied: { title: 'Платеж отклонен', picture: 'sprite.svg#x_small', colour: 'var(--error)' },
  partly: {
    title: 'Не все услуги были оплачены',
    picture: 'sprite.svg#attention-alert',
    colour: 'var(--warning)',
  },
  waiting: {
    title: 'Платеж в обработке',
    picture: 'sprite.svg#schedule',
    colour: 'var(--text-soft)',
  },
};

/** The result of a payment, or a saved autopayment. It is a modal: the opener moves its page beneath it. */
@Component({
  selector: 'payment-details',
  imports: [
    AlertComponent,
    LoaderComponent,
    LoadPlaceholderComponent,
    OperationFactsComponent,
    OperationSuccessCss,
    PaymentHeaderComponent,
    StatementItemActionButtonsComponent,
    SvgComponent,
  ],
  templateUrl: './payment-details.html',
  styleUrl: './payment-details.scss',
  host: { class: 'payment-details' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentDetailsPageComponent extends ModalComponentBase {
  private readonly _history = inject(HistoryService);
  private readonly _catalogue = inject(VendorCatalogueService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _untilSessionEnds = untilSessionEnds();
  private _closed$: Observable<unknown> = NEVER;

  @tracked accessor summary: PaymentSummary | undefined;

  protected readonly states = states;
  protected readonly bare = ['Header', 'Aside'];
  protected readonly isPrinting = busy();
  protected readonly operation = new Load(() => this._read());

  /** The outcome of each bill is known without the history, and always shown. */
  protected readonly rows = computed(() => {
    const { summary, operation } = this;
    const isKnown = operation.state() === 'ready' || summary?.event.model.MultiPayment;
    return summary && isKnown ? summary.rows(operation.value()) : [];
  });
  protected readonly actions = computed(() => [
    {
      action: OperationAction.createTemplate,
      title: 'В шаблоны',
      disabled: !!this.summary?.canBecomeTemplate,
    },
    { action: OperationAction.share, title: 'Поделиться', disabled: !!this.summary?.paidId },
    { action: OperationAction.toMain, title: 'На главную' },
  ]);

  /**
   * `closed$` tells that the client has closed the window, who then waits for no certificate. Whatever
   * else takes its place calls none off.
   */
  override initialize(event: PaymentSuccessEvent, closed$: Observable<unknown>): void {
    this._closed$ = closed$;
    this.summary = new PaymentSummary(event);
    this.operation.loadAnew();
  }

  executeAction(action: string): void {
    const { summary } = this;
    if (!summary) return;
    if (action === OperationAction.share) return this.savePdf();
    const template = [
      '/cabinet/template/create/payment/transaction',
      String(summary.event.model.MultiPayment),
      summary.ids.join(','),
    ];
    void this._router
      .navigate(action === OperationAction.createTemplate ? template : ['/cabinet/main'])
      .then(() => this._modals.closeAll());
  }

  savePdf(): void {
    const { summary } = this;
    if (!summary?.paidId || this.isPrinting()) return;
    this._history
      .getById(summary.paidId, summary.amount, summary.fee)
      .pipe(this.isPrinting.during(), this._untilSessionEnds(), takeUntil(this._closed$))
      .subscribe({
        next: (details) => {
          const { name, content } = certificateOf(summary, details);
          this._pdf.showPdf(content, name, name);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** All bills left one account, so the record of one tells what the rows need. */
  private _read(): Observable<OperationDetailsModel | undefined> {
    const { summary } = this;
    const id = summary?.paidId ?? summary?.ids.at(0);
    if (!summary || !id) return of(undefined);
    const { model, additionalInfo } = summary.event;
    const values$ =
      !model.MultiPayment && additionalInfo.VxId
        ? this._catalogue.getStatementDataVX(additionalInfo.VxId)
        : of({});
    const operation$ = this._history.getById(id).pipe(
      // A refused payment may never reach the history.
      catchError((error: unknown) => {
        if (summary.paidId) throw error;
        return of(undefined);
      }),
    );
    return forkJoin([operation$, values$.pipe(tap((values) => summary.takeValues(values)))]).pipe(
      map(([operation]) => operation),
    );
  }
}

/** Opens the result over whatever is on the screen; once it has opened, the opener may leave beneath it. */
export function showPaymentDetails(
  modals: ModalService,
  event: PaymentSuccessEvent,
): Promise<void> | undefined {
  const result = openModal(modals, PaymentDetailsPageComponent, undefined, AsResult);
  if (!result) return undefined;
  result.content.initialize(event, result.onClose);
  const { status, warning } = result.content.summary ?? {};
  // A saved autopayment stands in the list of templates.
  if (status) remindOfResult(result, states[status].title, warning);
  return result.opened;
}
