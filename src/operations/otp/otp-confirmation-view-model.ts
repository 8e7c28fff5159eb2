import { tracked } from '@bank/core/reactive/tracked';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { ConfirmationStep, DEFAULT_LIFE_TIME } from '../confirmation/confirmation-step';
import { Refinement } from '../confirmation/protocol';
import { isLogon, OtpConfirmationConfig } from './otp-confirmation-config';
import {
  OtpExpiredText,
  OtpTriesText,
  OtpWrongCodeText,
  phoneText,
} from './otp-confirmation-texts';

export enum OtpReplyType {
  OTP = 'OTP',
  OTPAddress = 'OTPAddress',
  CustomerConfirmationState = 'CustomerConfirmationState',
  ExternalOtp = 'ExternalOtp',
}

/** The form of the code dialog: one field for each digit, "OTP0" onwards. */
export class OtpConfirmationViewModel extends ConfirmationStep {
  type: OtpReplyType | undefined;
  autoConfirm = false;
  isLogon = false;
  otpPasswordLength = 4;
  phoneNo = '';
  isAllowSMSResend = false;
  @tracked accessor isMultipleTries = false;
  /** The fields of the code, in order; none when no code is asked for. */
  digits: TextControlModel[] = [];

  otpTimerText = 'Код активен еще ';
  otpTimerExpiredText: string = OtpExpiredText.notAllowedPasswordResend;
  invalidDynamicPasswordText: string = OtpWrongCodeText.notAllowedPasswordResend;
  noTriesLeftText: string = OtpTriesText.noTriesLeftText;
  remainingTriesLeftText: string = OtpTriesText.remainingTriesLeftText;

  /** The client has confirmed, and the code has not been called wrong. */
  @tracked accessor confirmClicked = false;
  /** The answer is being checked. `Loading` is the owner's own mark, which disables the buttons. */
  @tracked accessor loading = false;
  /** Why the new code that the client asked for has not gone out. */
  @tracked accessor notSentText = '';
  @tracked private accessor _isWrong = false;

  constructor(request: ConfirmationRequest, config: OtpConfirmationConfig = {}) {
    super(config.transferType ?? null, config.sourceAccount);
    this.fromConfirmData(request, config);
    this.timer.OnEnd.subscribe(() => {
      if (this._isWrong) return;
      if (this.isAllowSMSResend) this.setCode('');
      this.disableControls();
    });
  }

  get isDynamicPasswordFilled(): boolean {
    return this.digits.length > 0 && this.fields.every((field) => !!field.CurrentValue);
  }

  get isInvalidDynamicPassword(): boolean {
    return this._isWrong;
  }

  set isInvalidDynamicPassword(isWrong: boolean) {
    this._isWrong = isWrong;
    if (!isWrong) return;
    this.confirmClicked = false;
    if (this.isAllowSMSResend && this.triesLeft === 0) {
      this.triesOff = true;
      this.setCode('');
      this.disableControls();
    }
  }

  fromConfirmData(request: ConfirmationRequest, config: OtpConfirmationConfig): void {
    this.readRequest(request);
    this.autoConfirm = !!config.autoConfirm;
    this.isLogon = isLogon(config);
    this.otpPasswordLength = config.oneTimePasswordLength || 4;
    this.phoneNo = config.phoneNo ?? '';

    if (this.item('OTP')) {
      this.type = OtpReplyType.OTP;
      this.isAllowSMSResend = !!config.isAllowPasswordResend;
      this.isMultipleTries = true;
      this._askForCode(config);
      this.readCodeLimits();
      if (this.triesOff) this.disableControls();
    }
    if (this.item('OTPAddress')) {
      this.type = OtpReplyType.OTPAddress;
      this.readAddressChoice();
    }
    if (this.item('ExternalOtp')) {
      this.type = OtpReplyType.ExternalOtp;
      this._isWrong = !!this.item('IncorrectOtpValue');
      if (this._isWrong) this.otpPasswordLength = 6;
      this._askForCode(config);
      if (this._isWrong) this.disableControls();
      this.LifeTime = DEFAULT_LIFE_TIME;
      this.initializeTimer(this.LifeTime);
    } else {
      this.readSummaryOrFields();
    }
    this.initialize();
  }

  toDto(): Refinement {
    if (this.type === OtpReplyType.OTP) return { type: 'OTP', OTP: this.gatherOtp() };
    if (this.type === OtpReplyType.OTPAddress) {
      return { type: 'OTPAddress', address: this.getFormValue('OTPAddress') };
    }
    return this.otherAnswer(this.gatherOtp());
  }

  gatherOtp(): string {
    return this.digits.map((digit) => digit.CurrentValue ?? '').join('');
  }

  /** Writes all digits as one change, so that nobody sees a mixture of two codes. */
  setCode(code: string): void {
    this.digits.forEach((digit, index) => digit.setValue(code[index] ?? '', false, false));
    this.Form.updateValueAndValidity();
  }

  disableControls(): void {
    for (const field of this.fields) field.Readonly = true;
  }

  enableControls(): void {
    setTimeout(() => {
      for (const field of this.fields) field.Readonly = false;
      const [first] = this.fields;
      if (first instanceof TextControlModel) first.OnRequireChangeFocus.next(true);
    }, 200);
  }

  showInvalidDynamicPasswordText(): boolean {
    return this._isWrong && (!this.triesOff || !this.isMultipleTries);
  }

  showPasswordResend(): boolean {
    return (
      this.isAllowSMSResend &&
      !this.triesOff &&
      (this.showInvalidDynamicPasswordText() || !this.timer.IsLive)
    );
  }

  /** Wrong, expired or out of tries: the code can't be confirmed any more. */
  get isOver(): boolean {
    return (
      this.triesOff ||
      this.showInvalidDynamicPasswordText() ||
      (!this.timer.IsLive && !this.confirmClicked)
    );
  }

  allowConfirm(): boolean {
    return (
      this.isDynamicPasswordFilled &&
      !this.showInvalidDynamicPasswordText() &&
      !this.triesOff &&
      !this.Loading &&
      this.timer.IsLive
    );
  }

  /** Services write the count as a number or a text. */
  setTriesFromReq(count: number | string): void {
    this.triesLeft = Number(count);
  }

  /** Makes a wrong or expired code ready for a new one. */
  override reset(): void {
    this.setCode('');
    this._isWrong = false;
    this.enableControls();
    this.timer.reset();
    this.showTimer = true;
  }

  private _askForCode(config: OtpConfirmationConfig): void {
    const resend = config.isAllowPasswordResend
      ? 'allowedPasswordResend'
      : 'notAllowedPasswordResend';
    this.Text = phoneText(this.phoneNo, this.itemValue('Address'));
    this.otpTimerExpiredText = OtpExpiredText[resend];
    this.invalidDynamicPasswordText = OtpWrongCodeText[this.autoConfirm ? 'authorization' : resend];
    if (this.autoConfirm) this.noTriesLeftText = OtpTriesText.authorizationNoTriesLeftText;
    if (config.noTriesChangeTextError) this.noTriesLeftText = OtpTriesText.noTriesText;

    const others = this.fields.slice(this.digits.length);
    this.digits = Array.from(
      { length: this.otpPasswordLength },
      (_, index) => new TextControlModel(`OTP${index}`, '', { inputMode: 'numeric', maxLength: 1 }),
    );
    this.fields = [...this.digits, ...others];
  }
}
