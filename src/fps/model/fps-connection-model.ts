/*
 * Holds the data of a payment connection and builds the form for making or ending it. The presence
 * of `token` decides the case: with it the form shows a locked phone and account, without it an
 * account and the terms. `updateModel` copies the chosen account into `SelectedAccount`, and the
 * two `toDto` methods read it from there, so it has to run before they do.
 */
import { Validators } from '@angular/forms';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { russianPhoneOptions } from '@bank/transfers/model/recipient-controls';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import type {
  AccountToken,
  ConnectionEnd,
  NewConnection,
} from '../fast-payment-system-connection.service';

/** A connection to SBPay: one that is to be made, or the one that a token stands for. */
export class FpsConnectionModel {
  /** Chosen in the form. */
  SelectedAccount?: AccountModel | null;

  constructor(
    readonly AccountList: AccountModel[],
    /** Absent for a new connection. */
    readonly token?: AccountToken,
    /** The account behind the client's phone. */
    readonly AccountNumber?: string,
  ) {}

  /**
   * Cuts off the first two characters, whatever they are: "+71234567890" gives "1234567890".
   * Without a token, or with a token that has no number, the result is undefined.
   */
  get PhoneNumber(): string | undefined {
    return this.token?.PhoneNumber?.slice(2);
  }

  /**
   * `Account` is an empty string until `updateModel` has stored a chosen account.
   */
  toDtoNewBinding(TokenIntentId: string): NewConnection {
    return { Account: this.SelectedAccount?.Id ?? '', TokenIntentId };
  }

  toDtoDeleteBinding(): ConnectionEnd {
    return {
      Account: this.SelectedAccount?.Id ?? '',
      Token: this.token?.Token,
      TokenRequestorId: this.token?.TokenRequestorId,
      Status: '6',
      ChangeReason: 'передумал пользоваться',
    };
  }
}

export class FpsConnectionFormModel extends FormModel<FpsConnectionModel> {
  constructor(private readonly _model: FpsConnectionModel) {
    // `this` cannot be used before `super()` returns, so the callback closes over the
    // constructor's parameter and not over the field.
    super(() => _model);
    this.initialize();
  }

  override updateModel(model: FpsConnectionModel): void {
    model.SelectedAccount = this.getFormValue<AccountModel | null>('AccountList');
  }

  protected override getControls(): ControlModel[] {
    const { AccountList, AccountNumber, PhoneNumber, token } = this._model;
    // For a token the first account of the list is taken without comparing numbers, so the caller
    // must put the token's account first. For a new connection the account is looked up by number,
    // and stays undefined when none matches.
    const chosen = token ? AccountList[0] : AccountList.find(({ Id }) => Id === AccountNumber);
    // The field can be changed in one case only: a new connection with a list that is not empty
    // and no account found by number. With accounts A and B and the number B it is locked on B;
    // with the number C the client chooses.
    const account = new SelectProductControlModel('AccountList', chosen, AccountList, {
      required: true,
      readonly: !!token || !!chosen || !AccountList.length,
      label: 'Счет',
      placeholder: 'Выберите источник средств',
      hint: AccountList.length ? undefined : 'Нет счетов для списания',
    });
    // Ending a connection asks for no terms, so this form has no `Accept` control.
    if (token) {
      const phone = new PhoneControlModel('PhoneNumber', readPhone(PhoneNumber), {
        ...russianPhoneOptions(),
        // It is only shown: where the connection names none, its end must not wait for one.
        required: false,
        readonly: true,
        label: 'Номер телефона',
      });
      return [phone, account];
    }
    const terms = new CheckboxControlModel('Accept', true, {
      required: true,
      customValidators: [Validators.requiredTrue],
      label: 'Я принимаю',
      showLabel: false,
      isCaptionLink: true,
      captionLinkText: 'условия использования сервиса',
      captionLink: bankAddress('resources/Documents/sbp_oferta.pdf'),
      additionalLabel: 'и соглашаюсь с условиями обслуживания Банка и СБПэй',
    });
    return [account, terms];
  }
}
