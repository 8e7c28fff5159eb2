import { inject, Service } from '@angular/core';
import { Params, Router } from '@angular/router';
import { defer, EMPTY, ignoreElements, map, Observable, of, switchMap } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { MeToMeService } from '@bank/fps/me-to-me.service';
import { TransferFormState } from './model/handed-state';
import { SelectedContact } from './model/last-transfer-contact';
import { TransferMenuEntry } from './model/transfer-kinds-catalogue';
import { TransferService } from './transfer.service';
import { ActionsButtonModalComponent } from './widgets/kind-sheets/actions-button-modal';
import { TransferPopupNoticeComponent } from './widgets/kind-sheets/transfer-popup-notice';

const notConnected = {
  Title: 'Сервис не подключен.',
  Text: 'Для подключения в разделе "Настройки" нажмите на кнопку "Добавить счет списания и выбрать банки для разрешения переводов", выберите необходимый счет и нажмите "Сохранить".',
};

/** The steps between a tap in a menu or on a recent recipient and the transfer's own pages. */
@Service()
export class TransferChoiceManagerService {
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _meToMe = inject(MeToMeService);
  private readonly _transfers = inject(TransferService);
  private readonly _untilPageLeft = untilPageLeft();

  /** Delivers the sub-kind that the client has picked and may use. */
  chooseSubKind({ children = [] }: TransferMenuEntry): Observable<TransferMenuEntry> {
    const actions = children.map(({ description, type, image }) => ({
      Title: description,
      Action: type,
      Icon: image,
    }));
    return askInModal(this._modals, ActionsButtonModalComponent, [actions]).pipe(
      switchMap((action) => {
        const kind = children.find(({ type }) => type === action);
        if (!kind) return EMPTY;
        return action === 'me2me' ? this.whenMeToMeIsOn().pipe(map(() => kind)) : of(kind);
      }),
    );
  }

  /** Delivers when the client may pull money from other banks; else offers the way to the settings. */
  whenMeToMeIsOn(): Observable<true> {
    return this._meToMe.isOn().pipe(
      this._untilPageLeft(),
      switchMap((isOn) => {
        if (isOn) return of(true as const);
        return askInModal(this._modals, TransferPopupNoticeComponent, [notConnected]).pipe(
          switchMap(() => this._router.navigate(['/cabinet/main/settings/me-to-me'])),
          ignoreElements(),
        );
      }),
    );
  }

  /** Once subscribed to, goes on with a recent recipient: to the choice of the bank, or to the form for an account. */
  openRecipient(
    { phone, accountNumber, fio }: SelectedContact,
    queryParams?: Params,
  ): Observable<boolean> {
    if (phone) return this._transfers.selectLastTransfer(phone, queryParams);
    const state: TransferFormState = { cardNumber: accountNumber, recipientName: fio };
    return defer(() =>
      this._router.navigate(['/cabinet/transfer/last-transfer/lyv-account'], {
        queryParams,
        state,
      }),
    );
  }
}
