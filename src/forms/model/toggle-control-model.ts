import { tracked } from '@bank/core/reactive/tracked';
import { newGuid } from '@bank/core/utils/values';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';

export enum ToggleType {
  Once = 1,
  Double = 2,
  Reverse = 3,
  TwoLine = 4,
}

export interface ToggleControlModelOptions extends ControlModelOptions {
  type?: ToggleType;
  additionalLabel?: string;
  labelNotClickable?: boolean;
}

/** A switch. It has no validators: either state is an answer. */
export class ToggleControlModel extends ControlModel<boolean | null> {
  declare ControlOptions: ToggleControlModelOptions;
  readonly id = newGuid();
  /** The name of the layout. */
  @tracked accessor ToggleTypeString: string | undefined;
  @tracked accessor AdditionalLabel: string | undefined;
  @tracked accessor LabelNotClickable: boolean | undefined;
  /** A page holds the switch still for a while, as long as it saves the last change. */
  @tracked accessor ActivateDisabledCss: boolean | undefined;
  /** The controls that depend on the switch: its screen draws them as `innerControls`. */
  InnerControlNames: string[] = [];

  constructor(name: string, value?: boolean | null, options?: ToggleControlModelOptions) {
    super(name, ControlType.Toggle, value, options);
    this.setOptions(options);
  }

  override setOptions(options?: ToggleControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    if (options?.type) this.ToggleTypeString = ToggleType[options.type];
    this.AdditionalLabel = options?.additionalLabel ?? this.AdditionalLabel;
    this.LabelNotClickable = options?.labelNotClickable ?? this.LabelNotClickable;
  }
}
