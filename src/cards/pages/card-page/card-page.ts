import { Component, computed, effect, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, merge, Observable, of, switchMap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { CardCategoryType, ProductActionType } from '@bank/core/products/product-enums';
import { CreditService } from '@bank/loans/credit.service';
import { findById } from '@bank/products/model/same-id';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductPlatesComponent } from '@bank/products/widgets/plates/product-plates';
import { ProductSingleMenuComponent } from '@bank/products/widgets/quick-actions/product-single-menu';
import { ProductLayoutCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { CardBlockService } from '../../actions/card-block-manager.service';
import { CardCloseService } from '../../actions/card-close-manager.service';
import { CardService } from '../../card.service';
import { CardInfoViewModel } from '../../model/card-info-view-model';
import { CardModel } from '../../model/card-model';
import { aboutLinksOf, menuOf } from '../../model/card-page-rows';
import { CardPageBase } from '../card-page-base';
import { CardNoticesRowComponent } from './card-notices-row';

/** One card among the others of its account, and all that can be done with it. */
@Component({
  imports: [
    CardNoticesRowComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    LoadFailureComponent,
    NewHeaderComponent,
    ProductLayoutCss,
    ProductPlatesComponent,
    ProductSingleMenuComponent,
    RefresherComponent,
    SvgComponent,
  ],
  templateUrl: './card-page.html',
  styleUrl: './card-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardPageComponent extends CardPageBase {
  private readonly _cards = inject(CardService);
  private readonly _credits = inject(CreditService);
  private readonly _available = inject(ProductAvailableActionsService);
  private readonly _packets = inject(ProductNotificationService);
  private readonly _modals = inject(ModalService);
  private readonly _blocking = inject(CardBlockService);
  private readonly _closing = inject(CardCloseService);

  /** The loan of the credit card on display. */
  protected readonly contract = computed(() => {
    const card = this.product()?.Model;
    return card?.Type === CardCategoryType.credit ? card.Contract : undefined;
  });
  protected readonly gracePeriod = new Load(() => this._hasGracePeriod(this.contract()));
  /** From the model itself, which a block or an unblock changes before the list has been read anew. */
  protected readonly aboutLinks = computed(() => {
    const card = this.product()?.Model;
    return card ? aboutLinksOf(card, !!this.contract() && this.gracePeriod.value()) : [];
  });
  protected readonly isOrdering = computed(() => {
    const card = this.product();
    return !!card && this._blocking.loading(card.Model.PAN);
  });

  constructor() {
    super();
    effect(() => {
      if (this.contract()) this.gracePeriod.loadAnew();
    });
    merge(this._blocking.initGetProduct, this._closing.initGetProduct)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.initialize(true));
  }

  override refresh(refresher?: RefresherComponent): void {
    super.refresh(refresher);
    this._packets.clearStoredData();
    if (this.contract()) this.gracePeriod.load();
  }

  fireAction(actionName: string): void {
    const card = this.product()?.Model;
    if (!card || card.Ordered) return;
    // Past the handler, which fetches the flow: who has lost a card must not wait for code to arrive.
    if (actionName === ProductActionType.block) this._blocking.toggleBlock(card, true);
    else if (actionName in ProductActionType) this.toAction(actionName as ProductActionType);
    else log('Внимание, отсутствует обработчик для события ', actionName);
  }

  toOperationHistory(): void {
    this.fireAction(ProductActionType.statement);
  }

  presentMenu(): void {
    const card = this.product()?.Model;
    const menu =
      card && openModal(this._modals, ActionsModalComponent, [menuOf(card), 'Действия'], AsSheet);
    menu?.content.submit.subscribe((action) => {
      menu.close();
      this.toAction(action as ProductActionType);
    });
  }

  protected override getProduct(
    id: string,
    force: boolean,
  ): Observable<CardInfoViewModel | undefined> {
    return this._cards.getCards(force).pipe(
      switchMap((cards) => {
        const card = findById(cards, id);
        this.productList.set(card ? cards.filter((one) => accountOf(one) === accountOf(card)) : []);
        return card ? this._cards.getCardWithInfo(card.Id) : of(undefined);
      }),
      map((card) => {
        if (!card) return undefined;
        if (card.Type !== CardCategoryType.credit) {
          card.AvailableActions = this._available.getAvailableActionsForCard(card);
        }
        return new CardInfoViewModel(card);
      }),
    );
  }

  private _hasGracePeriod(contract = ''): Observable<boolean> {
    return this._credits.getCreditsWithoutCards().pipe(
      switchMap((credits) => {
        const credit = findById(credits, contract);
        return credit ? this._credits.getKeptCreditInfo(credit.CreditId) : of(undefined);
      }),
      map((details) => !!details?.isGpAnyInfo),
    );
  }
}

function accountOf({ AccountRequisites }: CardModel): string | undefined {
  return AccountRequisites?.PersonalAccount ?? AccountRequisites?.AccountNo;
}
