/*
 * Finds, for the protocol name of a notification channel, what a form needs to ask for an address
 * on it: label, placeholder, mask and validators. The entries form one fixed list, searched by
 * exact match, and its first entry also serves protocols that the list lacks.
 */
import { ValidatorFn } from '@angular/forms';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';

export enum NotificationChannelType {
  Undefined = 0,
  Phone = 1,
  Email = 2,
}

export interface NotificationProtocol {
  channelType: NotificationChannelType;
  displayName: string;
  placeholder: string;
  protocol: string | null | undefined;
  mask: MaskOptions | null;
  validators: ValidatorFn[];
}

/** How the address of each channel is asked for and checked. */
export class NotificationProtocolTable {
  private static readonly _protocols: readonly NotificationProtocol[] = [
    {
      channelType: NotificationChannelType.Undefined,
      displayName: 'Адрес',
      placeholder: 'Введите адрес',
      protocol: 'undefined',
      mask: null,
      validators: [],
    },
    {
      channelType: NotificationChannelType.Phone,
      displayName: 'Номер телефона',
      placeholder: '+7 (___) ___-__-__',
      protocol: 'sms.smpp',
      mask: InputMaskOptions.PhoneMaskOptions,
      validators: [FormValidators.validatePhone(true, 7, '+7')],
    },
    {
      channelType: NotificationChannelType.Email,
      displayName: 'E-mail',
      placeholder: 'Введите E-mail',
      protocol: 'email',
      mask: null,
      validators: [FormValidators.emailValidator],
    },
  ];

  static getProtocol(protocol: string | null | undefined): NotificationProtocol {
    const known = this._protocols.find((entry) => entry.protocol === protocol);
    // For 'pager', null or undefined the search finds nothing, so the caller gets a copy of the
    // first entry with its own protocol written in: label 'Адрес', no mask, no validators. The
    // neutral entry has to stay first for this to hold.
    return known ?? { ...this._protocols[0], protocol };
  }
}
