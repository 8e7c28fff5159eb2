import { OperationModelBase } from '@bank/operations/operation-model';

/** One transfer on its way to the bank. A form keeps one for its whole life and fills it again and again. */
export class TransferRequestModel extends OperationModelBase {
  TransferType?: string;
  /** The recipient's account. With it a transfer by phone stays inside this bank. */
  AccountNumber?: string;
  /** The recipient's card: its number, or the hash of the client's own. */
  PAN?: string;
  MaskedPAN?: string;
  /** The recipient's phone with its country code. */
  Alias?: string;
  AliasType?: string;
  /** The recipient's bank among the members of the Faster Payments System. */
  PayeeBankId?: string;
  PayeeBankTitle?: string;
  Recipient?: string;

  TemplateId?: string;
  ScheduleAttributes?: object;
  /** The template had a schedule, and the client has switched it off. */
  IsDeletePlanned?: boolean;

  /** The recipient's phone abroad. */
  BenefAccount?: string;
  /** The rate there, as the bank's check has named it. */
  CurrRate?: string | number;

  /** What the partner's hub has said of the transfer. */
  customerName?: string;
  Fee?: number;
  TermTime?: string;
  RequestId?: string;
  isSberHub?: boolean;
}

/** The message as the Faster Payments System takes it: "ё" as a Latin "e", "Ё" as a Cyrillic "Е". */
export function foldMessage(message: string | null | undefined): string | undefined {
  return message?.replace(/[\u0451\u00eb]/g, 'e').replace(/[\u0401\u00cb]/g, '\u0415');
}
