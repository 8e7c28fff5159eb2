/*
 * Shows the controls of a filter form handed over by the opener, and applies or resets that same
 * form. Nothing is drawn until initialize has stored the form. "Применить" applies it and then
 * reports through submit, while "Очистить" only resets it, so the list's owner and the modal work
 * on one object throughout.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { ProductCreateFilterFormCss } from '@bank/products/widgets/shared-css/product-create-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { CreditProgramFilterFormModel } from '../../model/credit-program-filter-form-model';

/** Narrows a list of loans. It works on the list's own filter, so that it opens again as it was left. */
@Component({
  selector: 'credit-create-filter-modal',
  imports: [AmountControl, ProductCreateFilterFormCss, SelectControl, UiButtonComponent],
  template: `
    @if (filter(); as form) {
      <div class="product-create-filter-form" product-create-filter-form-shared-css>
        <h1 class="product-create-filter-form__title">Фильтр</h1>
        <div class="product-create-filter-form__body">
          <select-control [model]="form.getControl('Direction')" [form]="form.Form" />
          <div class="product-create-filter-form__row">
            <amount-control
              class="product-create-filter-form__col product-create-filter-form__col_first"
              [model]="form.getControl('MinSum')"
              [form]="form.Form"
            />
            <amount-control
              class="product-create-filter-form__col product-create-filter-form__col_last"
              [model]="form.getControl('MaxSum')"
              [form]="form.Form"
            />
          </div>
          <div class="product-create-filter-form__row">
            <select-control
              class="product-create-filter-form__col product-create-filter-form__col_first"
              [model]="form.getControl('MinTerm')"
              [form]="form.Form"
            />
            <select-control
              class="product-create-filter-form__col product-create-filter-form__col_last"
              [model]="form.getControl('MaxTerm')"
              [form]="form.Form"
            />
          </div>
        </div>
        <div class="product-create-filter-form__footer">
          <tv-ui-button (onClick)="apply()">Применить</tv-ui-button>
          <tv-ui-button type="link" (onClick)="reset()">Очистить</tv-ui-button>
        </div>
      </div>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditCreateFilterModalComponent extends ModalComponentBase {
  /**
   * Holds a reference to the opener's form, not a copy: what is typed here is already in that form
   * before "Применить" is pressed. While it is null the template is empty and both buttons are
   * absent.
   */
  protected readonly filter = signal<CreditProgramFilterFormModel | null>(null);

  /**
   * Must run before the modal has anything to show; the argument is the filter that the opener
   * keeps.
   */
  override initialize(filter: CreditProgramFilterFormModel): void {
    // Done before the form reaches the template, so the control is first drawn with this label. A
    // form without this control is let through unchanged.
    filter.getControl('Direction')?.replaceOptions({ label: 'Тип кредита' });
    // Setting the signal is what makes the template appear.
    this.filter.set(filter);
  }

  /**
   * Applies first and reports second, so that a listener to submit finds the filter already
   * applied. No value is sent along, since the opener holds the same form.
   */
  apply(): void {
    this.filter()?.apply();
    this.submit.next(undefined);
  }

  /** The modal stays open. */
  reset(): void {
    // Emits neither submit nor cancel; the client can go on choosing with the form reset.
    this.filter()?.reset();
  }
}
