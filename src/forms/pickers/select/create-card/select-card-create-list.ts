/*
 * Lists the accounts that a new card can be linked to and hands the tapped one back through
 * `submit`. Its opener has to call `initialize`, and the list has no rows until then. A disabled
 * option keeps its row, but the click handler stops short of `submit` for it.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { OptionList } from '../../../controls/choosing/option-list';
import { OptionRow } from '../../../controls/choosing/option-row.directive';
import { SelectOption } from '../select-field';
import { CardAccount, isNewAccount } from './card-account';

@Component({
  selector: 'tv-select-card-create-list',
  imports: [CardAccount, OptionList, OptionRow],
  template: `
    <option-list aria-label="Счета">
      @for (option of options(); track option) {
        <button
          optionRow
          [class.is-selected]="option === selected()"
          [isDisabled]="option.IsDisabled"
          [class.with-desc]="option.Description"
          [isLast]="$last"
          [class.isNewAcc]="isNewAccount(option)"
          [isChosen]="option === selected()"
          (click)="option.IsDisabled || submit.next(option)"
        >
          <card-account [option]="option" />
        </button>
      }
    </option-list>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectCardCreateList extends ModalComponentBase<SelectOption> {
  protected readonly options = signal<readonly SelectOption[]>([]);
  protected readonly selected = signal<SelectOption | null>(null);
  protected readonly isNewAccount = isNewAccount;

  /**
   * The template finds the selected row by identity, so `selected` marks a row only if it is the
   * very object in `options`; null or an equal copy marks none.
   */
  override initialize(options: readonly SelectOption[], selected: SelectOption | null): void {
    this.options.set(options);
    this.selected.set(selected);
  }
}
