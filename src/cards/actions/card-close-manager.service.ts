import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { CardCloseReasonFormModel, NotInUse } from '../model/card-close-reason-form-model';
import { CardModel } from '../model/card-model';
import { CardClosePopupComponent } from '../widgets/card-close-popup/card-close-popup';
import { CardFlowManager } from './card-flow-manager';

type Card = Pick<CardModel, 'PAN' | 'HostDataType'>;

/** Closes a card for good, and leads away from its pages. */
@Service()
export class CardCloseService extends CardFlowManager {
  private readonly _navigation = inject(NavController);
  private readonly _injector = inject(Injector);

  toggleClose(card: Card): void {
    const isHere = runInInjectionContext(this._injector, onDisplay);
    const onDone = (): void => this._leave(isHere());
    if (this.isWeb) return this._askForReason(card, onDone);
    this.confirm(
      card.PAN,
      [
        'Закрыть карту',
        'Восстановить карту будет невозможно, можно будет только выпустить новую.',
        'Закрыть',
        'Доступ к деньгам на счете останется',
      ],
      () => this.requests.closeCard(card.PAN, NotInUse.id),
      onDone,
    );
  }

  private _askForReason({ PAN, HostDataType }: Card, onDone: () => void): void {
    const form = new CardCloseReasonFormModel();
    const proceed = this.button('Продолжить', () => {
      const reason = form.statusVal;
      if (!reason) return;
      this.send(PAN, () => this.requests.closeCard(PAN, reason), onDone, popup?.close);
    });
    const popup = openModal(this.modals, CardClosePopupComponent, [
      form,
      proceed,
      HostDataType === 'virtual',
      this.cancelButton(),
      () => this.loading(PAN),
    ]);
    popup?.onClose.subscribe(() => this.initGetProduct.next());
  }

  /** A client who has gone elsewhere meanwhile, or is on the way, is only told. */
  private _leave(isHere: boolean): void {
    const show = (type?: 'close'): void =>
      this.showResult('Карта закрыта!', 'Вы можете выпустить новую карту в разделе "Карты"', type);
    if (!isHere) return show();
    void this._navigation
      .navigateRoot(this.isWeb ? '/cabinet' : '/cabinet/main', { replaceUrl: true })
      .finally(() => show('close'));
  }
}
