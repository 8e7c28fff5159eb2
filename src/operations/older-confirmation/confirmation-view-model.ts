/*
 * Turns one confirmation request of the bank into a form, and the filled form back into the answer
 * to send. The constructor reads the request straight away: the items present in it decide which
 * fields are added and which text is shown, and `initialize` comes last, over the finished list of
 * fields. `toDto` then looks at the fields in a fixed order, so that one answer leaves even a form
 * with several of them.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { ConfirmationStep } from '../confirmation/confirmation-step';
import { Refinement } from '../confirmation/protocol';

/** The bank's own codes have four digits in this flow. */
export const CODE_LENGTH = 4;

export interface ConfirmationState {
  DisplayedFields: Record<string, unknown>;
  SecurityModel: { Success?: boolean; Message?: string };
}

/** The form of the older confirmation dialog: a code is one field, "OTP". */
export class ConfirmationViewModel extends ConfirmationStep {
  /** Where the code went, or the alias that an outside code belongs to. */
  Address: string | undefined;
  PasswordCount: number | undefined;
  /** The bank asks again, since the last code was wrong. */
  @tracked accessor isInvalidDynamicPassword = false;
  DisplayedFields: Record<string, unknown> = {};
  /** Whatever the caller wants back with the result. */
  RequisitesResult: unknown;

  constructor(request: ConfirmationRequest, transferType?: string | null) {
    super(transferType);
    this.fromConfirmData(request);
    // The control is looked up when the timer ends, not now, and a form without a code field is
    // simply passed over.
    this.timer.OnEnd.subscribe(() => this.getControl('OTP')?.setReadonly(true));
  }

  fromConfirmData(request: ConfirmationRequest): void {
    this.readRequest(request);
    if (this.item('OTP')) {
      this.Address = this.itemValue('Address');
      this.PasswordCount = this.itemNumber('PasswordCount');
      this.Text = `Динамический код отправлен на ${this.Address ?? 'мобильный телефон'} или в push-уведомлении, введите его ниже и нажмите «Подтвердить»`;
      this.fields.push(
        codeField('OTP', {
          id: 'single-factor-code-text-field',
          autofocus: true,
          maxLength: CODE_LENGTH,
          minLength: CODE_LENGTH,
        }),
      );
      this.readCodeLimits();
    }
    if (this.item('OTPAddress')) this.readAddressChoice();
    if (this.item('ExternalOtp')) {
      this.Address = this.itemValue('Alias');
      this.fields.push(codeField('Alias', { maxLength: 6 }));
      // The message about a wrong code goes into the warning and leaves `Text` as it was; the
      // description is for a request without that message.
      if (this.item('IncorrectOtpValue')) this.Warning = this.itemValue('IncorrectOtpValue');
      else this.Text = this.itemValue('ExternalOtpDescription');
    } else {
      this.readSummaryOrFields();
    }
    this.initialize();
  }

  /**
   * An empty value counts as no answer and falls through. A form whose one field is `Alias` passes
   * both checks and is answered by its first field.
   */
  toDto(): Refinement {
    const OTP = this.getFormValue<string>('OTP');
    if (OTP) return { type: 'OTP', OTP };
    const address = this.getFormValue<string>('OTPAddress');
    if (address) return { type: 'OTPAddress', address };
    return this.otherAnswer(this.fields.at(0)?.CurrentValue);
  }

  override fromModel({ DisplayedFields, SecurityModel }: ConfirmationState): void {
    this.DisplayedFields = DisplayedFields;
    this.Success = SecurityModel.Success;
    this.Text = SecurityModel.Message;
  }
}

/**
 * The options are spread last, so a caller can override each default.
 */
function codeField(name: string, options: TextControlModelOptions): TextControlModel {
  return new TextControlModel(name, '', {
    required: true,
    label: 'Код',
    inputMode: 'numeric',
    autocomplete: 'one-time-code',
    ...options,
  });
}
