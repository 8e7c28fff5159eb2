import { Observable, Subject } from 'rxjs';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';

/** A bound that the client has left empty bounds nothing. */
export interface CreditProgramFilter {
  direction?: string;
  minSum?: number;
  maxSum?: number;
  minTerm?: number;
  maxTerm?: number;
}

export interface ProgramFilterItems {
  directions: SelectItemModel<string>[];
  /** In months, the shortest first. */
  minTerms: SelectItemModel<number>[];
  maxTerms: SelectItemModel<number>[];
}

export type RangeField = 'MinSum' | 'MaxSum' | 'MinTerm' | 'MaxTerm';
export type ProgramBounds = Record<RangeField, number>;

/** In the order in which changes are applied. */
const fields = ['Direction', 'MaxSum', 'MinSum', 'MaxTerm', 'MinTerm'] as const;

const amount = {
  minValue: 0,
  placeholder: 'Введите сумму',
  showFastButton: false,
  decimalSeparator: '.',
  autoFractionZero: false,
};

/** What the client wants of a loan. A range counts once it is applied, a direction at once. */
export class CreditProgramFilterFormModel extends FormModel<CreditProgramFilter> {
  readonly resetFilter = new Subject<void>();
  /** Names a range that has been applied. */
  readonly Changed = new Subject<RangeField>();
  readonly ChangedDirection: Observable<string | null>;
  private readonly _initialDirection: string | undefined;
  private _last: Partial<Record<string, unknown>> = {};

  constructor(
    private readonly _items: ProgramFilterItems,
    defaultTitle = 'Потребительские кредиты',
  ) {
    super(() => ({}));
    const title = defaultTitle === 'Автокредиты' ? 'Деньги на авто' : defaultTitle;
    const initial = _items.directions.find(({ Name }) => [title, defaultTitle].includes(Name));
    this._initialDirection = initial?.Value;
    this.initialize();
    this.ChangedDirection = this.valueChanges('Direction');
  }

  override updateModel(filter: CreditProgramFilter): void {
    filter.direction = this.getFormValue<string | null>('Direction') ?? undefined;
    filter.minSum = this._sum('MinSum');
    filter.maxSum = this._sum('MaxSum');
    filter.minTerm = this.getFormValue<number | null>('MinTerm') ?? undefined;
    filter.maxTerm = this.getFormValue<number | null>('MaxTerm') ?? undefined;
  }

  /** Writes the bounds of a direction, which apply already. */
  updateFilter(bounds: ProgramBounds): void {
    for (const [name, bound] of Object.entries(bounds)) this.setFormValue(name, bound, false);
  }

  initLastValues(): void {
    this._last = Object.fromEntries(fields.map((name) => [name, this.getFormValue(name)]));
  }

  applyFilter(field: RangeField): void {
    this.Changed.next(field);
  }

  /** Applies each range that differs from what was applied last. */
  apply(): void {
    for (const name of fields) {
      const value: unknown = this.getFormValue(name);
      if (value === this._last[name]) continue;
      this._last[name] = value;
      if (name !== 'Direction') this.applyFilter(name);
    }
  }

  /** Back to the first direction and its bounds, as if nothing had ever been applied. */
  override reset(): void {
    this.setFormValue('Direction', this._initialDirection, false);
    this.resetFilter.next();
    this.initLastValues();
  }

  protected override getControls(): ControlModel[] {
    const { directions, minTerms, maxTerms } = this._items;
    return [
      new SelectControlModel('Direction', this._initialDirection, directions, {
        label: 'Тип предложения',
      }),
      new AmountControlModel('MinSum', null, { ...amount, label: 'Сумма, ₽', valuePrefix: 'От' }),
      new AmountControlModel('MaxSum', null, { ...amount, valuePrefix: 'До' }),
      new SelectControlModel('MinTerm', minTerms.at(0)?.Value, minTerms, {
        label: 'Срок',
        valuePrefix: 'От',
      }),
      new SelectControlModel('MaxTerm', maxTerms.at(0)?.Value, maxTerms, { valuePrefix: 'До' }),
    ];
  }

  private _sum(name: RangeField): number | undefined {
    const control = this.getControl<AmountControlModel>(name);
    return control && !control.IsEmpty ? control.CurrentValue : undefined;
  }
}
