import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { NotificationAbonentDto, NotificationAbonentModel } from './notification-models';
import { NotificationChannelType, NotificationProtocol } from './notification-protocol-table';

/** The address of one recipient. */
export class NotificationAbonentFormModel extends FormModel<NotificationAbonentDto> {
  @tracked accessor isDeleted = false;

  constructor(
    readonly TokenId: string | undefined,
    readonly dataModel: NotificationAbonentModel,
    readonly channelInfo: NotificationProtocol,
    /** The bank does not know the recipient yet. */
    readonly isNew = false,
    /** It is there to be filled in, not to show what the bank holds. */
    private readonly _isDraft = isNew,
  ) {
    super(() => new NotificationAbonentDto());
    this.initialize();
  }

  get isPhone(): boolean {
    return this.channelInfo.channelType === NotificationChannelType.Phone;
  }

  /** A form of the same recipient to edit: this one shows what the bank holds until that is saved. */
  draft(): NotificationAbonentFormModel {
    const { TokenId, dataModel, channelInfo } = this;
    return new NotificationAbonentFormModel(TokenId, dataModel, channelInfo, false, true);
  }

  override updateModel(dto: NotificationAbonentDto): void {
    const typed = this.getFormValue<string>('address') ?? '';
    dto.Id = this.dataModel.Id;
    dto.Address = this.isPhone ? `7${typed}` : typed;
    dto.ChannelId = this.dataModel.ChannelId;
    dto.SchemeId = this.dataModel.SchemeId;
    dto.TokenId = this.TokenId;
  }

  protected override getControls(): ControlModel[] {
    const { channelType, displayName, placeholder, mask, validators } = this.channelInfo;
    const options = {
      label: displayName,
      required: true,
      readonly: !this._isDraft,
      tvMask: mask,
      customValidators: validators,
    };
    const { Address } = this.dataModel;
    const phone = readPhone(Address);
    // The phone's field has no place for a number of another country.
    if (this.isPhone && !phone && !this._isDraft) {
      const shown = { label: displayName, required: true, readonly: true };
      return [new TextControlModel('address', `+${Address}`, shown)];
    }
    return [
      this.isPhone
        ? new PhoneControlModel('address', phone, { ...options, showContactsIcon: true })
        : new TextControlModel('address', Address, {
            ...options,
            placeholder,
            autocapitalize: 'off',
            ...(channelType === NotificationChannelType.Email && {
              inputMode: 'email',
              regexpReplaceMask: /^\s+|\s+$/,
            }),
          }),
    ];
  }
}
