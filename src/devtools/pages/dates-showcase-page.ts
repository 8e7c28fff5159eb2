import { Component, signal, ViewEncapsulation } from '@angular/core';
import { addDays, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { ControlModel } from '@bank/forms/model/control-model';
import { CalendarView } from '@bank/forms/model/control-type';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { DateRangePickerScroll } from '@bank/forms/pickers/date/date-range/date-range-picker-scroll';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { DateRangePresetName } from '@bank/forms/pickers/date/date-range-presets';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ModalLayerComponent } from '@bank/ui-kit/modals/modal-layer';
import { GuideGroupTitleComponent } from '../widgets/guide-group-title';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/** Periods and dates, each above the value that its form holds. */
@Component({
  imports: [
    DateRangePickerScroll,
    GenericControl,
    GuideGroupTitleComponent,
    ModalLayerComponent,
    ShowcasePageComponent,
    UiButtonComponent,
  ],
  template: `
    <showcase-page title="Даты и периоды">
      @for (group of groups; track group.title) {
        <tv-guide-group-title>{{ group.title }}</tv-guide-group-title>
        @for (model of group.models; track model) {
          <div>
            <p class="dates-showcase__value" [attr.data-value]="model.Name">{{ held(model) }}</p>
            <generic-control [model]="model" />
          </div>
        }
      }
      <tv-guide-group-title>В окне страницы</tv-guide-group-title>
      <tv-ui-button type="secondary" (onClick)="isOpen.set(true)">
        Кешбэк: {{ embedded.rangeName }}
      </tv-ui-button>
      <modal-layer
        [fullSize]="true"
        [disabledParts]="['Header', 'Footer']"
        [(visible)]="isOpen"
        (onClose)="picker.setDateRange(embedded.CurrentValue)"
      >
        <date-range-picker-scroll
          #picker
          modal-layer-body
          withoutModal
          [dateRange]="embedded.CurrentValue"
          [options]="embedded.Options"
          [showCalendar]="isOpen()"
          (dateRangeChange)="embedded.setValue($event)"
          (closeCalendar)="isOpen.set(false)"
          (reset)="
            embedded.resetToDefault(); picker.setDateRange(embedded.CurrentValue); isOpen.set(false)
          "
        />
      </modal-layer>
    </showcase-page>
  `,
  styles: `
    .dates-showcase__value {
      margin-bottom: var(--gap-1);
      color: var(--text-soft);
      font: var(--type-note);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DatesShowcasePage {
  private readonly _now = new Date();
  private readonly _statement = new DateRangeControlModel('Statement', DateRange.getLastWeek(), {
    label: 'Период выписки',
    maxDate: this._now,
  });

  protected readonly isOpen = signal(false);
  protected readonly embedded = new DateRangeControlModel('Cashback', DateRange.getLastWeek(), {
    format: 'DD.MM.YY',
    maxDate: this._now,
  });
  protected readonly groups: { title: string; models: ControlModel[] }[] = [
    {
      title: 'Период',
      models: [
        this._statement,
        new DateRangeControlModel('Income', null, {
          label: 'Доходы за год, без кнопок',
          format: 'DD.MM.YY',
          minDate: startOfDay(addDays(this._now, -366)),
          maxDate: this._now,
          autoApply: true,
          showRanges: false,
        }),
        new DateRangeControlModel('Closed', DateRange.getPrevMonth(), {
          label: 'Закрытый период',
          readonly: true,
        }),
      ],
    },
    {
      title: 'Дата',
      models: [
        new DateControlModel('Payment', null, {
          label: 'Дата платежа',
          required: true,
          minDate: addDays(this._now, 2),
          maxDate: addDays(this._now, 60),
          disableWeekends: true,
        }),
        new DateControlModel('Birthday', null, {
          label: 'Дата рождения',
          format: 'DD-MM-YYYY',
          maxDate: this._now,
          initialView: CalendarView.Years,
          additionalLabel: 'Как в паспорте',
        }),
        new DateControlModel('Receipt', this._now, { label: 'Дата чека', readonly: true }),
        new DateControlModel('Sale', addDays(this._now, 1), { maxDate: this._now }),
      ],
    },
    {
      title: 'На странице',
      models: [
        new DateRangeControlModel('Inline', DateRange.getLastWeek(), {
          alwaysShow: true,
          autoApply: true,
        }),
      ],
    },
  ];

  constructor() {
    const { week, month, quarter, year, last_month } = DateRangePresetName;
    this._statement.setRanges([week, month, quarter, year, last_month]);
    this.embedded.setRanges([week, month, year]);
  }

  protected held({ CurrentValue: value }: ControlModel<DateRange | Date | null>): string {
    if (!value) return 'Не выбрано';
    const dates = value instanceof DateRange ? [value.From, value.To] : [value];
    return dates.map((date) => formatDate(date, 'YYYY-MM-DD HH:mm:ss')).join(' … ');
  }
}
