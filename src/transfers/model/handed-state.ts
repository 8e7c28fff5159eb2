import { BankOption, PhoneLookup } from './banks';

/** The navigation state of the two pages on which a phone's bank is chosen. */
export interface BankChoiceState extends PhoneLookup {
  /** The ten digits after "+7". */
  phone?: string;
  reinitialize?: boolean;
}

/** The navigation state of the transfer form. */
export interface TransferFormState {
  /** A card's number, or the account of a recent recipient. */
  cardNumber?: string;
  /** Ten digits, or a past operation's own text. */
  phone?: string;
  bankId?: string;
  bankList?: BankOption[];
  recipientName?: string;
  /** The bank is not to be changed. */
  bankSelectNotAviable?: boolean;
  isRepeat?: boolean;
  sberHubEnabled?: boolean;
  isSberCard?: boolean;
  amount?: string | number;
  /** The same transfer has been sent from this page: its amount is not put in again. */
  isSent?: boolean;
}
