import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { OptionList } from '../../../controls/choosing/option-list';
import { SelectOption } from '../select-field';
import { CardAccount, isNewAccount } from './card-account';

@Component({
  selector: 'tv-select-card-create-list',
  imports: [CardAccount, OptionList],
  template: `
    <option-list aria-label="Счета">
      @for (option of options(); track option) {
        <button
          type="button"
          role="option"
          class="option-row"
          [class.is-selected]="option === selected()"
          [class.is-disabled]="option.IsDisabled"
          [class.with-desc]="option.Description"
          [class.is-last]="$last"
          [class.isNewAcc]="isNewAccount(option)"
          [attr.aria-selected]="option === selected()"
          [attr.aria-disabled]="option.IsDisabled || null"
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

  override initialize(options: readonly SelectOption[], selected: SelectOption | null): void {
    this.options.set(options);
    this.selected.set(selected);
  }
}
