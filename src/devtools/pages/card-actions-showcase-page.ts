/*
 * Runs card flows from a row of buttons. A press passes the chosen action to a common runner,
 * which asks for the client's cards and calls the action with the first one, or with a made-up
 * card when there is none or the request fails. The block and close services are provided by the
 * page itself, next to the form setting 'web', so that the instances used here are created where
 * that setting is visible. The other services come from outside the page.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { CardCreatedComponent } from '@bank/card-issue/widgets/card-created';
import { CardBlockService } from '@bank/cards/actions/card-block-manager.service';
import { CardCloseService } from '@bank/cards/actions/card-close-manager.service';
import { CARD_FLOW_FORM } from '@bank/cards/actions/card-flow-manager';
import { CardNotificationService } from '@bank/cards/actions/card-notification-manager.service';
import { CardService } from '@bank/cards/card.service';
import { CardModel } from '@bank/cards/model/card-model';
import { menuOf } from '@bank/cards/model/card-page-rows';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/** Stands in before a sign-in; the bank refuses every order for it. */
const sample = new CardModel({ HASH_PAN: 'SAMPLE', TYPE: 'debit', CARDTYPE: 'plastic' });

/** What no screen of the cabinet starts: flows of a card, on the first card of the signed-in client, and an order's end. */
@Component({
  imports: [CardCreatedComponent, ShowcasePageComponent, UiButtonComponent],
  template: `
    <showcase-page title="Действия с картой">
      <div>
        @for (trial of trials; track trial.title) {
          <tv-ui-button type="secondary" (onClick)="run(trial.act)">{{ trial.title }}</tv-ui-button>
        }
      </div>
      <card-created />
    </showcase-page>
  `,
  providers: [{ provide: CARD_FLOW_FORM, useValue: 'web' }, CardBlockService, CardCloseService],
  encapsulation: ViewEncapsulation.None,
})
export class CardActionsShowcasePage {
  private readonly _cards = inject(CardService);
  private readonly _blocking = inject(CardBlockService);
  private readonly _closing = inject(CardCloseService);
  private readonly _notices = inject(CardNotificationService);
  private readonly _modals = inject(ModalService);

  /**
   * The actions are arrow functions, so they reach the services through this page even though they
   * are passed around as bare functions. Blocking sends the opposite of the card's present state:
   * a card with Blocked true is sent false. The two notification entries send a fixed true or
   * false whatever the state is.
   */
  protected readonly trials: { title: string; act: (card: CardModel) => void }[] = [
    { title: 'Блокировка (веб)', act: (card) => this._blocking.toggleBlock(card, !card.Blocked) },
    { title: 'Закрытие (веб)', act: (card) => this._closing.toggleClose(card) },
    { title: 'Подключить оповещения', act: (card) => this._notices.toggleNotification(card, true) },
    { title: 'Отключить оповещения', act: (card) => this._notices.toggleNotification(card, false) },
    { title: 'Меню карты', act: (card) => this._showMenu(card) },
  ];

  /**
   * The default in the destructuring covers an empty list: the first element is then undefined and
   * the sample takes its place. Cards are requested anew on each press, so an action sees the
   * state the service returns at that time.
   */
  protected run(act: (card: CardModel) => void): void {
    this._cards
      .getCards()
      .subscribe({ next: ([card = sample]) => act(card), error: () => act(sample) });
  }

  private _showMenu(card: CardModel): void {
    const menu = openModal(
      this._modals,
      ActionsModalComponent,
      [menuOf(card), 'Действия'],
      AsSheet,
    );
    // With no menu returned, the optional chain stops before the subscription and nothing happens.
    // Otherwise choosing an entry only closes the sheet; the chosen action itself is not carried
    // out here.
    menu?.content.submit.subscribe(menu.close);
  }
}
