/*
 * Builds two forms that share an account field and a tick for the terms: one answers a single
 * request, the other gives a bank a lasting permission. The base class makes the controls and
 * moves the account between form and model, through `fromModel` one way and `updateModel` the
 * other. The subclasses supply the accounts, the preselected one and the label, and the invoice
 * form also carries the tick over.
 */
import { Validators } from '@angular/forms';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { MeToMeInvoiceModel, MeToMeSettingModel } from './me-to-me-models';

/**
 * The constraint is all that the base needs of a model: an `AccountNumber` that it can read and
 * write.
 */
abstract class MeToMeFormModel<
  Target extends { AccountNumber?: AccountModel | null },
> extends FormModel<Target> {
  constructor(
    readonly model: Target,
    private readonly _accounts: AccountModel[],
    private readonly _chosen: AccountModel | null | undefined,
    private readonly _accountLabel: string,
  ) {
    super(() => model);
    // Comes last because `getControls` uses the accounts, the preselected one and the label, and
    // these fields are filled only after `super()` returns.
    this.initialize();
  }

  /** The account in the field. */
  get account(): AccountModel | null {
    return this.getFormValue<AccountModel | null>('AccountNumber') ?? null;
  }

  override fromModel({ AccountNumber }: Target): void {
    this.setFormValue('AccountNumber', AccountNumber);
  }

  /**
   * Writes null when the field is empty, so a choice that was cleared also clears the one stored
   * in the model.
   */
  override updateModel(target: Target): void {
    target.AccountNumber = this.account;
  }

  protected override getControls(): ControlModel[] {
    return [
      new SelectProductControlModel('AccountNumber', this._chosen, this._accounts, {
        required: true,
        label: this._accountLabel,
        placeholder: 'Выберите счет списания',
        hint: 'Счет будет установлен по умолчанию для всех входящих запросов на списание через СБП',
        hintPosition: 'after-label',
      }),
      new CheckboxControlModel('Accept', true, {
        required: true,
        customValidators: [Validators.requiredTrue],
        label: 'Включить переводы через СБП и принять условия обслуживания согласно',
        showLabel: false,
        isCaptionLink: true,
        captionLinkText: 'тарифам банка',
        captionLink: bankAddress('resources/Documents/Tariff.pdf'),
      }),
    ];
  }
}

/** The answer to another bank's request. */
export class MeToMeInvoiceFormModel extends MeToMeFormModel<MeToMeInvoiceModel> {
  constructor(model: MeToMeInvoiceModel) {
    // Read from the parameter, since `this.model` does not exist before `super()`.
    // `DefaultAccount` may be absent, and then the field starts without a choice.
    const { AccountList, DefaultAccount } = model.offer;
    super(model, AccountList, DefaultAccount, 'Счет списания');
  }

  /**
   * The model's `Accept` starts as false while the control starts ticked. Calling this before
   * `updateModel` has stored the form's value therefore removes the tick.
   */
  override fromModel(source: MeToMeInvoiceModel): void {
    super.fromModel(source);
    this.setFormValue('Accept', source.Accept);
  }

  override updateModel(target: MeToMeInvoiceModel): void {
    super.updateModel(target);
    target.Accept = !!this.getFormValue<boolean>('Accept');
  }
}

/** The leave for a bank. */
export class MeToMeSettingFormModel extends MeToMeFormModel<MeToMeSettingModel> {
  /**
   * The setting model has no `Accept`, so both copying methods are inherited unchanged and the
   * tick only counts for the validity of the form.
   */
  constructor(model: MeToMeSettingModel) {
    const { AccountList, DefaultAccount } = model.permission;
    super(model, AccountList, DefaultAccount, 'Счет списания для всех банков по умолчанию');
  }
}
