import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { map, NEVER, Observable } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { isNil } from '@bank/core/utils/values';
import { HistoryService } from '@bank/history/history.service';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { feeText } from '@bank/operations/check/operation-sums';
import { resultReminder } from '@bank/operations/result-reminder';
import { PaymentOrderOperation } from '@bank/payment-orders/model/payment-order-form-base';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { SectionMain, SectionNavigation } from '../../section-navigation';

const NOT_REPORTED = 'Оплата прошла, но не отмечена в сервисе самозанятых. Не платите повторно.';

/** A tax is paid. The fee comes from the history, and the line goes when it can't be had. */
@Component({
  selector: 'self-employed-tax-pay-success',
  imports: [
    AlertComponent,
    OperationFactsComponent,
    OperationSuccessCss,
    SvgComponent,
    UiButtonComponent,
  ],
  template: `
    @if (model()) {
      <div class="operation-success" operation-success-shared-css>
        <div class="operation-success__content">
          <div class="operation-success__icon" style="background-color: var(--success)">
            <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
          </div>
          <h2 class="operation-success__title">Операция прошла успешно</h2>
          <operation-facts [sums]="sums()" [rows]="rows()" />
          @if (!isReported()) {
            <tv-alert type="attention" withIcon [disabledParts]="['Header', 'Aside']">
              {{ notReported }}
            </tv-alert>
          }
        </div>
        <tv-ui-button class="tax-pay-success__button" (onClick)="toCabinet()"
          >Вернуться на главную</tv-ui-button
        >
      </div>
    }
  `,
  styles: `
    self-employed-tax-pay-success {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 100%;
    }

    .tax-pay-success__button {
      display: block;
      padding-top: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedTaxPaySuccessComponent extends ModalComponentBase<void> {
  private readonly _history = inject(HistoryService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);
  private readonly _remind = resultReminder();

  protected readonly notReported = NOT_REPORTED;
  protected readonly model = signal<PaymentOrderOperation | undefined>(undefined);
  /** The tax service knows which transaction pays the tax. */
  protected readonly isReported = signal(true);
  protected readonly fee = new Load(() =>
    this._history.getById(this.model()?.RequestModel?.TransactionId ?? '').pipe(
      map(({ IssuerFee: Fee, IssuerFeeCurrency: Currency }) => {
        if (isNil(Fee)) throw HttpError.create(EmptyErrorText);
        return feeText({ Fee, Currency });
      }),
    ),
  );
  protected readonly sums = computed(() => {
    const { Amount: Sum, Currency } = this.model()?.RequestModel ?? {};
    return { Sum, Currency, SumName: this.model()?.Title };
  });
  protected readonly rows = computed(() => {
    const { RequestModel: request, MainAttribute } = this.model() ?? {};
    return [
      { Name: 'Счет списания', Value: request?.SourceAccount },
      { Name: 'Получатель', Value: request?.FIELD_16 },
      { Name: 'Счет получателя', Value: MainAttribute },
      { Name: 'Комиссия', Value: this.fee.value() },
    ];
  });

  override initialize(
    operation: PaymentOrderOperation,
    isReported = true,
    closed$: Observable<unknown> = NEVER,
  ): void {
    this._remind(closed$, 'Операция прошла успешно', isReported ? undefined : NOT_REPORTED);
    this.model.set(operation);
    this.isReported.set(isReported);
    this.fee.load();
  }

  protected toCabinet(): void {
    this._navigation.open(SectionMain);
    void this._modals.closeAll();
  }
}
