/*
 * Reads the client's alias records as models and sends the orders that add or delete one. Both
 * orders run through `_order`, which turns the bank's request for confirmation from an error into
 * an ordinary value. A caller therefore gets one stream with two kinds of outcome and has to tell
 * them apart before calling the binding done.
 */
import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { questionOf } from '@bank/operations/confirmation/protocol';
import { NotificationService } from '@bank/settings-profile/notification.service';
import { VisaBindingModel, VisaBoundAliasModel } from './model/visa-alias-models';
import { TransferAnswer, TransferService } from './transfer.service';

/** The order is done, or the bank asks the client to confirm it. */
export type BindingOutcome = TransferAnswer | ConfirmationRequest;

/** The phones under which the card network finds the client's cards. */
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
    // The `Title` of the first abonent with the scheme `DynamicClient` is taken. Without such an
    // entry the result is undefined, not an error.
    return this._notifications
      .getAbonentList(tokenType)
      .pipe(
        map((abonents) => abonents.find(({ SchemeId }) => SchemeId === 'DynamicClient')?.Title),
      );
  }

  sendNewBinding(binding: VisaBindingModel): Observable<BindingOutcome> {
    return this._order(ApiAction.AddAlias, binding.toDto());
  }

  deleteBinding(bound: VisaBoundAliasModel): Observable<BindingOutcome> {
    return this._order(ApiAction.DeleteAlias, bound.toDto());
  }

  private _order(action: ApiAction, data: Fields): Observable<BindingOutcome> {
    return this._bank
      .orderAction<ActionReply<TransferAnswer>>(ApiModule.VisaAds, action, data)
      .pipe(
        map((reply) => reply.mcp.Body.ActionRs.ActionResult),
        catchError((error: HttpError) => {
          // The bank's question arrives as a failure of the order. It is delivered as the last
          // value of the stream; an error that holds no question is thrown on, so a refusal can't
          // pass for an outcome.
          const question = questionOf(error);
          if (question) return of(question);
          throw error;
        }),
      );
  }
}
