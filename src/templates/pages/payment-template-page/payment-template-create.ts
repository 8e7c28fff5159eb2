import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Observable, of, tap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { addAmounts } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { onBack } from '@bank/core/navigation/back-hooks';
import { busy } from '@bank/core/reactive/busy';
import { DeviceFacts } from '@bank/device/device-facts';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import {
  ConfirmationRow,
  PaymentAction,
  PaymentSuccessEvent,
} from '@bank/payments/engine/model/payment-confirmation-data';
import { PaymentFormModel } from '@bank/payments/engine/model/payment-form-model';
import { SubmitOptions } from '@bank/payments/engine/payment-manager.service';
import { PaymentCreateBase } from '@bank/payments/engine/widgets/payment-create-base';
import { PaymentFormComponent } from '@bank/payments/engine/widgets/payment-form/payment-form';
import { PaymentHeaderComponent } from '@bank/payments/engine/widgets/payment-header/payment-header';
import { PaymentTotalComponent } from '@bank/payments/engine/widgets/payment-total';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FormBodyComponent } from '@bank/ui-kit/layout/form-body';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { TemplatePaymentCss } from '@bank/ui-kit/shared-css/shared-css';
import { AutoPaymentType } from '../../model/auto-payment-info-model';
import { PaymentTemplateFormModel } from '../../model/payment-template-form-model';
import { parentPage } from '../../widgets/parent-page';
import { passportGate } from '../../widgets/passport-gate';
import { PaymentTemplatePlanComponent } from '../../widgets/payment-template-plan/payment-template-plan';
import { pressOnEnter } from '../../widgets/press-on-enter';
import { askBeforeLeaving, askToSave } from '../../widgets/save-dialogs';
import { savedTemplateNotice } from '../../widgets/tell-saved';

