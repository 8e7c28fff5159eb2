import { AsyncPipe } from '@angular/common';
import { Component, computed, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { map, Observable, of, switchMap } from 'rxjs';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { busy } from '@bank/core/reactive/busy';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PngService } from '@bank/files/png.service';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { HistoryService } from '@bank/history/history.service';
import { HistoryTokenType } from '@bank/history/model/history-token-type';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { hasFailed } from '@bank/history/model/operation-status';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { remindOfResult } from '@bank/operations/reminders';
import { transferKind } from '@bank/operations/transfer-kinds';
import { TransferType } from '@bank/operations/transfer-type';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { isOwnBank } from '../../model/banks';
import { operationReceipt, Receipt, sberHubReceipt } from '../../model/transfer-receipt';
import {
  FastPaymentsLogo,
  ResultFacts,
  resultFacts,
  sberHubResultRows,
  VisaLogo,
} from '../../model/transfer-result-rows';
import { TransferTitleModel } from '../../model/transfer-title-model';

const ORDER_TITLE = 'Платёжное поручение';

interface Result extends ResultFacts {
  status?: string;
}

/** The marks of payment systems. */
const logos: Partial<Record<TransferType, typeof VisaLogo>> = {
  [TransferType.FastPaymentSystem]: FastPaymentsLogo,
  [TransferType.Me2Me]: FastPaymentsLogo,
  [TransferType.TransferVisa]: VisaLogo,
};

/** What follows every accepted transfer and payment order: the outcome, its details, the receipt. */
@Component({
  selector: 'transfer-result',
  imports: [
    AlertComponent,
    AsyncPipe,
    LoadPlaceholderComponent,
    OperationFactsComponent,
    OperationSuccessCss,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './transfer-result.html',
  styleUrl: './transfer-result.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TransferResultComponent extends ModalComponentBase {
  private readonly _history = inject(HistoryService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _png = inject(PngService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _products = inject(ProductOptions);
  private readonly _life = inject(DestroyRef);
  private readonly _isOfTemplate = signal(false);

  protected readonly model = signal(new TransferTitleModel(undefined));
  protected readonly result = new Load(() => this._read());
  protected readonly showLoader = busy();
  protected readonly isPull = computed(() => this.model().TransferType === TransferType.Me2Me);
  protected readonly isWaiting = computed(() => this.isPull() || this.model().creditRefill);

  /** The bank has approved the order, and turned it down since. */
  readonly isDeclined = computed(() => hasFailed(this.result.value()?.status));

  readonly title = computed(() => {
    if (this.isDeclined()) return 'Операция отклонена';
    if (this.model().creditRefill) return 'В обработке';
    return this.isPull()
      ? 'Запрос на пополнение со своего счета принят'
      : 'Операция прошла успешно';
  });

  /** Of the account in the brief, when it is one of the client's own. */
  protected readonly ownName$ = computed(() =>
    this._products.nameOf(this.result.value()?.brief?.account ?? ''),
  );
  protected readonly logo = computed(() => {
    const { TransferType: kind, RequestModel, isSberHub } = this.model();
    return isSberHub || !kind || isOwnBank(RequestModel?.PayeeBankId) ? undefined : logos[kind];
  });

  protected readonly offersTemplate = computed(() => {
    const { TransferType: kind, RequestModel, isSberHub } = this.model();
    return !(
      RequestModel?.TemplateId ||
      this._isOfTemplate() ||
      isSberHub ||
      transferKind(kind)?.hasTemplates === false
    );
  });

  override initialize(model: TransferTitleModel, isInitializedWithTemplate = false): void {
    this.model.set(model);
    this._isOfTemplate.set(isInitializedWithTemplate);
    this.result.load();
  }

  savePdf(): void {
    if (this.showLoader()) return;
    if (this.model().isSberHub) return this._showPdf(sberHubReceipt(this.model()));
    this._details()
      .pipe(
        switchMap((details) =>
          details.TokenType === HistoryTokenType.paymentOrder
            ? this._showOrderPicture(details)
            : of(this._showPdf(operationReceipt(details))),
        ),
        this.showLoader.during(),
        takeUntilDestroyed(this._life),
      )
      .subscribe({ error: (error: unknown) => this._modals.showError(error) });
  }

  createTemplate(): void {
    const { TransferType: kind, RequestModel } = this.model();
    const isOrder = kind === TransferType.PaymentOrder || kind === TransferType.PaymentOrderNew;
    if (isOrder && this.result.value()?.status === 'InProcess') {
      this._modals.showError(
        'Создание шаблона по данному платежу временно недоступно. Вы сможете создать шаблон после обработки платежа банком.',
      );
      return;
    }
    const path = isOrder
      ? ['/cabinet/template/create/payment-order/new']
      : ['/cabinet/template/create/transfer/transaction', kind];
    void this._navigation.navigateForward([...path, RequestModel?.TransactionId]);
    void this._modals.closeAll();
  }

  toCabinet(): void {
    void this._navigation.navigateBack('/cabinet/main', { replaceUrl: true });
    void this._modals.closeAll();
  }

  private _details(): Observable<OperationDetailsModel> {
    return this._history.getById(this.model().RequestModel?.TransactionId ?? '');
  }

  private _read(): Observable<Result> {
    const model = this.model();
    if (model.isSberHub) return of({ rows: sberHubResultRows(model) });
    return this._details().pipe(
      map((details) => ({ ...resultFacts(model, details), status: details.Status })),
    );
  }

  private _showPdf({ document, name }: Receipt): void {
    this._pdf.showPdf(document, name, name);
  }

  /** A payment order's receipt is drawn by the bank. */
  private _showOrderPicture({
    Id = '',
    ExecutionDateTime,
  }: OperationDetailsModel): Observable<void> {
    const { Title } = this.model();
    const moment = formatDate(parseDate(ExecutionDateTime), 'DD-MM-YYYY[_]HH-mm-ss');
    const name = `${Title ? `${Title}_ ` : `${ORDER_TITLE}_`}${moment}.png`;
    return this._history
      .getReceipt(Id)
      .pipe(map(({ base64 }) => this._png.showPng(base64, name, ORDER_TITLE)));
  }
}

/** Opens the result over whatever is on the screen; once it has opened, the opener may leave beneath it. */
export async function showTransferResult(
  modals: ModalService,
  model: TransferTitleModel,
  isInitializedWithTemplate = false,
): Promise<void> {
  const result = openModal(modals, TransferResultComponent, undefined, AsResult);
  if (!result) return;
  result.content.initialize(model, isInitializedWithTemplate);
  const { title, isDeclined } = result.content;
  // Alone, the heading of a refilled credit card would not say of what it speaks.
  const isRefill = () => model.creditRefill && !isDeclined();
  remindOfResult(result, () => (isRefill() ? 'Операция в обработке' : title()));
  await result.opened;
}
