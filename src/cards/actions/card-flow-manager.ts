import { inject, InjectionToken } from '@angular/core';
import { Subject } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsQuestion, AsResult, openModal } from '@bank/core/modal/open-modal';
import { Order } from '@bank/operations/order-guard';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { ProductCache } from '@bank/products/product-cache';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { CardRequestsService } from '../card-requests.service';
import {
  CardBlockSuccessPopupComponent,
  CardBlockSuccessPopupWebComponent,
} from '../widgets/card-block-success-popup/card-block-success-popup';
import { ProductSimpleInfoModalComponent } from '../widgets/product-simple-info-modal/product-simple-info-modal';

/** The cabinet takes the phone's form everywhere; the showcase provides the other. */
export const CARD_FLOW_FORM = new InjectionToken<'phone' | 'web'>('CARD_FLOW_FORM', {
  factory: () => 'phone',
});

/** What blocking and closing share: the question, the one order, and the word to the screens. */
export abstract class CardFlowManager {
  protected readonly modals = inject(ModalService);
  protected readonly requests = inject(CardRequestsService);
  protected readonly isWeb = inject(CARD_FLOW_FORM) === 'web';
  private readonly _cache = inject(ProductCache);
  private readonly _packets = inject(ProductNotificationService);
  private readonly _guards = inject(OrderGuards);

  /** The screens that show the card must read it again. */
  readonly initGetProduct = new Subject<void>();

  /** Whether this card is being blocked, opened or closed. */
  loading(pan: string): boolean {
    return this._guards.of('status', pan).isBusy();
  }

  /** Asks in a sheet, whose button sends the order. */
  protected confirm(
    pan: string,
    question: Parameters<ProductSimpleInfoModalComponent['initialize']>,
    order: Order<unknown>,
    onDone: () => void,
  ): void {
    const sheet = openModal(this.modals, ProductSimpleInfoModalComponent, question, AsQuestion);
    sheet?.content.submit.subscribe(() => {
      if (this.loading(pan)) return;
      sheet.content.loading.set(true);
      this.send(pan, order, onDone, sheet.close);
    });
  }

  protected send(
    pan: string,
    order: Order<unknown>,
    onDone: () => void,
    closeQuestion?: () => void,
  ): void {
    // The packages of SMS notices list their cards.
    const stale = () => this._packets.clearStoredData();
    const unknownAdvice = 'Проверьте состояние карты, прежде чем повторить.';
    const options = { movesMoney: false, stale, unknownAdvice };
    this._guards
      .of('status', pan)
      .send(order, options)
      .subscribe({
        next: () => {
          // The result opens anew: in the same frame, a second tap on the button would land on its "OK".
          closeQuestion?.();
          this._announce();
          onDone();
        },
        error: (error: unknown) => {
          closeQuestion?.();
          this._announce();
          this.modals.showError(error);
        },
      });
  }

  protected showResult(...result: Parameters<CardBlockSuccessPopupComponent['initialize']>): void {
    const popup = this.isWeb ? CardBlockSuccessPopupWebComponent : CardBlockSuccessPopupComponent;
    openModal(this.modals, popup, result, AsResult);
  }

  /** The web form's "Отменить". */
  protected cancelButton(): ButtonModel {
    return this.button('Отменить', () => this.initGetProduct.next());
  }

  protected button(title: string, onClick: () => void): ButtonModel {
    return Object.assign(new ButtonModel(title), { onClick });
  }

  private _announce(): void {
    this.initGetProduct.next();
    this._cache.reloadStorage();
  }
}
