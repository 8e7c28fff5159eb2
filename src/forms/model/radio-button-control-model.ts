/*
 * Holds a choice between labelled values, together with the items to offer and the name of their
 * layout. Items come ready-made through the constructor or `setItems`, or are built from plain
 * records by `initItems`. Replacing the list leaves the chosen value alone, even if no new item
 * stands for it.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { newGuid } from '@bank/core/utils/values';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';

/** How the items are laid out. */
export enum RadioButtonType {
  Row = 1,
  Column = 2,
  ColumnNew = 3,
  RowNew = 4,
  Rectangle = 5,
}

export interface RadioButtonControlModelOptions extends ControlModelOptions {
  type?: RadioButtonType;
  additionalCss?: boolean;
}

export class RadioButtonItemModel<Model = unknown> {
  readonly Guid = newGuid();
  @tracked accessor Disabled: boolean | undefined;

  constructor(
    public Label: string,
    /** The value that the item stands for. */
    public Model: Model,
    public Description = '',
    public IconName?: string,
    public IconSvg?: string,
  ) {}

  static initWithTypedObject<Model>(record: {
    label: string;
    model: Model;
  }): RadioButtonItemModel<Model> {
    return new RadioButtonItemModel(record.label, record.model);
  }
}

// Each form chooses between values of its own.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class RadioButtonControlModel<Value = any> extends ControlModel<Value | null> {
  declare ControlOptions: RadioButtonControlModelOptions;
  @tracked accessor Items: RadioButtonItemModel<Value>[] = [];
  @tracked accessor additionalCss = false;
  /** The name of the layout. */
  @tracked accessor ToggleTypeString: string | undefined;

  constructor(
    name: string,
    value?: Value | null,
    items?: RadioButtonItemModel<Value>[] | null,
    options?: RadioButtonControlModelOptions,
  ) {
    super(name, ControlType.RadioButton, value, options);
    // Has to follow `super()`: the field initializers run when it returns and would reset a list
    // set earlier to an empty one.
    this.Items = items ?? [];
    this.start(value, options);
  }

  override setOptions(options?: RadioButtonControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    // Once on, it stays on: later options with false or without the flag don't clear it.
    this.additionalCss ||= !!options?.additionalCss;
    // A numeric enum also maps numbers back to names, so 3 gives "ColumnNew". Members start at 1,
    // so the truthiness check drops none of them, and options without a type keep the current
    // layout.
    if (options?.type) this.ToggleTypeString = RadioButtonType[options.type];
  }

  initItems(records: readonly { label: string; model: Value }[]): void {
    // Each call makes new items with new `Guid` values, so a `Disabled` mark set on the earlier
    // ones is not carried over.
    this.Items = records.map((record) => RadioButtonItemModel.initWithTypedObject(record));
  }

  setItems(items: RadioButtonItemModel<Value>[]): void {
    this.Items = items;
  }
}
