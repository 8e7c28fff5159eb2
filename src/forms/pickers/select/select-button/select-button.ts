import { Component, input, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SelectBase } from '../select-base';

/**
 * A handful of options as a row of adjoining buttons. Outside a form it takes `selectedValue` and
 * tells `selectedValueChanged`. The class `select-button_soft` makes it a switch on a grey track,
 * its active button white: for a screen whose one filled button is another.
 */
@Component({
  selector: 'select-button',
  template: `
    @for (option of getOptions(); track option) {
      <button
        type="button"
        class="select-button__item"
        [class.is-first]="$first"
        [class.is-last]="$last"
        [class.is-active]="option === selected()"
        [attr.aria-pressed]="option === selected()"
        [disabled]="option.IsDisabled || !canEdit()"
        (click)="selectValue(option)"
      >
        {{ option.Name }}
      </button>
    }
  `,
  styleUrl: './select-button.scss',
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectButton, multi: true }],
  host: { class: 'select-button', role: 'group', '[attr.aria-label]': 'label() || null' },
})
export class SelectButton extends SelectBase {
  /** The row's name for a screen reader. */
  readonly label = input('');
}
