import { computed, Directive, input } from '@angular/core';
import { termTextFromMonths } from '@bank/core/dates/terms';

/** Writes a number of months as a term: 30 is "2 года 6 мес". */
@Directive({
  selector: '[currentMonthValue]',
  host: { class: 'currency', '[textContent]': 'text()' },
})
export class CurrentMonthValue {
  readonly currentMonthValue = input<number | null>();
  protected readonly text = computed(() =>
    termTextFromMonths(this.currentMonthValue()).replace('мес.', 'мес'),
  );
}
