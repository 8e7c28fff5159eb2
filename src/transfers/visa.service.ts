import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { NotificationService } from '@bank/settings-profile/notification.service';
import { VisaBindingModel, VisaBoundAliasModel } from './model/visa-alias-models';
import { TransferAnswer, TransferService } from './transfer.service';

/** The phones under which the card network finds the client's cards. Either order may ask for a confirmation. */
@Service()
export class VisaService {
  private readonly _bank = inject(BankCalls);
  private readonly _transfers = inject(TransferService);
  private readonly _notifications = inject(NotificationService);

  checkCurrentBinding(): Observable<VisaBoundAliasModel[]> {
    return this._transfers
      .visaGetAliasList()
      .pipe(map((records) => records.map((record) => VisaBoundAliasModel.prepareData(record))));
  }

  /** The phone to which the client's codes go, if there is one. */
  getAbonentList(tokenType: 'customer'): Observable<string | undefined> {
    return this._notifications
      .getAbonentList(tokenType)
      .pipe(
        map((abonents) => abonents.find(({ SchemeId }) => SchemeId === 'DynamicClient')?.Title),
      );
  }

  sendNewBinding(binding: VisaBindingModel): Observable<TransferAnswer> {
    return this._order(ApiAction.AddAlias, binding.toDto());
  }

  deleteBinding(bound: VisaBoundAliasModel): Observable<TransferAnswer> {
    return this._order(ApiAction.DeleteAlias, bound.toDto());
  }

  private _order(action: ApiAction, data: Fields): Observable<TransferAnswer> {
    return this._bank
      .orderAction<ActionReply<TransferAnswer>>(ApiModule.VisaAds, action, data)
      .pipe(map((reply) => reply.mcp.Body.ActionRs.ActionResult));
  }
}
