import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';

/** All but the common options are read once, when the model is made. */
export interface CheckboxControlModelOptions extends ControlModelOptions {
  isCaptionLink?: boolean;
  captionLink?: string;
  captionLinkText?: string;
  additionalLabel?: string;
  resetFormGroup?: boolean;
  notChangeCheckedAfterClick?: boolean;
  /** The message under the box then names no field. */
  messageWithoutLabel?: boolean;
  personalDataLink?: string;
  notShowLabel?: boolean;
  description?: string;
  /** The box stands alone, without a text beside it. */
  hasNoContent?: boolean;
}

export class CheckboxControlModel extends ControlModel<boolean> {
  declare ControlOptions: CheckboxControlModelOptions;
  readonly IsCaptionLink: boolean;
  readonly CaptionLink: string | undefined;
  readonly CaptionLinkText: string | undefined;
  readonly PersonalDataLink: string | undefined;
  readonly ResetFormGroup: boolean;
  readonly NotChangeCheckedAfterClick: boolean;
  readonly NotShowLabel: boolean;
  @tracked accessor AdditionalLabel: string | undefined;
  @tracked accessor MessageWithoutLabel = false;
  @tracked accessor Description: string | undefined;
  /** Partly ticked: some of what the box stands for is. */
  @tracked accessor MiddleState: boolean | undefined;

  constructor(name: string, value?: boolean | null, options: CheckboxControlModelOptions = {}) {
    super(name, ControlType.Checkbox, value, options);
    this.IsCaptionLink = !!options.isCaptionLink;
    if (options.isCaptionLink) {
      this.CaptionLink = options.captionLink;
      this.CaptionLinkText = options.captionLinkText;
    }
    this.PersonalDataLink = options.personalDataLink;
    this.ResetFormGroup = !!options.resetFormGroup;
    this.NotChangeCheckedAfterClick = !!options.notChangeCheckedAfterClick;
    this.NotShowLabel = !!options.notShowLabel;
    this.AdditionalLabel = options.additionalLabel;
    this.MessageWithoutLabel = !!options.messageWithoutLabel;
    this.Description = options.description;
    this.start(value, options);
  }

  /** A read-only box is disabled, too: it can't be ticked. */
  override setReadonly(readonly: boolean, change?: ChangeOptions): void {
    super.setReadonly(readonly, change);
    this.setEnableState(!readonly, change);
  }

  protected override modelFormat(view: unknown): boolean {
    return (view as boolean | null | undefined) ?? false;
  }
}
