/*
 * Shows the alias control of a form model that the parent owns, with its label above and the
 * advice below. Nothing is checked or saved here: the parent reads the same model and decides what
 * Enter does.
 */
import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { ProductAliasFormModel } from '../../model/product-alias-form-model';

/** Where a client writes a product's new name, on the page of a card as in the modal. */
@Component({
  selector: 'product-name-field',
  imports: [TextControl],
  template: `
    @let name = form().getControl('Alias');
    <p class="product-name-field__label" aria-hidden="true">{{ name.Label }}</p>
    <text-control [model]="name" [form]="form().Form" (keydown.enter)="entered.emit()" />
    <p class="product-name-field__note">{{ note() }}<br />{{ form().advice }}</p>
  `,
  styles: `
    product-name-field {
      display: block;
      flex: 1 0 auto;
    }

    .product-name-field {
      &__label {
        margin-bottom: var(--gap-2);
        color: var(--title);
        font: var(--type-h3);
      }

      &__note {
        padding-bottom: var(--gap-4);
        color: var(--text-soft);
        font: var(--type-note);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ProductNameFieldComponent {
  readonly form = input.required<ProductAliasFormModel>();
  /**
   * Replaces only the first line of the note; the form's own advice still follows it.
   */
  readonly note = input('от 3 до 30 символов');
  /**
   * Fires on Enter even while the name is not valid, so the listener must check the form before it
   * saves.
   */
  readonly entered = output();
}
