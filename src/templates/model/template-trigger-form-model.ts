import { addDays, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { compareAmounts, parseAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { NumberControlModel } from '@bank/forms/model/number-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { RefinedAmountFormModel } from './refined-amount-form-model';
import {
  EXECUTION_TRIES,
  PlanPriority,
  TemplatePlanModel,
  TriggerPeriod,
} from './template-plan-model';

/** The bank's own spelling: the names that are not offered begin with a Latin letter, but for "Ежедневно". */
const periodNames: Record<TriggerPeriod, string> = {
  year: 'Раз в год',
  quarter: 'Eжеквартально',
  month: 'Раз в месяц',
  week: 'Раз в неделю',
  day: 'Ежедневно',
  half_quarter: 'Kаждые два месяца',
  single_operation: 'Oдна операция',
  half_month: 'Kаждые две недели',
};

const priorityNames: Record<PlanPriority, string> = {
  low: 'Низкий',
  middle: 'Средний',
  high: 'Высокий',
};

const CORRECTIONS = 'TriggerRefinedAmounts';
const COUNT = 'LeftToExecuteCount';
const STOPPED = 'ExecutionTriesCountLimitReached';

/** The schedule of a transfer or a payment order. Controls come and go: a screen finds them in `ControlsMap`. */
export class TemplateTriggerFormModel extends FormModel<TemplatePlanModel> {
  @tracked accessor TriggerTypeSelect = TriggerPeriod.month;
  /** The corrections. */
  @tracked accessor TriggerValues: RefinedAmountFormModel[] = [];
  @tracked accessor ExecutedCount = 0;
  @tracked accessor Warnings: string[] = [];
  /** What the count starts with when the schedule is given an end. */
  private _keptCount = 1;

  constructor() {
    super(() => new TemplatePlanModel());
    this.initialize();
    this.valueChanges<TriggerPeriod>('TriggerType').subscribe((period) => this._follow(period));
    this.valueChanges<boolean>('Postpone').subscribe((isRepeated) => {
      for (const control of triesControls()) {
        if (isRepeated) this.AddControl(control);
        else this.RemoveControls([control.Name]);
      }
    });
    this.valueChanges<boolean>('IsInfinitely').subscribe((isEndless) => {
      if (!isEndless) return this.AddControl(countControl(this._keptCount));
      this.RemoveControls([COUNT]);
      this._keptCount = 1;
    });
  }

  /** The bank has given up, and goes on once the template is saved again. */
  get isStopped(): boolean {
    return this.Warnings.includes(STOPPED);
  }

  /** The template has been saved again. */
  resume(): void {
    this.Warnings = this.Warnings.filter((warning) => warning !== STOPPED);
  }

  /** Priority, partial execution and retries start from their defaults, whatever the plan says. */
  override fromModel(plan: TemplatePlanModel): void {
    this.Warnings = plan.Warnings;
    this.ExecutedCount = plan.ExecutedCount ?? 0;
    this.setFormValue('TriggerType', plan.Period);
    this.setFormValue('TriggerPriority', PlanPriority.middle);
    this.setFormValue('PartialExecution', false);
    this.setFormValue('NeedNotify', plan.NeedNotify);
    this.setFormValue('Postpone', true);
    this.setFormValue('NextExecutionDate', plan.NextExecutionDate);
    this._keptCount = plan.LeftToExecuteCount || 1;
    this.setFormValue('IsInfinitely', !plan.LeftToExecuteCount);
    this._removeCorrections();
    for (const [number, amount] of Object.entries(plan.RefinedAmounts ?? {})) {
      this.addRefinedAmounts(parseInt(number, 10), amount);
    }
    // What the period allows holds over what the plan says.
    this._follow(this.TriggerTypeSelect);
  }

  /** A loaded plan as the form reads it: what it does not show is no change of the client's. */
  toShownPlan(): TemplatePlanModel {
    const { Warnings, ExecutedCount } = this;
    return Object.assign(this.toModel(), { Warnings, ExecutedCount });
  }

  override updateModel(plan: TemplatePlanModel): void {
    const whole = (name: string): number => parseInt(String(this.getFormValue(name)), 10);
    plan.Period = this.TriggerTypeSelect;
    plan.Priority = this.getFormValue('TriggerPriority');
    plan.PartialExecution = false;
    plan.NeedNotify = this.getFormValue('NeedNotify');
    plan.Postpone = this.getFormValue('Postpone');
    plan.NextExecutionDate = this.getFormValue('NextExecutionDate');
    if (plan.Postpone && !this.getFormValue('IsExecutionTries')) {
      plan.ExecutionTriesCount = whole('ExecutionTriesCount');
    }
    if (!this.getFormValue('IsInfinitely')) plan.LeftToExecuteCount = whole(COUNT);
    plan.RefinedAmounts = {};
    for (const { Key, Amount } of this.TriggerValues.map((row) => row.toModel())) {
      if (Key && Amount) plan.RefinedAmounts[Key] = Amount;
    }
  }

  /** The rows of the confirmation; a schedule without an end has no count. */
  toCheckModel(): { Name: string; Value: string }[] {
    const row = (name: string, value: unknown) => ({
      Name: this.ControlsMap.get(name)?.Label ?? '',
      Value: String(value ?? ''),
    });
    return [
      row('TriggerType', periodNames[this.TriggerTypeSelect]),
      row('NextExecutionDate', formatDate(this.getFormValue('NextExecutionDate'))),
      row(COUNT, this.getFormValue(COUNT)),
    ];
  }

  /** Whether a save would send another schedule than this one. */
  differsFrom(saved: TemplatePlanModel): boolean {
    const { RefinedAmounts: former, ...before } = saved.toDto();
    const { RefinedAmounts: present, ...now } = this.toModel().toDto();
    const names = Object.keys(before) as (keyof typeof before)[];
    return (
      names.some((name) => String(before[name] || '') !== String(now[name] || '')) ||
      Object.keys({ ...former, ...present }).some((number) =>
        compareAmounts(parseAmount(former?.[number]), parseAmount(present?.[number])),
      )
    );
  }

  addRefinedAmounts(number?: number, amount?: number): void {
    const row = new RefinedAmountFormModel(number, amount);
    // Before the group tells of the change: its listeners read the rows.
    this.TriggerValues = [...this.TriggerValues, row];
    this.AddArrayForm(CORRECTIONS, row);
  }

  rmRefinedAmounts(index: number): void {
    this.TriggerValues = this.TriggerValues.filter((_, place) => place !== index);
    this.RemoveArrayForm(CORRECTIONS, index);
  }

  protected override getControls(): ControlModel[] {
    const tomorrow = startOfDay(addDays(new Date(), 1));
    const period = new SelectControlModel(
      'TriggerType',
      this.TriggerTypeSelect,
      items(periodNames),
      {
        label: 'Период',
        hint: 'Это поле показывает, как часто будет совершаться операция по шаблону.',
        placeholder: 'Выберите период',
        required: true,
      },
    );
    period.ItemNamesForShow = [periodNames.year, periodNames.month, periodNames.week];
    return [
      period,
      new DateControlModel('NextExecutionDate', tomorrow, {
        label: 'Следующая дата выполнения',
        required: true,
        minDate: tomorrow,
        maxDate: new Date(2050, 0, 1),
      }),
      new SelectControlModel('TriggerPriority', PlanPriority.middle, items(priorityNames), {
        label: 'Приоритет выполнения',
        hint: 'В первую очередь выполняются операции с более высоким приоритетом',
      }),
      new ToggleControlModel('NeedNotify', false, { label: 'Оповещение о выполнении операции' }),
      new CheckboxControlModel('PartialExecution', false, {
        label: 'Возможность частичного выполнения',
        hint: 'Операция может быть выполнена частично (не на всю сумму)',
      }),
      new CheckboxControlModel('Postpone', true, {
        label: 'Повтор неуспешной операции',
        hint: 'Операция может быть перенесена на следующий день в случае неудачной попытки выполнения',
      }),
      new ToggleControlModel('IsInfinitely', true, { label: 'Бессрочно' }),
      ...triesControls(),
    ];
  }

  /** A single execution has neither a count nor corrections. */
  private _follow(period: TriggerPeriod): void {
    const isSingle = period === TriggerPeriod.single_operation;
    this.TriggerTypeSelect = period;
    if (isSingle) {
      this.setFormValue('IsInfinitely', true);
      this._removeCorrections();
    }
    this.getControl<ControlModel>('IsInfinitely')?.setEnableState(!isSingle, { emitEvent: false });
  }

  private _removeCorrections(): void {
    this.TriggerValues = [];
    this.RemoveArrayForm(CORRECTIONS);
  }
}

function items(names: Record<string, string>): SelectItemModel[] {
  return Object.entries(names).map(([value, name]) => new SelectItemModel(value, name));
}

function triesControls(): ControlModel[] {
  return [
    new CheckboxControlModel('IsExecutionTries', true, {
      label: 'Неограниченный повтор',
      hint: 'Бесконечно выполнять перенесенную (невыполненную) операцию',
    }),
    new NumberControlModel('ExecutionTriesCount', EXECUTION_TRIES, {
      label: 'Количество попыток',
      hint: 'Количество попыток выполнения перенесенной (невыполненной) операции',
      required: true,
      minValue: 1,
      maxValue: 100,
    }),
  ];
}

function countControl(count: number): ControlModel {
  return new NumberControlModel(COUNT, count, {
    label: 'Количество повторов операций',
    hint: 'Это поле показывает, сколько раз будет совершена операция до прекращения работы шаблона.',
    required: true,
    minValue: 1,
    regexpReplaceMask: /\D/,
    forceRegexpReplaceMask: true,
    inputType: 'tel',
  });
}
