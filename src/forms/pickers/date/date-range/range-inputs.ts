import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseTypedDate } from '@bank/core/dates/read-date';
import { TvMask } from '@bank/ui-kit/masks/tv-mask.directive';
import { DateRangeInputForm } from './date-range-input-form';

const fullDate = /^\d{1,2}\.\d{1,2}\.(\d{2}|\d{4})$/;

/** The first and the last day of a period, to be typed. */
@Component({
  selector: 'range-inputs',
  imports: [ReactiveFormsModule, TvMask],
  template: `
    @for (end of ends(); track end.control) {
      @if (!$first) {
        <span aria-hidden="true">–</span>
      }
      <input
        class="range-inputs__input"
        inputmode="decimal"
        autocomplete="off"
        maxlength="10"
        enterkeyhint="done"
        [type]="type()"
        [formControl]="end.control"
        [tvMask]="masked() ? dateRegExp : null"
        [placeholder]="placeholder()"
        [attr.aria-label]="end.label"
        (focus)="$first ? form().handleFocusFrom() : form().handleFocusTo()"
        (blur)="form().onBlur()"
        (keydown.enter)="$event.preventDefault(); form().onBlur()"
        (paste)="paste($event, end.control)"
      />
    }
    <p class="range-inputs__refusal" role="alert">{{ form().refusal }}</p>
  `,
  styleUrl: './range-inputs.scss',
  host: { class: 'range-inputs' },
  encapsulation: ViewEncapsulation.None,
})
export class RangeInputs {
  readonly form = input.required<DateRangeInputForm>();
  readonly type = input('text');
  /** The dots are put in while the digits are typed. */
  readonly masked = input(true);

  protected readonly ends = computed(() => {
    const { from, to } = this.form().Form.controls;
    return [
      { control: from, label: 'Начало периода' },
      { control: to, label: 'Конец периода' },
    ];
  });
  /** Whole years, too, where the period shows two digits of them: cut short, 2026 would become 2020. */
  protected readonly dateRegExp = { mask: '99.99.9999' };
  protected readonly placeholder = computed(() =>
    this.form().format.replace(/[DMY]/g, (letter) => 'дмг'['DMY'.indexOf(letter)]),
  );

  /** A whole date is taken by its meaning, also one without leading zeros. */
  protected paste(event: ClipboardEvent, control: FormControl<string>): void {
    const text = event.clipboardData?.getData('text').trim() ?? '';
    const date = fullDate.test(text) && parseTypedDate(text);
    if (!date) return;
    event.preventDefault();
    control.setValue(formatDate(date, this.form().format));
  }
}
