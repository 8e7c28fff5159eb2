import { Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { compareAmounts } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { FpsLogoComponent } from '@bank/fps/widgets/fps-logo/fps-logo';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { QrC2bPayFormModel } from '../../../engine/model/qr-c2b-pay-form-model';

const ROUBLES = '810';

/** From where, to whom and how much. */
@Component({
  selector: 'payment-qr-form',
  imports: [
    AmountControl,
    CheckboxControl,
    FpsLogoComponent,
    SelectProductControl,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './payment-qr-form.html',
  styleUrl: './payment-qr-form.scss',
  host: { class: 'payment-qr-form' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentQrFormComponent {
  readonly model = input.required<QrC2bPayFormModel>();
  readonly submitForm = output();

  private readonly _limits = toSignal(inject(AccountService).getLimitC2B());
  private readonly _account = computed(
    () => this.model().getFormValue<AccountModel | null>('AccountList') ?? null,
  );
  /** In roubles, like the payment; unknown for an account in another currency. */
  private readonly _balance = computed(() => {
    const account = this._account();
    return account?.Currency === ROUBLES ? account.AvailableBalance : undefined;
  });

  protected readonly amount = computed(
    () => this.model().getControl<AmountControlModel>('Amount') as AmountControlModel,
  );

  constructor() {
    effect(() => {
      const [amount, limits] = [this.amount(), this._limits()];
      if (!limits) return;
      // A bound of 0 is none: the form's own stays.
      const minValue = limits.MinAmount || amount.ControlOptions.minValue;
      const maxValue = limits.MaxAmount || amount.ControlOptions.maxValue;
      untracked(() => amount.replaceOptions({ minValue, maxValue }));
    });
    effect(() => {
      const [amount, Balance] = [this.amount(), this._balance()];
      this._limits();
      untracked(() => amount.setProduct({ Currency: ROUBLES, Balance }, true));
    });
  }

  /** The account is known to hold less. */
  protected amountCheck(): boolean {
    const balance = this._balance();
    return typeof balance === 'number' && compareAmounts(this.amount().CurrentValue, balance) > 0;
  }

  /** Why the amount of the code can't be paid: its field is read-only, and shows no errors. */
  protected get amountNotice(): string {
    const { Readonly, errors, minValue, maxValue } = this.amount();
    if (!Readonly) return '';
    if (this.amountCheck()) return 'Недостаточно средств на счете';
    const [least, most] = [minValue, maxValue].map((bound) => formatMoneyText(bound, ROUBLES));
    return errors ? `По QR-коду можно оплатить от ${least} до ${most}` : '';
  }

  protected get needsConsent(): boolean {
    return this._account()?.Title === 'СБП';
  }

  protected checkboxCheck(): boolean {
    return !this.needsConsent || this.model().getFormValue<boolean>('Accept') === true;
  }

  protected get canPay(): boolean {
    return this.model().Valid && !this.amountCheck() && this.checkboxCheck();
  }

  protected submit(): void {
    if (this.canPay) this.submitForm.emit();
  }
}
