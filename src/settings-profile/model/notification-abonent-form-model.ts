import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { NotificationAbonentDto, NotificationAbonentModel } from './notification-models';
import { NotificationChannelType, NotificationProtocol } from './notification-protocol-table';

/** The address of one recipient. */
export class NotificationAbonentFormModel extends FormModel<NotificationAbonentDto> {
  @tracked accessor isEditing = false;
  @tracked accessor isDeleted = false;

  constructor(
    readonly TokenId: string | undefined,
    readonly dataModel: NotificationAbonentModel,
    readonly channelInfo: NotificationProtocol,
    /** The bank does not know the recipient yet. */
    readonly isNew = false,
  ) {
    super(() => new NotificationAbonentDto());
    this.initialize();
  }

  get isPhone(): boolean {
    return this.channelInfo.channelType === NotificationChannelType.Phone;
  }

  /** A form of the same recipient to edit: this one shows what the bank holds until that is saved. */
  draft(): NotificationAbonentFormModel {
    const draft = new NotificationAbonentFormModel(this.TokenId, this.dataModel, this.channelInfo);
    draft.enableEditMode();
    return draft;
  }

  enableEditMode(): void {
    this.isEditing = true;
    this.getControl('address')?.setReadonly(false);
  }

  disableEditMode(): void {
    this.isEditing = false;
    this.getControl('address')?.setReadonly(true);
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
      readonly: !this.isNew,
      tvMask: mask,
      customValidators: validators,
    };
    const { Address, BankAddress } = this.dataModel;
    return [
      this.isPhone
        ? new PhoneControlModel('address', Address, { ...options, showContactsIcon: true })
        : new TextControlModel('address', BankAddress, {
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
