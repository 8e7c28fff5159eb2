import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ChoiceField } from '../../../controls/choosing/choice-field';
import { Balance, ProductFace, ProductOption } from '../product-facts';
import { ProductSelectBase } from '../product-select-base';
import { ProductLine } from './product-line';
import { SelectProductList } from './select-product-list';
import { SelectProductPic } from './select-product-pic';

/** Chooses one of the client's products or, with its search, a bank. The form gets the option itself. */
@Component({
  selector: 'tv-select-product',
  imports: [ChoiceField, ProductLine, SelectProductPic],
  template: `
    @let option = selected();
    <choice-field
      [class.is-selected]="option"
      [size]="size()"
      [locked]="!canEdit()"
      [expanded]="sheet.isOpen()"
      [placeholder]="placeholder()"
      [arrow]="canEdit() ? 'keyboard_arrow_down' : ''"
      (activate)="show()"
    >
      @if (hasPicture()) {
        <span
          m-select-product-pic-shared-css
          [option]="option"
          [muted]="!option || !canEdit()"
        ></span>
      }
      @if (option) {
        <product-line
          [name]="option.Title || option.ContractNo ? getTitle(option) : ''"
          [number]="option.Number && (option.FormattedNumber || option.Number)"
          [balance]="getBalance(option)"
          [currency]="option.Currency"
        />
      } @else {
        <span class="choice-field__placeholder">{{ placeholder() }}</span>
      }
    </choice-field>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectProduct, multi: true }],
  host: { '[class.select-product-control--search-mode]': 'searchMode()' },
})
export class SelectProduct extends ProductSelectBase implements ProductFace {
  readonly searchMode = input(false, { transform: booleanAttribute });
  /** The name of the form's control: "TgtProduct" is where the money goes. */
  readonly controlName = input('');

  protected readonly hasPicture = computed(() => {
    const option = this.selected();
    if (option) return ['credit', 'bank'].includes(option.GroupName ?? '');
    return !this.searchMode();
  });

  show(): void {
    this.openList(SelectProductList)?.initialize(
      this.getOptions(),
      this.selected(),
      this.searchMode(),
      this,
    );
  }

  getTitle(option: ProductOption): string {
    return this.facts.getTitle(option);
  }

  getBalance(option: ProductOption): Balance {
    return this.facts.getBalance(option, this.controlName() === 'TgtProduct');
  }
}
