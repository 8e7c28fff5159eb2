import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { isNil } from '@bank/core/utils/values';
import { HistoryService } from '@bank/history/history.service';
import { PaymentOrderOperation } from '@bank/payment-orders/model/payment-order-form-base';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { SectionMain, SectionNavigation } from '../../section-navigation';

export const NOT_REPORTED =
  'Оплата прошла, но не отмечена в сервисе самозанятых. Не платите повторно.';

/** A tax is paid. The fee comes from the history, and the line goes when it can't be had. */
@Component({
  selector: 'self-employed-tax-pay-success',
  imports: [
    AlertComponent,
    OperationSuccessCss,
    ProductSumComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  template: `
    @if (model(); as operation) {
      <div class="operation-success" operation-success-shared-css>
        <div class="operation-success__content">
          <div class="operation-success__icon" style="background-color: var(--success)">
            <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
          </div>
          <h2 class="operation-success__title">Операция прошла успешно</h2>
          <p class="operation-success__name">{{ operation.Title }}</p>
          <p class="operation-success__account">{{ operation.MainAttribute }}</p>
          <p class="operation-success__sum">
            <product-sum
              [amount]="operation.RequestModel?.Amount"
              [currency]="operation.RequestModel?.Currency"
            />
          </p>
          @if (!fee.hasFailed) {
            <p class="operation-success__commission">
              Комиссия:
              @if (fee.value(); as fee) {
                <product-sum [amount]="fee.amount" [currency]="fee.currency" />
              } @else {
                <span class="operation-success__commission-skeleton"></span>
              }
            </p>
          }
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

  protected readonly notReported = NOT_REPORTED;
  protected readonly model = signal<PaymentOrderOperation | undefined>(undefined);
  /** The tax service knows which transaction pays the tax. */
  protected readonly isReported = signal(true);
  protected readonly fee = new Load(() =>
    this._history.getById(this.model()?.RequestModel?.TransactionId ?? '').pipe(
      map(({ IssuerFee, IssuerFeeCurrency }) => {
        if (isNil(IssuerFee)) throw HttpError.create(EmptyErrorText);
        return { amount: IssuerFee, currency: IssuerFeeCurrency };
      }),
    ),
  );

  override initialize(operation: PaymentOrderOperation, isReported = true): void {
    this.model.set(operation);
    this.isReported.set(isReported);
    this.fee.load();
  }

  protected toCabinet(): void {
    this._navigation.open(SectionMain);
    void this._modals.closeAll();
  }
}
