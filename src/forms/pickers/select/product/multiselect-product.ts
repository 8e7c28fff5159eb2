import { Component, computed, effect, input, untracked, ViewEncapsulation } from '@angular/core';
import { countText } from '@bank/core/dates/plural-form';
import { ChoiceField } from '../../../controls/choosing/choice-field';
import { ControlSheet } from '../../../controls/choosing/control-sheet';
import { ControlModel } from '../../../model/control-model';
import { ControlSize } from '../../../registry/control-component-base';
import { Balance, ProductFace, ProductFacts, ProductOption } from '../product-facts';
import { ProductLine } from './product-line';
import { ProductMultiselectModalComponent } from './product-multiselect-modal';
import { SelectProductPic } from './select-product-pic';

/** Chooses several accounts and deposits; it reads and writes the model's value. */
@Component({
  selector: 'tv-multiselect-product',
  imports: [ChoiceField, ProductLine, SelectProductPic],
  template: `
    @let chosen = selectedValue();
    <choice-field
      arrow="keyboard_arrow_down"
      [size]="size()"
      [locked]="model().isLocked"
      [expanded]="sheet.isOpen()"
      [placeholder]="placeholder()"
      (activate)="show()"
    >
      @if (chosen.length === 1) {
        <product-line
          [name]="getTitle(chosen[0])"
          [balance]="getBalance(chosen[0])"
          [currency]="chosen[0].Currency"
        />
      } @else if (chosen.length) {
        <span class="choice-field__text">{{ getProductsTitle(chosen) }}</span>
      } @else {
        <span m-select-product-pic-shared-css [muted]="true"></span>
        <span class="choice-field__placeholder">{{ placeholder() }}</span>
      }
    </choice-field>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MultiselectProduct implements ProductFace {
  readonly model = input.required<ControlModel<ProductOption[] | null>>();
  readonly products = input<readonly ProductOption[]>([]);
  readonly placeholder = input('');
  readonly size = input<ControlSize>('m');

  protected readonly selectedValue = computed(() => this.model().getValue() ?? []);
  protected readonly sheet = new ControlSheet();
  private readonly _facts = new ProductFacts();

  constructor() {
    effect(() => {
      const products = this.products();
      untracked(() => this._facts.lookUpBalances(new Set([...products, ...this.selectedValue()])));
    });
  }

  show(): void {
    const list = this.sheet.open(ProductMultiselectModalComponent);
    list?.initialize(this.products(), this.selectedValue(), this);
    list?.submit.subscribe((products) => {
      this.sheet.close();
      if (!this.model().isLocked) this.model().setValue(products);
    });
  }

  getTitle(product: ProductOption): string {
    return this._facts.getTitle(product);
  }

  /** No spinner here: a balance shows when it is known. */
  getBalance(product: ProductOption): Balance {
    return this._facts.getBalance(product) ?? undefined;
  }

  getProductsTitle({ length }: readonly ProductOption[]): string {
    return `Выбрано ${countText(length, ['счет', 'счета', 'счетов'])}`;
  }
}
