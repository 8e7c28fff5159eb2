import { ClientReclameInfoReply } from '@bank/auth/model/client-replies';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';

/** Wider than the check of other forms: letters of any alphabet count. */
const plain = '[^<>()[\\].,;:\\s@"]';
const EMAIL = new RegExp(`^(${plain}+(\\.${plain}+)*|".+")@(${plain}+\\.)+${plain}{2,}$`, 'u');

export const ADVERT_CONSENT = 'Я даю согласие на предоставление мне рекламной информации';
export const ADVERT_CHANNELS = [
  'телефонный звонок',
  'СМС-информирование',
  'сообщение на электронную почту',
];

/** The client's e-mail address and consent to advertising; its own fields tell what the bank holds. */
export class ClientReclameInfoFormModel extends FormModel {
  readonly email: string;
  /** The address is confirmed. */
  readonly emailStatus: boolean;
  readonly advertAgree: boolean;
  readonly opdAgree: boolean;

  constructor(record: ClientReclameInfoReply) {
    super();
    this.email = record.email ?? '';
    this.emailStatus = !!record.emailStatus;
    this.advertAgree = !!record.advertAgree;
    this.opdAgree = !!record.opdAgree;
    this.initialize();
  }

  get typedEmail(): string {
    return this.getFormValue<string>('email') ?? '';
  }

  /** Nothing is left to confirm or to agree to: only another address can be sent. */
  get isSettled(): boolean {
    return this.advertAgree && this.emailStatus;
  }

  get canBeSent(): boolean {
    return this.Valid && !(this.isSettled && this.typedEmail === this.email);
  }

  protected override getControls(): ControlModel[] {
    return [
      new TextControlModel('email', this.email, {
        label: 'E-mail',
        placeholder: 'Введите e-mail',
        maxLength: 50,
        required: !this.email,
        hideRequiredStar: true,
        regexp: EMAIL,
        regexpReplaceMask: /^\s+|\s+$/,
        inputMode: 'email',
        autocomplete: 'email',
        autocapitalize: 'off',
      }),
      new CheckboxControlModel('advertAgree', this.advertAgree),
      new CheckboxControlModel('advertAgreeWeb', this.advertAgree, {
        label: ADVERT_CONSENT,
        notShowLabel: true,
        detail: `Каналы предоставления информации: ${ADVERT_CHANNELS.join(', ')}`,
      }),
    ];
  }
}
