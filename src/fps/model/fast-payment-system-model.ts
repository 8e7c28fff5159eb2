/*
 * Builds the form that ties a phone to an account that receives transfers, with a tick for the
 * default bank. `prepareData` filters the accounts and looks up the bound one; the form model
 * turns the result into four controls, and its getters read the current values back by control
 * name. `data` and `originCheckDefaultBank` keep the starting values, so a change can be told by
 * comparison. A bound account starts locked, and `activateSelect` unlocks it.
 */
import { Validators } from '@angular/forms';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { russianPhoneOptions } from '@bank/transfers/model/recipient-controls';
import { readPhone } from '@bank/ui-kit/masks/read-phone';

/**
 * `checked` is the first value of the tick, and `disabled` becomes the `readonly` option of its
 * control.
 */
interface DefaultBankBox {
  checked: boolean;
  disabled: boolean;
}

/** What the form of a phone's binding starts with. */
export class FastPaymentSystemModel {
  /**
   * Private, so that instances come from `prepareData` and `Select` holds only accounts that take
   * incoming transfers.
   */
  private constructor(
    /** As the bank writes it: the field shows, and keeps, ten digits of it. */
    readonly Phone: string,
    readonly Select: AccountModel[],
    /** Only a number where the bound account takes no transfers. */
    readonly SelectDefaultValue: AccountModel | string | undefined,
    readonly SetDefaultBank: DefaultBankBox,
  ) {}

  static prepareData(
    phone: string,
    accounts: readonly AccountModel[],
    accountNumber: string | undefined,
    defaultBank: DefaultBankBox,
  ): FastPaymentSystemModel {
    const incoming = accounts.filter(({ TransactonType }) => TransactonType.Incoming);
    // The number itself is kept when no incoming account has it. With incoming accounts A and B, a
    // bound A becomes the account object, a bound C stays the string "C", and no number at all
    // gives undefined.
    const bound = incoming.find(({ Id }) => Id === accountNumber) ?? accountNumber;
    return new FastPaymentSystemModel(phone, incoming, bound, defaultBank);
  }
}

/** The binding of the client's phone to one of their accounts. */
export class FastPaymentSystemFormModel extends FormModel {
  /** The account can be changed. */
  @tracked accessor isEdited = false;
  readonly originCheckDefaultBank: boolean;

  constructor(readonly data: FastPaymentSystemModel) {
    super();
    this.originCheckDefaultBank = data.SetDefaultBank.checked;
    // Has to come after `super()`: `getControls` reads `this.data`, which is assigned only once
    // `super()` has returned.
    this.initialize();
  }

  get account(): AccountModel | null {
    return this.getFormValue<AccountModel | null>('AccountNumber') ?? null;
  }

  get isAccepted(): boolean {
    return this.getFormValue('Accept') === true;
  }

  get isDefaultBank(): boolean {
    return this.getFormValue('SetDefaultBank') === true;
  }

  /** Another account than the bound one has been chosen. */
  get hasNewAccount(): boolean {
    // The bound value may be an account or a bare number, so both are brought down to a number
    // before the comparison. With nothing bound, any chosen account counts as new; with an empty
    // field the answer is false.
    const bound = this.data.SelectDefaultValue;
    return !!this.account && this.account.Id !== (typeof bound === 'string' ? bound : bound?.Id);
  }

  /**
   * Lifts the lock that `getControls` puts on a bound account. Nothing in this class sets
   * `isEdited` back to false, so going back means building a new form model.
   */
  activateSelect(): void {
    this.isEdited = true;
    this.getControl('AccountNumber')?.setReadonly(false);
  }

  isSetDefaultControlReadonly(): boolean {
    return !!this.getControl('SetDefaultBank')?.Readonly;
  }

  /**
   * The names given here are the keys that the getters and `activateSelect` look up, so a renamed
   * control must be renamed there too. `Accept` starts ticked, and `requiredTrue` makes the form
   * invalid as soon as the tick is removed.
   */
  protected override getControls(): ControlModel[] {
    const { Phone, Select, SelectDefaultValue, SetDefaultBank } = this.data;
    return [
      new PhoneControlModel('Alias', readPhone(Phone), {
        ...russianPhoneOptions(),
        readonly: true,
        label: 'Номер телефона в формате +7(... ... .. ..)',
      }),
      new SelectProductControlModel('AccountNumber', SelectDefaultValue, Select, {
        required: true,
        readonly: !!SelectDefaultValue,
        label: 'Счет для зачисления средств',
        placeholder: 'Выберите источник средств',
        hint: Select.length ? undefined : 'Нет счетов для списания',
      }),
      new CheckboxControlModel('Accept', true, {
        required: true,
        customValidators: [Validators.requiredTrue],
        label: 'Я принимаю',
        showLabel: false,
        isCaptionLink: true,
        captionLinkText: 'условия использования сервиса',
        captionLink: bankAddress('resources/Documents/sbp_oferta.pdf'),
      }),
      new CheckboxControlModel('SetDefaultBank', SetDefaultBank.checked, {
        readonly: SetDefaultBank.disabled,
        showMessage: false,
        showLabel: false,
        label:
          'Установить Банк “ЛЮВ” (АО) в качестве Банка по умолчанию для приема переводов по указанному номеру телефона',
      }),
    ];
  }
}
