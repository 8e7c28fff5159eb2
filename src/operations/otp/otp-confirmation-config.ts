import { PlatformType } from './platform-type';

export interface OtpConfirmationConfig {
  /** The kind of operation, which chooses summary and picture. */
  transferType?: string | null;
  /** The account that pays, for the summary. */
  sourceAccount?: string;
  /** How many digits the code has; 4 without it. */
  oneTimePasswordLength?: number;
  phoneNo?: string;
  /** For a sign-in: the last digit confirms, there are no buttons, and the texts speak of signing in. */
  autoConfirm?: boolean;
  /** Offers "Отправить новый код"; only for `CodeSigning`, which answers the dialog's `sendSms`. */
  isAllowPasswordResend?: boolean;
  /** With no tries left the client is asked to repeat "позже", not "через 24 часа". */
  noTriesChangeTextError?: boolean;
  /** A refusal offers no way to the main page. */
  hideActionsOnError?: boolean;
  /** What to do after an unknown outcome, for an order that the history of operations does not show. */
  unknownAdvice?: string;
  /** The dialog stays hidden for as long as the stored code word can answer. */
  notOpenFirstModal?: boolean;
  /** Nothing is sent: the caller gets the filled model and checks the code itself. */
  cancelDefaultCheck?: boolean | null;
  /** The one platform that the dialog has a layout for: a field for each digit. */
  platformType?: PlatformType.mobile;
}

/** Sign-in, recovery and registration: only these may end by asking for a new password. */
export function isLogon({ autoConfirm, transferType }: OtpConfirmationConfig): boolean {
  return !!autoConfirm || ['Восстановление пароля', 'Регистрация'].includes(transferType ?? '');
}
