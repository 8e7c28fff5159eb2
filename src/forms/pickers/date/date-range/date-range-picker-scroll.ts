import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  input,
  OnChanges,
  OnDestroy,
  signal,
  SimpleChanges,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { monthsBetween, startOfMonth } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ModalLayerComponent } from '@bank/ui-kit/modals/modal-layer';
import { ControlModel } from '../../../model/control-model';
import { ControlSize } from '../../../registry/control-component-base';
import { WeekdayTitles } from '../month-grid/month-weeks';
import { DateRangePickerBase } from './date-range-picker-base';
import { RangeInputs } from './range-inputs';
import { RangeMonthList } from './range-month-list';
import { RangeMonthModel } from './range-month-model';

const allMonths = 120;
const firstMonths = 24;

/**
 * The period picker over the last ten years: a field that opens a sheet, a calendar in the page
 * (`alwaysShow`), or the sheet's content alone for a host with a sheet of its own (`withoutModal`).
 */
@Component({
  selector: 'date-range-picker-scroll',
  imports: [
    ModalLayerComponent,
    NgTemplateOutlet,
    RangeInputs,
    RangeMonthList,
    SvgComponent,
    TabsComponent,
    UiButtonComponent,
  ],
  templateUrl: './date-range-picker-scroll.html',
  styleUrl: './date-range-picker-scroll.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DateRangePickerScroll extends DateRangePickerBase implements OnChanges, OnDestroy {
  readonly withoutModal = input(false, { transform: booleanAttribute });
  /** The host's sheet is open. */
  readonly showCalendar = input(false);
  /** The form's model whose label and message the field belongs to. */
  readonly field = input<ControlModel>();
  readonly size = input<ControlSize>('m');

  /** One tab a quick choice; a tab's action is its index as text. */
  @tracked accessor tabsModel: TabListModel | undefined;
  readonly dayTitles = WeekdayTitles;
  readonly monthId = 'monthId';

  /** From the opening until the sheet has faded out. */
  protected readonly isSheetDrawn = signal(false);

  private readonly _monthList = viewChild(RangeMonthList);
  private _olderMonths?: ReturnType<typeof setTimeout>;

  override ngOnChanges(changes: SimpleChanges): void {
    super.ngOnChanges(changes);
    if (this.showCalendar() && this.months.length) this._showToday();
  }

  ngOnDestroy(): void {
    clearTimeout(this._olderMonths);
  }

  initTabs(): void {
    const tabs = this.ranges.map(({ Title, Selected }, index) => ({
      action: `${index}`,
      title: Title,
      isActive: Selected,
    }));
    this.tabsModel = tabs.length ? new TabListModel(tabs) : undefined;
  }

  changeTab(action: unknown): void {
    const item = this.ranges[Number(action)];
    if (!item || this.readOnly()) return;
    this.tabsModel?.setActiveTab(action);
    this.selectRange(item);
  }

  resetToDefault(): void {
    this.reset.emit();
  }

  override toggleShowDatepicker(): void {
    super.toggleShowDatepicker();
    if (!this.showDatepicker) return;
    this.isSheetDrawn.set(true);
    this._showToday();
  }

  override setSelectedRanges(): void {
    super.setSelectedRanges();
    const selected = this.ranges.findIndex(({ Selected }) => Selected);
    if (selected >= 0) this.tabsModel?.changeTab(selected);
  }

  /** The list always ends with the current month. One that already does stays, and so does its scrolling. */
  monthInit(): void {
    const [last, today] = [this.months.at(-1), new Date()];
    if (last && monthsBetween(last.Month, today) === 0) return;
    this.months = this._monthsBefore(startOfMonth(today, 1), firstMonths);
    clearTimeout(this._olderMonths);
    this._olderMonths = setTimeout(() => this.addMonthsToPicker());
  }

  addMonthsToPicker(): void {
    const { months } = this;
    this.months = [...this._monthsBefore(months[0].Month, allMonths - months.length), ...months];
  }

  protected override initialize(): void {
    super.initialize();
    this.initTabs();
  }

  protected get canApply(): boolean {
    return !this.readOnly() && !!(this.dateRange.From || this.dateRange.To);
  }

  /** The press on "Выбрать" leaves a typed date in its input, for `applyTyped` to judge. */
  protected keepFocus(press: Event): void {
    if (this.canApply) press.preventDefault();
  }

  /** When the typed date is dropped, the sheet stays open to say why. */
  protected applyTyped(): void {
    const form = this.dateRangeForm;
    const { from, to } = form.Form.getRawValue();
    const { From, To } = this.dateRange;
    const differs = (text: string, end?: Date) => !!text && text !== formatDate(end, form.format);
    const isTyped = differs(from, From) || differs(to, To);
    if (isTyped) form.onBlur();
    if (!isTyped || !form.refusal) this.apply();
  }

  /** Midnight may have passed since the picker was last looked at. */
  private _showToday(): void {
    this.monthInit();
    this.setSelectedRanges();
    this._monthList()?.scrollToBottom();
  }

  private _monthsBefore(month: Date, count: number): RangeMonthModel[] {
    const options = this.getOptions();
    return Array.from(
      { length: count },
      (_, index) => new RangeMonthModel(startOfMonth(month, index - count), options),
    );
  }
}
