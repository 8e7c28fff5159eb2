import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { OptionBox } from '../../../controls/choosing/option-box';
import { OptionList } from '../../../controls/choosing/option-list';
import { OptionRow } from '../../../controls/choosing/option-row.directive';
import { choosable, holdsAll, toggled } from '../multi/several';
import { ProductFace, ProductOption, titleAmong } from '../product-facts';
import { ProductAmount } from './product-amount';

/** Products to tick; `submit` carries the ticked ones in the order of the list. */
@Component({
  selector: 'product-multiselect-modal',
  imports: [OptionBox, OptionList, OptionRow, ProductAmount, UiButtonComponent],
  template: `
    <option-list aria-multiselectable="true" aria-label="Счета">
      <button optionRow [isChosen]="selectAll()" (click)="selectAllItems()">
        <option-box [ticked]="selectAll()" />
        <span class="option-row__text">Выбрать все</span>
      </button>
      @for (product of products(); track product) {
        @let isSelected = ticked().includes(product);
        <button
          optionRow
          [isDisabled]="product.IsDisabled"
          [isLast]="$last"
          [isChosen]="isSelected"
          (click)="selectItem(product)"
        >
          <option-box [ticked]="isSelected" />
          <span class="option-row__text">
            <span>{{ titleOf(product) }}</span>
            <product-amount
              class="option-row__note"
              [amount]="face?.getBalance(product)"
              [currency]="product.Currency"
            />
          </span>
        </button>
      }
    </option-list>
    <div class="option-list-footer">
      <tv-ui-button (onClick)="select()">Применить</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ProductMultiselectModalComponent extends ModalComponentBase<ProductOption[]> {
  protected readonly products = signal<readonly ProductOption[]>([]);
  protected readonly ticked = signal<readonly ProductOption[]>([]);
  protected readonly selectAll = computed(() => holdsAll(this.ticked(), this.products()));
  protected face?: ProductFace;

  override initialize(
    products: readonly ProductOption[],
    chosen: readonly ProductOption[],
    face: ProductFace,
  ): void {
    this.face = face;
    this.products.set(products);
    // By `Id`: the list may have been read anew since the choice.
    this.ticked.set(products.filter(({ Id }) => chosen.some((product) => product.Id === Id)));
  }

  protected titleOf(product: ProductOption): string {
    return titleAmong(this.products(), product, this.face);
  }

  protected selectItem(product: ProductOption): void {
    this.ticked.update((ticked) => toggled(ticked, product));
  }

  protected selectAllItems(): void {
    this.ticked.set(this.selectAll() ? [] : choosable(this.products()));
  }

  protected select(): void {
    this.submit.next(this.products().filter((product) => this.ticked().includes(product)));
  }
}
