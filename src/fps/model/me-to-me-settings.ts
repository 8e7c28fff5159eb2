import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { FpsAliasRecord } from '@bank/auth/model/client-replies';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { BankMember, BankOption, bankOption, isOwnBank } from '@bank/transfers/model/banks';
import { MeToMeAliasDto } from './me-to-me-records';

/** Stands for every bank among the permissions. */
const ALL_BANKS = '999999999';

/** A bank that can be chosen. */
export interface BankItem extends BankOption {
  BIC?: string;
}

/** What the form offers, and what the client has chosen in it. */
export class MeToMeSettingsModel {
  AccountNumber?: AccountModel | null;
  Bank?: BankItem | null;

  constructor(
    readonly SelectBank: BankItem[],
    readonly SelectAccount: AccountModel[],
  ) {}

  toDto(phone: string): MeToMeAliasDto {
    return { Phone: phone, AccountId: this.AccountNumber?.Id };
  }
}

export class MeToMeSettingsFormModel extends FormModel<MeToMeSettingsModel> {
  constructor(
    private readonly _model: MeToMeSettingsModel,
    private readonly _account: AccountModel | undefined,
  ) {
    super(() => _model);
    this.initialize();
  }

  get bank(): BankItem | null {
    return this.getFormValue<BankItem | null>('Bank') ?? null;
  }

  get account(): AccountModel | null {
    return this.getFormValue<AccountModel | null>('AccountNumber') ?? null;
  }

  override updateModel(model: MeToMeSettingsModel): void {
    model.AccountNumber = this.account;
    model.Bank = this.bank;
  }

  protected override getControls(): ControlModel[] {
    const { SelectBank, SelectAccount } = this._model;
    return [
      new SelectProductControlModel('Bank', null, SelectBank, {
        searchMode: true,
        // Too long for the field: the page writes it above.
        showLabel: false,
        label: 'Выберите Банк(и) из которого будет разрешено запрашивать переводы',
        placeholder: 'Выберите банк получателя',
        hint: SelectBank.length ? undefined : 'Нет доступных банков',
      }),
      new SelectProductControlModel('AccountNumber', this._account, SelectAccount, {
        required: true,
        label: 'Счет списания',
        placeholder: 'Выберите счет списания',
        hint: SelectAccount.length ? undefined : 'Нет счетов для списания',
      }),
    ];
  }
}

/** The client's word on other banks' requests, as the bank has it. */
export class MeToMeSettings {
  /** Banks may ask. */
  readonly isOn: boolean;
  /** These banks are not asked back. */
  readonly allowed: readonly BankMember[];
  /** What the requests debit. */
  readonly defaultAccount: AccountModel | undefined;
  readonly form: MeToMeSettingsFormModel;

  /** `info` is the record of this phone with its permissions. */
  constructor(
    readonly phone: string,
    alias: FpsAliasRecord,
    info: FpsAliasRecord | undefined,
    members: readonly BankMember[],
    private readonly _accounts: AccountModel[],
  ) {
    const { Me2Me, AccountNumber, DefaultAccount } = alias.Properties ?? {};
    this.isOn = !!Me2Me;
    this.allowed = allowedBanks(info, members);
    this.defaultAccount = AccountNumber
      ? _accounts.find(({ Id }) => Id === DefaultAccount)
      : undefined;
    const banks = members
      .filter(({ Pid }) => !isOwnBank(Pid.Id))
      .map(({ Pid, Properties }) => ({
        ...bankOption(Pid.Id, Properties.Title),
        BIC: Properties.BIC,
      }));
    this.form = new MeToMeSettingsFormModel(
      new MeToMeSettingsModel(banks, _accounts),
      this.defaultAccount,
    );
  }

  /** For a service that is off, although banks are still allowed: the account that it may start with. */
  presetAccount(): void {
    if (this.allowed.length && !this.form.account) {
      this.form.setFormValue('AccountNumber', this._accounts.at(0));
    }
  }
}

/** A bank that has lost its permission is listed too, and so may the mark of all banks be. */
export function allowedBanks(
  info: FpsAliasRecord | undefined,
  members: readonly BankMember[],
): BankMember[] {
  const allowed = rowsOf(info?.Properties?.Permissions)
    .filter(({ Properties }) => Properties?.Me2Me)
    .map(({ Pid }) => Pid);
  if (allowed.includes(ALL_BANKS)) return [...members];
  return allowed.flatMap((bic) => members.filter(({ Properties }) => Properties.BIC === bic));
}
