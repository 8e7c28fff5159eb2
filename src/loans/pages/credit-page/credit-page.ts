import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { filter } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { ProductActionType } from '@bank/core/products/product-enums';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { tariffAddress } from '@bank/products/model/product-resources';
import { CreditPlatesItemComponent } from '@bank/products/widgets/plates/credit-plates-item';
import { ProductPagePlaceholderComponent } from '@bank/products/widgets/product-page/product-page-placeholder';
import { RemainingTermComponent } from '@bank/products/widgets/product-page/remaining-term';
import { ProductLayoutCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { ActionItem, ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { EarlyPayManagerService } from '../../early-pay-manager.service';
import { AboutLink, aboutLinksOf, CreditInfoAction, creditMenuOf } from '../../model/credit-links';
import { CreditPageBase } from '../credit-page-base';

/** One loan or credit card: what is owed, what is due next, and the ways to its details. */
@Component({
  imports: [
    CreditPlatesItemComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductLayoutCss,
    ProductPagePlaceholderComponent,
    ProductSumComponent,
    RefresherComponent,
    RemainingTermComponent,
    SvgComponent,
  ],
  templateUrl: './credit-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditPageComponent extends CreditPageBase {
  private readonly _browser = inject(InAppBrowser);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);

  protected readonly detail = computed(() => this.product()?.CreditDetailedInfo);
  protected readonly aboutLinks = computed(() => {
    const detail = this.detail();
    return detail ? aboutLinksOf(detail) : [];
  });
  protected readonly ratesUrl = tariffAddress();

  constructor() {
    super();
    inject(EarlyPayManagerService)
      .successRepayAheadOfSchedule.pipe(
        filter(() => !!this.product()?.HasEarlyPay),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.load.loadAnew());
    // A repayment whose outcome is unknown may have changed the next payment, too, and on the way
    // back from its page, which lies outside the cabinet's frame, only the frame is told.
    this.followFigures();
  }

  /** No button opens this menu at present, nor the shorter one below. */
  presentMenu(): void {
    const detail = this.detail();
    if (detail) this._offer(creditMenuOf(detail));
  }

  productInfo(): void {
    this._offer([CreditInfoAction]);
  }

  protected toOperationHistory(): void {
    void this._router.navigate(['/cabinet/mainpage/credit', this.id(), 'history']);
  }

  protected fireAction({ action }: AboutLink): void {
    if (action === 'getTariffs') this._browser.open(this.ratesUrl, '_system');
    else this.toAction(action);
  }

  private _offer(actions: ActionItem[]): void {
    const menu = openModal(this._modals, ActionsModalComponent, [actions, 'Действия'], AsSheet);
    menu?.content.submit.subscribe((action) => {
      menu.close();
      this.toAction(action as ProductActionType);
    });
  }
}
