import { formatDate } from '@bank/core/dates/date-format-utils';
import { LoginType } from './login-model';

/** By which product clients prove who they are in recovery and registration. */
export enum IdentifierType {
  account = 'account',
  card = 'card',
}

export interface PasswordChangeDto {
  OldPassword: string;
  NewPassword: string;
}

export interface PinChangeDto {
  NewPin: string;
}

export class AccessRecoveryModel {
  loginType = LoginType.phone;
  /** The phone number or the login name. */
  loginId = '';
  tokenType = IdentifierType.account;
  /** The number of the account or the card. */
  tokenId = '';
  keyWord = '';

  toDto(): Omit<AccessRecoveryModel, 'toDto'> {
    const { loginType, loginId, tokenType, tokenId, keyWord } = this;
    return { loginType, loginId, tokenType, tokenId, keyWord };
  }
}

export interface CardRegistrationDto {
  CardPan: string;
  CardPin: string;
  NewPin: string;
  Username: string;
  Phone: string;
  CardValidThru: string;
  Birthday: string;
}

export class CardRegistrationModel {
  CardPan = '';
  CardPin = '';
  NewPin = '';
  NewPinConfirm = '';
  /** Two digits. */
  CardExpMonth = '';
  /** Four digits. */
  CardExpYear = '';
  Birthday: Date | null = null;
  UserName = '';
  /** "7" and the ten digits. */
  Phone = '';

  toDto(): CardRegistrationDto {
    // Months count from 0 here, and day 0 is the last day of the month before.
    const lastDay = new Date(Number(this.CardExpYear), Number(this.CardExpMonth), 0);
    return {
      CardPan: this.CardPan,
      CardPin: this.CardPin,
      NewPin: this.NewPin,
      Username: this.UserName,
      Phone: this.Phone,
      CardValidThru: formatDate(lastDay, 'YYYY-MM-DD[T23:59:59]'),
      Birthday: formatDate(this.Birthday, 'YYYY-MM-DD[T00:00:00]'),
    };
  }
}
