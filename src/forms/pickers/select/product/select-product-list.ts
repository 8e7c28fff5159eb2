import { afterNextRender, Component, viewChild, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { OptionList } from '../../../controls/choosing/option-list';
import { OptionRow } from '../../../controls/choosing/option-row.directive';
import { SearchControl } from '../../../controls/search-control/search-control';
import { ProductFace, ProductOption, titleAmong } from '../product-facts';
import { SearchableList } from '../searchable-list';
import { ProductAmount } from './product-amount';
import { isAccountOrDeposit, SelectProductPic } from './select-product-pic';

/** Products with their balances, or banks with a search. It hands over disabled rows too: the field refuses them. */
@Component({
  selector: 'tv-select-product-list',
  imports: [
    OptionList,
    OptionRow,
    ProductAmount,
    SanitizeHtmlPipe,
    SearchControl,
    SelectProductPic,
    SvgComponent,
  ],
  templateUrl: './select-product-list.html',
  styleUrl: './select-product-list.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelectProductList extends SearchableList {
  protected readonly isAccountOrDeposit = isAccountOrDeposit;
  protected face?: ProductFace;
  private readonly _search = viewChild(SearchControl);

  constructor() {
    super();
    this.searchModel.Placeholder = 'Начните вводить название Банка...';
    afterNextRender(() => this._search()?.setFocus(true));
  }

  override initialize(
    options: readonly ProductOption[],
    selected: ProductOption | null,
    searchMode: boolean,
    face: ProductFace,
  ): void {
    this.face = face;
    this.options.set(options);
    this.selected.set(selected);
    this.searchMode.set(searchMode);
  }

  protected titleOf(option: ProductOption): string {
    return titleAmong(this.options(), option, this.face);
  }
}
