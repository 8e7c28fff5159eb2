import { rowsOf } from '@bank/core/requests/reply-rows';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { ReadingItem } from '../../engine/house.service';
import { MeterCounterInfo, SentReadingCard } from './meter-records';

/** Readings are no money: a meter counts thousandths. */
const FRACTION = 3;

/** The readings of some meters, and beside each what it has counted since the previous one. */
export class MeterReadingsFormModel extends FormModel {
  constructor(readonly counters: readonly MeterCounterInfo[]) {
    super();
    this.initialize();
    counters.forEach((_, index) => {
      this.reading(index).ValueChanges.subscribe(() => this._follow(index));
    });
  }

  /** Something has been entered, and the bank would take all of it. */
  get canBeSent(): boolean {
    return (
      this.counters.some((_, index) => !!this.reading(index).CurrentValue) &&
      this.counters.every((_, index) => !this.repeatNotice(index) && this._isFit(index))
    );
  }

  reading(index: number): AmountControlModel {
    return this.Controls[index] as AmountControlModel;
  }

  consumption(index: number): TextControlModel {
    return this.Controls[this.counters.length + index] as TextControlModel;
  }

  /** What is said of a reading that the bank has already. */
  repeatNotice(index: number): string | undefined {
    const { IsEmpty, CurrentValue } = this.reading(index);
    const rule = ruleOf(this.counters[index], 'repeat');
    if (IsEmpty || !rule?.Result || CurrentValue !== Number(rule.Result)) return undefined;
    return rule.Text || 'Это показание уже передано';
  }

  /** The meters that have a reading, with what the bank and the result are told of each. */
  sent(action?: string): { item: ReadingItem; card: SentReadingCard }[] {
    return this.counters.flatMap(({ Account: account, Widget: widget }, index) => {
      const val = this.reading(index).CurrentValue;
      if (!val) return [];
      const field = { title: 'Последнее показание', val };
      return { item: { account, id: widget?.id, val, action }, card: { widget, field } };
    });
  }

  protected override getControls(): ControlModel[] {
    const readings = this.counters.map((counter, index) => {
      const bounds = {
        minValue: boundOf(counter, 'min'),
        maxValue: boundOf(counter, 'max'),
        fractionSize: FRACTION,
        saveTrailingZeros: false,
      };
      return new AmountControlModel(`MeterReadings${index}`, null, {
        label: counter.InputFields?.FieldLeft?.Name,
        showFastButton: false,
        autoFractionZero: false,
        ...(rulesOf(counter).length && bounds),
      });
    });
    const consumptions = this.counters.map(
      ({ InputFields }, index) =>
        new TextControlModel(`Consumption${index}`, '', {
          label: InputFields?.FieldRight?.Name,
          readonly: true,
        }),
    );
    return [...readings, ...consumptions];
  }

  private _follow(index: number): void {
    const control = this.reading(index);
    const reading = control.CurrentValue;
    const previous = numberIn(this.counters[index].Field?.Text);
    const used = previous ? reading && Number((reading - previous).toFixed(FRACTION)) : reading;
    this.consumption(index).setValue(previous && !reading ? '' : String(used), true, false);
    // A typed zero stands for "none" and is never sent.
    const dontValidateMinValue = reading === 0 && !control.IsEmpty;
    if (dontValidateMinValue !== control.dontValidateMinValue) {
      control.replaceOptions({ dontValidateMinValue });
    }
  }

  private _isFit(index: number): boolean {
    const control = this.reading(index);
    return !control.errors || (control.CurrentValue === 0 && !control.IsEmpty);
  }
}

const rulesOf = ({ InputFields }: MeterCounterInfo) =>
  rowsOf(InputFields?.FieldLeft?.Validate).filter(({ Validate }) => Validate);

const ruleOf = (counter: MeterCounterInfo, name: string) =>
  rulesOf(counter).find(({ Name }) => Name === name);

function boundOf(counter: MeterCounterInfo, name: string): number | undefined {
  const bound = Number(ruleOf(counter, name)?.Result || NaN);
  return Number.isNaN(bound) ? undefined : bound;
}

/** Not a number where the text says something else. */
const numberIn = (text: string | null | undefined): number =>
  Number((text ?? '').replace(/\s/g, '').replace(',', '.'));
