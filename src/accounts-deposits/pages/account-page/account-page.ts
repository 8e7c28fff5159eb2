import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Observable, of } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductActionType } from '@bank/core/products/product-enums';
import { AccountPageAction, AnalyticsEventCategory } from '@bank/core/statistics/analytics-events';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { ProductLoyaltyComponent } from '@bank/loyalty/widgets/product-loyalty/product-loyalty';
import { PaymentStateKey, PaymentStateStore } from '@bank/payments/engine/payment-state-store';
import { tariffAddress } from '@bank/products/model/product-resources';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { AccountPlatesItemComponent } from '@bank/products/widgets/plates/account-plates-item';
import { ProductPagePlaceholderComponent } from '@bank/products/widgets/product-page/product-page-placeholder';
import { ProductSingleMenuComponent } from '@bank/products/widgets/quick-actions/product-single-menu';
import { openRenameModal } from '@bank/products/widgets/rename/product-rename-modal';
import { ProductLayoutCss } from '@bank/products/widgets/shared-css/product-css';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { AccountInfoViewModel } from '../../model/account-info-view-model';
import { AccountModel } from '../../model/account-model';
import { AccountCardsComponent } from '../../widgets/account-cards/account-cards';
import { AccountPageBase } from '../account-page-base';
import { AccountNotificationsComponent } from './account-notifications';

interface AboutLink {
  icon: string;
  text: string;
  action: 'references' | 'getTariffs' | 'showAdditionalInfo';
}

/** One account: its balance, its cards, what can be done with it, and the ways to its details. */
@Component({
  imports: [
    AccountCardsComponent,
    AccountNotificationsComponent,
    AccountPlatesItemComponent,
    EventTrackerDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductLayoutCss,
    ProductLoyaltyComponent,
    ProductPagePlaceholderComponent,
    ProductSingleMenuComponent,
    RefresherComponent,
    SvgComponent,
  ],
  templateUrl: './account-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class AccountPageComponent extends AccountPageBase {
  private readonly _available = inject(ProductAvailableActionsService);
  private readonly _browser = inject(InAppBrowser);
  private readonly _events = inject(GlobalEventService);
  private readonly _modals = inject(ModalService);
  private readonly _payments = inject(PaymentStateStore);
  private readonly _router = inject(Router);

  protected readonly category = AnalyticsEventCategory.accountPageActions;
  protected readonly historyAction = AccountPageAction.operationHistoryButtonClick;
  protected readonly cashbackAction = AccountPageAction.cashbackButtonClick;
  protected readonly ratesUrl = tariffAddress();
  protected readonly aboutLinks: readonly AboutLink[] = [
    { icon: 'requisites', text: 'Выписки и справки', action: 'references' },
    { icon: 'tariffs', text: 'Сборник тарифов', action: 'getTariffs' },
    { icon: 'additional', text: 'Дополнительная информация', action: 'showAdditionalInfo' },
  ];

  override refresh(refresher?: RefresherComponent): void {
    super.refresh(refresher);
    this._events.triggerEvent({ type: GlobalEventType.RefreshAccount });
  }

  protected override complete(account: AccountModel): Observable<AccountModel> {
    account.AvailableActions = this._available.getAvailableActionsForAccount(account);
    return of(account);
  }

  protected rename(account: AccountInfoViewModel): void {
    openRenameModal(this._modals, account);
  }

  protected toOperationHistory(): void {
    void this._router.navigate(['/cabinet/mainpage/account', this.id(), 'history']);
    // A payment left half-way must not come up in one started from the history.
    this._payments.take(PaymentStateKey.paymentModel);
  }

  protected follow({ action }: AboutLink): void {
    switch (action) {
      case 'references':
        return this.toAction(ProductActionType.references);
      case 'getTariffs':
        return this._browser.open(this.ratesUrl, '_system');
      case 'showAdditionalInfo':
        return this.toAction(ProductActionType.product_info);
    }
  }
}
