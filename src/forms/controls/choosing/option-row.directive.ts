import { Directive, input } from '@angular/core';

/** A row of `option-list`. A disabled one still takes the focus and the tap: its list decides what follows. */
@Directive({
  selector: 'button[optionRow]',
  host: {
    class: 'option-row',
    type: 'button',
    role: 'option',
    '[class.is-disabled]': 'isDisabled()',
    '[class.is-last]': 'isLast()',
    '[attr.aria-selected]': 'isChosen()',
    '[attr.aria-disabled]': 'isDisabled() || null',
  },
})
export class OptionRow {
  readonly isChosen = input(false);
  readonly isDisabled = input<boolean>();
  readonly isLast = input(false);
}
