/*
 * Builds the account field that the autopayment page and its edit window share. It narrows the
 * accounts to those in roubles and preselects the one that the autopayment debits.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { SelfEmployedAutopayment } from '../../model/records';

const ROUBLE = '810';

/** The account that the tax is debited from. */
export type AccountChoice = SelectProductControlModel<AccountModel>;

/** The bank debits taxes from accounts in roubles alone. */
export function accountChoice(
  all: AccountModel[],
  autopayment: SelfEmployedAutopayment | undefined,
  options: { required?: boolean; readonly?: boolean; isOffIfEmpty?: boolean },
): AccountChoice {
  const accounts = all.filter(({ Currency }) => Currency === ROUBLE);
  // Stays undefined without an autopayment, or when its account is not among the rouble ones; the
  // field then starts with no choice.
  const debited = accounts.find(({ Number: number }) => number === autopayment?.accountNumber);
  // With no account left the placeholder says so, but the field is disabled only if the caller
  // asks for it through `isOffIfEmpty`.
  return new SelectProductControlModel<AccountModel>('SrcProduct', debited, accounts, {
    required: options.required,
    readonly: options.readonly,
    disabled: options.isOffIfEmpty && !accounts.length,
    label: 'Источник списания',
    placeholder: accounts.length
      ? 'Выберите источник средств'
      : 'Нет счетов, доступных для этой операции',
  });
}