/** The form of a vendor's template: to pay, to change, or to create one. */
@Component({
  selector: 'tv-payment-template-create',
  imports: [
    CheckboxControl,
    FormBodyComponent,
    LoaderComponent,
    LoadFailureComponent,
    LoadPlaceholderComponent,
    PaymentFormComponent,
    PaymentHeaderComponent,
    PaymentTemplatePlanComponent,
    PaymentTotalComponent,
    SwitchToggleControl,
    TemplatePaymentCss,
    UiButtonComponent,
  ],
  templateUrl: './payment-template-create.html',
  styleUrl: '../template-form.scss',
  host: { class: 'template-form' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentTemplateCreateComponent extends PaymentCreateBase {
  override parentUrl = parentPage().url;

  private readonly _route = inject(ActivatedRoute);
  private readonly _user = inject(UserService);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  private readonly _gate = passportGate();
  private readonly _tellSaved = savedTemplateNotice();

  readonly building = new Load(() => this._build());
  /** From the bin's question to the bank's answer. */
  readonly isDeleting = busy();
  /** The present save began with "К оплате". */
  private _isBeforePayment = false;

  constructor() {
    super();
    onBack(() => this.onBack());
    pressOnEnter(() => this.actionToEnterKey());
    this._user
      .getClientBaseInfoChange()
      .pipe(takeUntilDestroyed())
      .subscribe(({ canAddNotification }) => {
        this.form.canAddNotification = canAddNotification;
        this.form.changedControls$.next();
      });
    this.building.load();
  }

  /** Once it is built: vendors whose form comes in steps can't be kept as a template. */
  get form(): PaymentTemplateFormModel {
    return this.Model as PaymentTemplateFormModel;
  }

  override get isBusy(): boolean {
    return super.isBusy || this.isDeleting();
  }

  get canSave(): boolean {
    return this.form.IsChange && this.form.isTemplateValid();
  }

  continue(): void {
    this.getMoreInfo();
  }

  /**
   * A changed template may be saved before it is paid; the payment then starts from the notice about
   * that. An autopayment's result has no such button, and says that nothing is paid yet.
   */
  override preCalcFee(action: PaymentAction = 'pay', options?: SubmitOptions): void {
    if (action !== 'pay' || !this.form.TemplateId || !this.canSave) {
      super.preCalcFee(action, options);
      return;
    }
    askToSave(this.modals, this.form.TemplateName).subscribe((isSaved) =>
      isSaved ? this._save('edit', true) : super.preCalcFee(action, options),
    );
  }

  editTemplate(): void {
    this._save('edit');
  }

  createTemplate(): void {
    this._save('create');
  }

  /** Whether the screen may be left. Closing the question leaves without saving. */
  onBack(): boolean | Observable<boolean> {
    // The day's signings are used up: no save would pass.
    const isFutile = this.cancelBackEvent && !this._isPhone;
    this.cancelBackEvent = false;
    if (this.manager.isSending() || this.isDeleting() || isFutile || !this.canSave) return true;
    this.callOff();
    return askBeforeLeaving(this.modals, this.form.TemplateName, () => this.editTemplate());
  }

  override toSuccessEdit(): void {
    this._tellSaved({
      name: 'Перейти к оплате',
      go: () => this.preCalcFee(),
      leave: () => this.edited$.next(),
    });
  }

  /** Presses the main button. */
  actionToEnterKey(): void {
    const { form } = this;
    if (this.isBusy || this.disableEnter || this.building.isAwaited) return;
    if (form.Prefilled && !form.TemplateId) {
      if (form.isTemplateValid()) this.createTemplate();
    } else if (this.canContinue) {
      if (form.Prefilled) this.preCalcFee();
      else this.continue();
    }
  }

  protected override resultOf(
    form: PaymentFormModel,
    action: PaymentAction,
    warning?: string,
  ): PaymentSuccessEvent | undefined {
    const event = super.resultOf(form, action, warning);
    const plan = form instanceof PaymentTemplateFormModel ? form.PlanForm : undefined;
    if (!event || !plan || action === 'pay' || action === 'edit_and_pay') return event;
    const onInvoicing = plan.PaymentType === AutoPaymentType.Debt;
    const autoPaymentInfo = {
      // Its sums would pass for the payment that was to follow.
      title: `Автоплатеж сохранен${this._isBeforePayment ? '. Сейчас ничего не оплачено' : ''}`,
      attrs: plan.toCheckModel(),
      amount: form.IsMultiPayment ? undefined : form.AmountControl?.CurrentValue,
      onInvoicing,
      isMultiPayment: form.IsMultiPayment,
    };
    if (!form.IsMultiPayment) return { ...event, autoPaymentInfo };

    const bills = form.lastingSubPayments;
    const request = event.model.RequestModel;
    if (request) request.Amount = String(addAmounts(...bills.map((bill) => bill.CurrentValue)));
    const rows = bills.map(({ SubPaymentName, Account, CurrentValue }): ConfirmationRow => ({
      Name: [SubPaymentName, Account].filter(Boolean).join(' '),
      Value: onInvoicing ? 'Сумма задолженности' : formatMoneyText(CurrentValue, '810'),
    }));
    const others = event.vendorAttributes.filter(({ Id }) => Id !== form.AccountFieldName);
    return {
      ...event,
      vendorAttributes: [...rows, ...others],
      headerModel: form.paymentHeaderModel,
      autoPaymentInfo,
    };
  }

  private _build(): Observable<PaymentFormModel> {
    this.navigation.setRouteParams(this._route, true);
    const form = new PaymentTemplateFormModel(
      this._user.getClientBaseInfoState()?.canAddNotification,
    );
    return (
      this.init(form)?.pipe(
        tap((loaded) => {
          if (loaded instanceof PaymentTemplateFormModel) {
            this._gate(loaded.IsPlanned, () => loaded.isAutoPaymentDef);
          }
        }),
      ) ?? of()
    );
  }

  private _save(action: 'edit' | 'create', isBeforePayment = false): void {
    const { form } = this;
    this._isBeforePayment = isBeforePayment;
    if (!form.isAutoPayment) return this.sendRequest(action);
    super.preCalcFee(action, { addNotification: !!form.Notification?.CurrentValue });
  }
}
