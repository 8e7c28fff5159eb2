import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { SelfEmployedAutopayment } from '../../model/records';

/** The account that the tax is debited from. */
export type AccountChoice = SelectProductControlModel<AccountModel>;

export function accountChoice(
  accounts: AccountModel[],
  autopayment: SelfEmployedAutopayment | undefined,
  options: { required?: boolean; readonly?: boolean; disabled?: boolean },
): AccountChoice {
  const debited = accounts.find(({ Number: number }) => number === autopayment?.accountNumber);
  return new SelectProductControlModel<AccountModel>('SrcProduct', debited, accounts, {
    ...options,
    label: 'Источник списания',
    placeholder: accounts.length
      ? 'Выберите источник средств'
      : 'Нет счетов, доступных для этой операции',
  });
}
