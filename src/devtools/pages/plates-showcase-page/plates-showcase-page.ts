import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { CardModel, defaultCardPicture } from '@bank/cards/model/card-model';
import { CardRecord } from '@bank/cards/model/card-records';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { CreditModel } from '@bank/loans/model/credit-model';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductChangePinModalComponent } from '@bank/products/widgets/change-pin/product-change-pin-modal';
import { AccountPlatesItemComponent } from '@bank/products/widgets/plates/account-plates-item';
import { CreateCardPlatesComponent } from '@bank/products/widgets/plates/create-card-plates';
import { CreditPlatesItemComponent } from '@bank/products/widgets/plates/credit-plates-item';
import { DepositPlatesItemComponent } from '@bank/products/widgets/plates/deposit-plates-item';
import { ProductPlatesComponent } from '@bank/products/widgets/plates/product-plates';
import { ProductSingleMenuComponent } from '@bank/products/widgets/quick-actions/product-single-menu';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SampleComponent } from '../../widgets/sample';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { sampleFigures } from './sample-figures';

const card = (
  NAME: string,
  digits: string,
  STATUS: string,
  more?: Partial<CardRecord>,
): CardModel =>
  new CardModel({
    HASH_PAN: `card-${digits}`,
    PAN: `2200 **** **** ${digits}`,
    NAME,
    TYPE: 'Debit',
    PCSTATE: { STATUS },
    PRIMARYACCOUNTNUMBER: 'known',
    ...more,
  });

@Component({
  imports: [
    AccountPlatesItemComponent,
    CreateCardPlatesComponent,
    CreditPlatesItemComponent,
    DepositPlatesItemComponent,
    ProductPlatesComponent,
    ProductSingleMenuComponent,
    SampleComponent,
    ShowcasePageComponent,
    UiButtonComponent,
  ],
  providers: sampleFigures,
  template: `
    <showcase-page title="Продукты">
      <showcase-sample [caption]="'Ряд карт: ' + shown().Title">
        <product-plates
          type="card"
          [products]="cards"
          [id]="shown().Id"
          (slideChanged)="shown.set($event)"
        />
        <product-single-menu-direct341 [model]="menu()" [disabled]="shown().Ordered" />
      </showcase-sample>
      <showcase-sample caption="Счет"><account-plates-item [model]="account" /></showcase-sample>
      <showcase-sample caption="Счет без остатка"
        ><account-plates-item [model]="unknown"
      /></showcase-sample>
      <showcase-sample caption="Вклад"><deposit-plates-item [model]="deposit" /></showcase-sample>
      @for (credit of credits; track credit.Id) {
        <showcase-sample [caption]="$first ? 'Кредит' : 'Кредитная карта'"
          ><credit-plates-item [model]="credit"
        /></showcase-sample>
      }
      <showcase-sample caption="Карты на заказ"
        ><create-card-plates type="create-card" [products]="offers"
      /></showcase-sample>
      <showcase-sample caption="PIN-код"
        ><tv-ui-button type="secondary" (onClick)="changePin()"
          >Сменить PIN-код</tv-ui-button
        ></showcase-sample
      >
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PlatesShowcasePage {
  private readonly _modals = inject(ModalService);
  private readonly _available = inject(ProductAvailableActionsService);

  protected readonly cards = [
    card('Зарплатная', '4417', '1'),
    card('Для поездок', '0932', '2'),
    card('Без остатка', '7781', '1', { PRIMARYACCOUNTNUMBER: 'unknown' }),
    card('Заказанная', '5120', 'C', {
      REISSUE_READY: '2027-01-15',
      REISSUE_BRANCH: 'Офис на Садовой, 12',
      REISSUE_BRANCHTIME: 'Пн–пт <b>9:00–19:00</b>',
    }),
  ];
  protected readonly shown = signal(this.cards[0]);
  protected readonly menu = computed(() => {
    const shown = this.shown();
    return untracked(() => {
      shown.AvailableActions = this._available.getAvailableActionsForCard(shown);
      return new CardViewModel(shown);
    });
  });
  protected readonly account = new AccountModel({ ACCOUNTNO: 'known' });
  protected readonly unknown = new AccountModel({ ACCOUNTNO: 'unknown' });
  protected readonly deposit = new DepositModel({
    ACCOUNTFULL: 'deposit',
    ACCOUNTNO: 'known',
    CONTRACTID: '781',
    DEPOSITCURRENCY: 810,
    TRANSACTONTYPE: { OUTGOING: 1 },
  });
  protected readonly credits = [
    new CreditModel({ ID: 'loan', TYPE: 'Credit' }),
    new CreditModel({ ID: 'card', TYPE: 'Card' }),
  ];
  protected readonly offers = ['Классическая', 'Премиальная'].map((name) => ({
    CARD_PRODUCT_CODE: name,
    CARD_PRODUCT_NAME: name,
    LOGO_URL: defaultCardPicture(),
  }));

  /** The form alone: without a card it sends nothing. */
  protected changePin(): void {
    openModal(this._modals, ProductChangePinModalComponent);
  }
}
