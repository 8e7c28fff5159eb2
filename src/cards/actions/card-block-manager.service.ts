import { Service } from '@angular/core';
import { CardStatusCode } from '../card-requests.service';
import { CardModel } from '../model/card-model';
import { CardFlowManager } from './card-flow-manager';

const blocking = {
  status: CardStatusCode.block,
  title: 'Блокировка карты ',
  message: 'Карту можно будет разблокировать в приложении или в отделении банка',
  button: 'Заблокировать ',
  resultTitle: 'Карта заблокирована!',
  resultText: 'Вы сможете разблокировать её в приложении в любой момент',
};

const unblocking: typeof blocking = {
  status: CardStatusCode.unblock,
  title: 'Разблокировать карту ',
  message: 'Вы действительно хотите разблокировать карту?',
  button: 'Разблокировать ',
  resultTitle: 'Карта разблокирована!',
  resultText: 'Операции по карте теперь доступны',
};

/** Blocks a card for a while, or opens it again. */
@Service()
export class CardBlockService extends CardFlowManager {
  toggleBlock({ PAN }: Pick<CardModel, 'PAN'>, block: boolean): void {
    const { status, title, message, button, resultTitle, resultText } = block
      ? blocking
      : unblocking;
    const order = () => this.requests.changeStatus(PAN, status);
    const onDone = () => this.showResult(resultTitle, resultText);
    if (!this.isWeb) return this.confirm(PAN, [title, message, button], order, onDone);

    const yes = this.button('Подтвердить', () => this.send(PAN, order, onDone));
    this.modals.showConfirm(title, yes, this.cancelButton(), message);
  }
}
