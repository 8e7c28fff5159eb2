import { bankAddress } from '@bank/core/requests/bank-address';
import { Rows } from '@bank/core/requests/reply-rows';
import { AppOptions } from '@bank/core/settings/app-options';

/** A member of the Faster Payments System. The server gives title, BIC and capabilities; a form's list adds the rest. */
export interface BankMember {
  Pid: { Id: string };
  Properties: {
    Title?: string;
    BIC?: string;
    Capabilities?: Rows<{ Pid?: { Id?: string }; Properties?: { Sender?: boolean } }>;
    ImageSrc?: string;
    showFpsIcon?: boolean;
    isDefault?: boolean;
    hasRecipient?: boolean;
    AccountNumber?: string;
  };
}

/** A bank as lists and pickers draw it. */
export interface BankOption {
  Id: string;
  Title?: string;
  GroupName: 'bank';
  ImageSrc: string;
  /** The money goes there through the Faster Payments System. */
  showFpsIcon?: boolean;
  /** A line under the name. */
  AccountNo?: string;
  /** The recipient's account, when the bank is this one. */
  AccountNumber?: string;
  Phone?: string;
  /** The recipient has named it as the default. */
  isDefault?: boolean;
}

/** A client of this bank who is found by a phone; `Pid.Id` is the account. */
export interface LocalRecipient {
  Pid?: { Id?: string };
  Properties?: { OwnerInfo?: string };
}

/** In roubles. */
export interface AmountLimits {
  min?: number;
  max?: number;
}

export interface PartnerBankConfig {
  /** The banks that lists show first, in this order. */
  Banks?: { id?: string }[];
  /** The limits of the partner's hub. */
  sber?: { tel?: AmountLimits; card?: AmountLimits };
  TitleSBP?: string;
  TextSBP?: string;
  TitleOther?: string;
}

/** What the bank knows of a recipient's phone. */
export interface PhoneLookup {
  localRecipients?: LocalRecipient[];
  defaultBank?: string | null;
  bankList?: BankMember[];
  partners?: PartnerBankConfig | null;
  sberHubEnabled?: boolean;
}

export const OWN_BANK_TITLE = 'Травен Банк';
export const PARTNER_BANK_TITLE = 'Сбербанк';

export const ownBankId = (): string => AppOptions.Instance.lyvFpsId ?? '';
export const isOwnBank = (id: string | null | undefined): boolean => !!id && id === ownBankId();
export const isPartnerBank = (id: string | null | undefined): boolean =>
  !!id && id === AppOptions.Instance.sberFpsId;

export function bankLogo(memberId: string): string {
  return bankAddress(`resources/BankPayerID/${memberId}.png`);
}

export function bankOption(Id: string, Title: string | undefined): BankOption {
  return { Id, Title, GroupName: 'bank', ImageSrc: bankLogo(Id) };
}

/** Of two clients with one phone, the second one gets the money. */
export function chosenRecipient(
  recipients: readonly LocalRecipient[] = [],
): LocalRecipient | undefined {
  return recipients.at(1) ?? recipients.at(0);
}

/** This bank as the way to one of its clients. */
export function ownBankOption(recipient: LocalRecipient): BankOption {
  return {
    ...bankOption(ownBankId(), OWN_BANK_TITLE),
    AccountNo: 'Найден получатель в Банке «ЛЮВ» (АО)',
    AccountNumber: recipient.Pid?.Id,
    showFpsIcon: false,
  };
}
