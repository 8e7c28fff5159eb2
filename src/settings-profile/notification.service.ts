/*
 * Reads and changes notification recipients, channels, schemes and the operations that need extra
 * confirmation, through `BankCalls`. The reads use `_list`, which checks the reply and turns its
 * rows into models. The changes use `_change`, which yields either the bank's result or its
 * request for a code as an ordinary value. Channels and schemes go through `fetchOnce`, whereas
 * recipients and operation classes are requested by direct calls.
 */
import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields, SelectReply } from '@bank/core/requests/bank-calls';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import {
  EditAbonentRequest,
  ExtraAuthElementModel,
  MessagingChannelModel,
  NotificationAbonentModel,
  NotificationSchemeId,
  NotificationSchemeModel,
  NotificationTokenType,
} from './model/notification-models';

export interface ChangeResult {
  Result?: string;
  /** Of a recipient that was added or changed. */
  AbonentId?: string;
}

/** The change is done, or the bank wants a code first. */
export type ChangeOutcome = ChangeResult | ConfirmationRequest;

export interface DeleteAbonentRequest {
  Id: string | undefined;
  TokenType: `${NotificationTokenType}`;
  TokenId?: string;
}

const PREFERRED_SCHEMES: readonly string[] = Object.values(NotificationSchemeId);

/** Where the bank sends its codes and notices, and which operations need a code. */
@Service()
export class NotificationService {
  private readonly _bank = inject(BankCalls);
  private readonly _channels = fetchOnce(() =>
    this._list(ApiAction.GetChannelList, 'MessagingChannelList', MessagingChannelModel),
  );
  private readonly _schemes = fetchOnce(
    () => this._list(ApiAction.GetSchemeList, 'MessagingSchemeList', NotificationSchemeModel),
    (all) => {
      // Narrows the schemes to those named in `NotificationSchemeId`; if none of them is there,
      // the full list is given rather than an empty one.
      const preferred = all.filter(({ Id }) => PREFERRED_SCHEMES.includes(Id));
      return preferred.length ? preferred : all;
    },
  );

  /** Asks the bank every time. The client as a whole has no `tokenId`. */
  getAbonentList(
    tokenType: `${NotificationTokenType}`,
    tokenId?: string | null,
  ): Observable<NotificationAbonentModel[]> {
    // An empty or null `tokenId` becomes undefined, the same as for a caller who gives none.
    return this._list(ApiAction.GetAbonentList, 'MessagingAbonentList', NotificationAbonentModel, {
      TokenType: tokenType,
      TokenId: tokenId || undefined,
    });
  }

  getChannelList(): Observable<MessagingChannelModel[]> {
    return this._channels.read();
  }

  getSchemeList(): Observable<NotificationSchemeModel[]> {
    return this._schemes.read();
  }

  editAbonent(request: EditAbonentRequest): Observable<ChangeOutcome> {
    return this._change(ApiModule.Messaging, ApiAction.EditAbonent, request);
  }

  deleteAbonent({ Id, TokenType, TokenId }: DeleteAbonentRequest): Observable<ChangeOutcome> {
    return this._change(ApiModule.Messaging, ApiAction.DeleteAbonent, { Id, TokenType, TokenId });
  }

  getExtraAuthElementList(): Observable<ExtraAuthElementModel[]> {
    const action = ApiAction.GetExtraAuthElementList;
    // The `undefined` holds the place of `data`, so that the module can be User instead of the
    // default Messaging.
    return this._list(action, 'ExtraAuthElement', ExtraAuthElementModel, undefined, ApiModule.User);
  }

  setExtraAuthElementList(classes: readonly string[]): Observable<ChangeOutcome> {
    return this._change(ApiModule.User, ApiAction.SetExtraAuthElementList, {
      Elements: classes.map((OperationsClass) => ({ OperationsClass, AuthType: 'dynamic' })),
    });
  }

  /**
   * `name` is the key under `SelectRs` that holds the rows, and `model` is constructed from one
   * row at a time.
   */
  private _list<Row extends object, Model>(
    action: ApiAction,
    name: string,
    model: new (row: Row) => Model,
    data?: Fields,
    module = ApiModule.Messaging,
  ): Observable<Model[]> {
    type Reply =
      | (SelectReply<Record<string, Rows<Row>> | undefined> & ActionReply<ChangeResult | undefined>)
      | undefined;
    return this._bank.action<Reply>(module, action, data).pipe(
      map((reply) => {
        if (!reply) throw HttpError.create(NoAnswerText);
        // A declined read must not pass for "no recipients".
        const { Result } = reply.mcp?.Body?.ActionRs?.ActionResult ?? {};
        // A reply without a `Result` is accepted; one with a `Result` other than 'Approved' fails
        // the stream.
        if (Result && Result !== 'Approved') throw refusal(reply);
        return rowsOf(reply.mcp?.Body?.SelectRs?.[name]).map((row) => new model(row));
      }),
    );
  }

  /**
   * Subscribers get both outcomes through `next`, so they have to tell a `ChangeResult` from a
   * `ConfirmationRequest` before they take the change as done.
   */
  private _change(module: ApiModule, action: ApiAction, data: Fields): Observable<ChangeOutcome> {
    return this._bank.orderAction<ActionReply<ChangeResult>>(module, action, data).pipe(
      map((reply) => reply.mcp.Body.ActionRs.ActionResult),
      catchError((error: unknown) => {
        // Only an `HttpError` that needs confirmation and bears no `ErrorCode` counts as a
        // question from the bank; the rest goes on as an error.
        if (!(error instanceof HttpError) || error.ErrorCode || !error.NeedsConfirmation)
          throw error;
        const question = error.OTPAddress ?? error.OTP;
        // Confirmation was asked for but neither field says how, so there is nothing to pass on
        // and the call ends as a refusal.
        if (!question) throw refusal(undefined, error.ErrorText);
        return of(question);
      }),
    );
  }
}
