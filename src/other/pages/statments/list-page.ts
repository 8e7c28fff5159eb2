/*
 * Lists the orderable documents in two groups and decides what a tap on each one does. The
 * selected chip is a signal from which the visible groups are computed. On entry, the product
 * handed over by the previous page preselects a chip and is remembered, so that it can be passed
 * on to the page of the chosen document. Two entries are handled here by themselves: one is
 * ordered on the spot, the other opens its page only after a check.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { of, switchMap } from 'rxjs';
import { openerState } from '@bank/core/navigation/opener-state';
import { whileShown } from '@bank/core/navigation/while-shown';
import { ProductType } from '@bank/core/products/product-enums';
import {
  Chip,
  ChipsSelectorCarousel,
} from '@bank/forms/controls/chips-selector-carousel/chips-selector-carousel';
import { ClickAnimationDirective } from '@bank/ui-kit/directives/click-animation.directive';
import { NOT_MADE } from '../../model/statment-file-model';
import { StatmentService } from '../../statment.service';
import { ServiceCardComponent } from '../../widgets/service-row/service-card';
import { ServiceRowComponent } from '../../widgets/service-row/service-row';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { accountEntries, debtFree, mortgageInterest, StatmentEntry } from './statment-entries';
import { StatmentPageBase } from './statment-page-base';

const ALL = 'Все';
const OF_ACCOUNT = 'По счету или вкладу';
const OF_LOAN = 'По кредиту';

/**
 * The titles double as chip titles, and `shown` matches groups by them, so a group needs the same
 * constant here and in `chips`.
 */
const groups = [
  { title: OF_ACCOUNT, entries: accountEntries },
  { title: OF_LOAN, entries: [debtFree, mortgageInterest] },
];

const chips = (selected: string): Chip[] =>
  [ALL, OF_ACCOUNT, OF_LOAN].map((title) => ({ title, isSelected: title === selected }));

/** The documents that the client can order. */
@Component({
  imports: [
    ChipsSelectorCarousel,
    ClickAnimationDirective,
    ServiceCardComponent,
    ServiceRowComponent,
    StatmentFormComponent,
  ],
  template: `
    <statment-form label="Выписки и справки" [busy]="subLoad()" [hasButton]="false">
      <tv-chips-selector-carousel
        class="statment-form__chips"
        [carousel]="filter()"
        (onChange)="select($event.title)"
      />
      @for (group of shown(); track group.title) {
        <h2 class="statment-form__heading">{{ group.title }}</h2>
        <div serviceCard>
          @for (entry of group.entries; track entry.title) {
            @if (entry.isAnimated) {
              <button
                type="button"
                serviceRow
                [icon]="entry.icon"
                [note]="entry.description"
                (clickAnimation)="open(entry)"
              >
                {{ entry.title }}
              </button>
            } @else {
              <button
                type="button"
                serviceRow
                [icon]="entry.icon"
                [note]="entry.description"
                (click)="open(entry)"
              >
                {{ entry.title }}
              </button>
            }
          }
        </div>
      }
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentListPageComponent extends StatmentPageBase {
  private readonly _statments = inject(StatmentService);
  private readonly _handedOver = openerState<{ productId: string; productType: string }>();
  /**
   * Kept apart from `filter`, which only draws the chips: this signal decides which groups are
   * visible.
   */
  private readonly _selected = signal(ALL);
  private readonly _isShown = whileShown();
  /** From whose page the client has come. */
  private _productId: string | undefined;

  /** A tap marks its chip by itself. */
  protected readonly filter = signal(chips(ALL));
  /**
   * With "Все" selected, every title passes because `ALL` is in the array; with "По кредиту" only
   * the group of that title does.
   */
  protected readonly shown = computed(() =>
    groups.filter(({ title }) => [ALL, title].includes(this._selected())),
  );

  ionViewWillEnter(): void {
    const { productId, productType } = this._handedOver();
    // Without a product handed over, the chip and the remembered product stay as they were.
    if (!productId) return;
    const isLoan = productType === ProductType.credit;
    // A loan's id is dropped, because the pages that take a product look it up among accounts and
    // deposits.
    this._productId = isLoan ? undefined : productId;
    // "credit" gives the loan chip, another type such as "checking" the account chip, and a
    // product without a type leaves all groups visible.
    const title = isLoan ? OF_LOAN : productType ? OF_ACCOUNT : ALL;
    // No tap has happened here, so the chips must be marked anew as well as the groups selected.
    this.filter.set(chips(title));
    this.select(title);
  }

  protected select(title: string): void {
    this._selected.set(title);
  }

  protected open(entry: StatmentEntry): void {
    // The client may have gone elsewhere during the highlight.
    if (!this._isShown()) return;
    // Entries are compared by identity, so these must be the very objects that `groups` holds. A
    // copy of `debtFree` would fall through to `_toPage`, though it has no page.
    if (entry === debtFree) this.getCreditStatements();
    else if (entry === mortgageInterest) this.toPercent(entry);
    else this._toPage(entry);
  }

  protected getCreditStatements(): void {
    // No label is passed, so the viewer takes the file's name as its title.
    this.showCertificate(this._statments.getStatmentCredits());
  }

  /** Only a client with a mortgage gets to the page. */
  protected toPercent(entry: StatmentEntry): void {
    // The contracts are requested only if the first answer says that there are any. Otherwise an
    // empty list stands in for them and leads to the same message as a client without mortgages
    // gets.
    const mortgages$ = this._statments
      .getHasContracts()
      .pipe(switchMap((has) => (has ? this._statments.getCachedPercentContracts() : of([]))));
    this.ask(mortgages$, ({ length }) => {
      if (length) this._toPage(entry);
      else this.modals.showInfo('У вас нет ни одного ипотечного кредита', NOT_MADE);
    });
  }

  private _toPage({ page, takesProduct }: StatmentEntry): void {
    // Pages that take no product get no state at all; the others may get an undefined id, which
    // they treat as nothing handed over.
    const state = takesProduct ? { productId: this._productId } : undefined;
    void this.router.navigateByUrl(`/cabinet/other/statments/${page}`, { state });
  }
}
