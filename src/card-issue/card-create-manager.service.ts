import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CardService } from '@bank/cards/card.service';
import { CommentedValue } from '@bank/cards/card-requests.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { CashbackLoyaltyService } from '@bank/loyalty/cashback-loyalty.service';
import { orderGuard } from '@bank/operations/order-guard';
import { OtpTriesText } from '@bank/operations/otp/otp-confirmation-texts';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { CardCreateService } from './card-create.service';
import { CardOrderRequestsService } from './card-order-requests.service';
import { isVirtual } from './model/card-order-product';
import { CardCreateResultModalComponent } from './widgets/card-create-result-modal';

const MAIN_PAGE = '/cabinet/main';

interface SentOrder {
  /** Each order has steps of its own, by which it is known. */
  steps: CardCreateService['cardCreateSteps'];
  /** Whether the client is still on its last page, and not on the way to another. */
  isAwaited: () => boolean;
}

/** Sends the order of a card, signed by a code when the client also wants its paid notices. */
@Service()
export class CardCreateManagerService {
  private readonly _wizard = inject(CardCreateService);
  private readonly _requests = inject(CardOrderRequestsService);
  private readonly _cards = inject(CardService);
  private readonly _packets = inject(ProductNotificationService);
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _signing = inject(CodeSigning);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  private readonly _navigation = inject(NavController);
  private readonly _guard = orderGuard();

  readonly isBusy = this._guard.isBusy;

  createCard(withNotices: boolean): void {
    const { currentCardProduct: product, account, bankBranch, designCard } = this._wizard;
    if (!product || !account) return;
    const order: SentOrder = {
      steps: this._wizard.cardCreateSteps,
      isAwaited: runInInjectionContext(this._injector, onDisplay),
    };
    let isSent = false;
    const send = (notices: { guid: string | undefined } | null) => {
      isSent = true;
      return this._requests.createCard({
        product: product.CARD_PRODUCT_CODE,
        branch: bankBranch?.ID ?? '',
        account: account.ACCOUNT_NO,
        currency: account.CURRENCY ?? '',
        design: String(designCard?.ID ?? ''),
        notices,
      });
    };
    const signed = () =>
      this._signing.sign<object, CommentedValue>({
        send: () => this._requests.signCreateCard(),
        check: (code, { guid }) => this._requests.checkSmsCodeSignNewCard(guid, code),
        order: ({ guid }) => send({ guid }),
        wrongCodes: [1, -20112, -20679],
        firstTrying: 'bank',
        texts: { noTries: OtpTriesText.noTriesText },
        closesBeforeOrder: true,
      });

    this._guard
      .send(withNotices ? signed : () => send(null), {
        stale: () => {
          this._packets.clearStoredData();
          this._cards.updateCards();
          // The loyalty programme goes by cards: it may now admit a newcomer, or one more account.
          this._loyalty.initLoyaltyInfo().subscribe();
          this._loyalty.getCardOption(true).subscribe({ error: () => undefined });
        },
        unknownAdvice: 'Посмотрите на главной странице, появилась ли карта, прежде чем повторить.',
      })
      .subscribe({
        next: ({ TEXTCOMMENT }) => {
          const title = isVirtual(product) ? 'Ваша карта готова' : 'Ваша заявка принята';
          void this._showResult(order, title, TEXTCOMMENT);
        },
        // A code that did not go out leaves the client where they are.
        error: (error: HttpError) =>
          isSent ? this._fail(order, error) : this._modals.showError(error),
      });
  }

  private async _showResult(order: SentOrder, title: string, text?: string): Promise<void> {
    await openModal(this._modals, CardCreateResultModalComponent, [title, text], AsResult)?.opened;
    this._toMainPage(order);
  }

  private _fail(order: SentOrder, error: HttpError): void {
    if (this._toMainPage(order)) error.Data = { title: 'OK', route: '/cabinet' };
    this._modals.showError(error);
  }

  /**
   * Ends the order, and answers whether the client was still waiting for it. One who has gone or set
   * off elsewhere meanwhile is left alone, and so is a newer order.
   */
  private _toMainPage({ steps, isAwaited }: SentOrder): boolean {
    this._wizard.resetCardProducts();
    if (this._wizard.cardCreateSteps !== steps) return false;
    this._wizard.resetCurrentProduct();
    if (!isAwaited()) return false;
    void this._navigation.navigateRoot(MAIN_PAGE, { replaceUrl: true });
    return true;
  }
}
