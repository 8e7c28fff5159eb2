import { tracked } from '@bank/core/reactive/tracked';

/** One option of a choice list. */
// A list may offer anything, from codes to whole products.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class SelectItemModel<Value = any> {
  @tracked accessor Visible: boolean | undefined = true;
  @tracked accessor Selected: boolean | undefined;
  @tracked accessor IsActive: boolean | undefined;
  @tracked accessor Count: number | undefined;
  CssClass?: string;

  constructor(
    public Value: Value,
    public Name: string,
    public Description?: string,
    public AdditionalDescription?: string,
    public GroupName?: string,
    public RelatedData?: unknown,
    public IsDisabled = false,
  ) {}

  /** Items from plain records. A record that doesn't say `Visible: true` is hidden. */
  static prepareData<Value>(records: readonly SelectItemRecord<Value>[]): SelectItemModel<Value>[] {
    return records.map((record) => {
      const item = new SelectItemModel(record.Value, record.Name);
      item.Selected = record.Selected;
      item.Description = record.Description;
      item.AdditionalDescription = record.AdditionalDescription;
      item.IsDisabled = !!record.IsDisabled;
      item.Visible = record.Visible;
      item.IsActive = record.IsActive;
      item.Count = record.Count;
      item.CssClass = record.CssClass;
      item.RelatedData = record.RelatedData;
      return item;
    });
  }
}

export type SelectItemRecord<Value> = Pick<SelectItemModel<Value>, 'Value' | 'Name'> &
  Partial<SelectItemModel<Value>>;
