import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText, printableCurrencySign } from '@bank/core/money/text-format-utils';
import { HttpError } from '@bank/core/requests/http-error';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { MeToMeModalManagerService } from '../../me-to-me-modal-manager.service';
import { MeToMeInvoiceFormModel } from '../../model/me-to-me-form-models';
import { FpsLogoComponent } from '../fps-logo/fps-logo';

/** Another bank's request for the client's money: "Перевести" sends it, "Отмена" declines it, the cross leaves it open. */
@Component({
  selector: 'me-to-me-invoice-modal',
  imports: [
    CheckboxControl,
    FpsLogoComponent,
    LoaderComponent,
    SelectProductControl,
    UiButtonComponent,
  ],
  templateUrl: './me-to-me-invoice-modal.html',
  styleUrl: '../me-to-me.scss',
  encapsulation: ViewEncapsulation.None,
})
export class MeToMeInvoiceModalComponent extends ModalComponentBase<void> {
  private readonly _manager = inject(MeToMeModalManagerService);
  private readonly _modals = inject(ModalService);

  protected readonly form = signal<MeToMeInvoiceFormModel | null>(null);
  protected readonly amount = computed(() => {
    const { Amount, Currency } = this.form()?.model.offer.Invoice.Properties ?? {};
    return formatMoneyText(Amount, Currency);
  });
  protected readonly isBusy = this._manager.isBusy;

  override initialize(form: MeToMeInvoiceFormModel): void {
    this.form.set(form);
  }

  /** False only when the account is known to hold too little, which in another currency it is not. */
  protected checkAmount(): boolean {
    const { Balance, Currency } = this.form()?.account ?? {};
    const request = this.form()?.model.offer.Invoice.Properties;
    const isComparable =
      printableCurrencySign(Currency) === printableCurrencySign(request?.Currency);
    return typeof Balance !== 'number' || !isComparable || parseAmount(request?.Amount) <= Balance;
  }

  /** A balance on its way is waited for; one that could not be had is left to the bank. */
  protected validate(): boolean {
    const form = this.form();
    return !!form?.Valid && form.account?.Balance !== null && this.checkAmount();
  }

  protected doTransfer(): void {
    const form = this.form();
    if (!form || !this.validate()) return;
    this._manager.approve(form).subscribe({
      // What follows may be only a message: the button must not be there to pay again.
      next: () => this.cancel.next(undefined),
      error: (error: HttpError) => this._fail(error),
    });
  }

  protected closeModal(): void {
    const form = this.form();
    if (!form) return;
    this._manager.decline(form).subscribe({
      complete: () => this.cancel.next(undefined),
      error: (error: HttpError) => {
        this.cancel.next(undefined);
        this._modals.showError(error);
      },
    });
  }

  private _fail(error: HttpError): void {
    // Whether the money has gone is for the history to tell, not for a second tap.
    if (error.OutcomeUnknown) this.cancel.next(undefined);
    this._modals.showError(error);
  }
}
