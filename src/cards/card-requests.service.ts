import { inject, Service } from '@angular/core';
import { catchError, map, Observable, tap } from 'rxjs';
import { parseAmount } from '@bank/core/money/kopecks';
import { ProductStatus } from '@bank/core/products/product-enums';
import { afterOrder } from '@bank/core/requests/after-order';
import { ApiAction, ApiModule, TokenType } from '@bank/core/requests/api-names';
import { ActionReply, BankCallOptions, Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { approvedValue, refusal, ServiceValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { findObjectWithKey } from '@bank/core/utils/object-utils';
import { OperationAnswer } from '@bank/operations/confirmation/protocol';
import { ProductRequestBase } from '@bank/products/product-request-base';
import { CardService } from './card.service';
import { BranchRecord, CardSecretDetails } from './model/card-records';

/** `TOKENSTATUS`, a text on the wire. */
export enum CardStatusCode {
  block = '0',
  unblock = '1',
}

/** The value of an order that answers in words. A `RESULT` of -1 is a no. */
export interface CommentedValue extends ServiceValue {
  RESULT?: number | string;
  TEXTCOMMENT?: string;
  RESULTTEXT?: string;
}

const Reissue: BankCallOptions = { payload: { dataType: 'JSON' } };
/** A card's secrets are kept by another module than the bank's other services. */
const Secrets: BankCallOptions = {
  envelope: {
    module: ApiModule.Services,
    action: ApiAction.DoUserDefinedAction,
    dataType: undefined,
  },
};

/** What can be asked and ordered about one card, which is named by its hashed number. Nothing here shows a message. */
@Service()
export class CardRequestsService extends ProductRequestBase {
  private readonly _cards = inject(CardService);

  changeStatus(id: string, status: CardStatusCode): Observable<unknown> {
    const order = this.bank.order('CB_SETSTATUS', {
      TOKENID: id,
      TOKENTYPE: TokenType.Card,
      TOKENSTATUS: status,
    });
    const shown = status === CardStatusCode.block ? ProductStatus.inactive : ProductStatus.open;
    return afterOrder(order, () => this._cards.forgetCards()).pipe(
      tap(() => this._cards.CardStorage.updateStatusCard(id, shown)),
    );
  }

  closeCard(id: string, reason: string): Observable<unknown> {
    const order = this.bank.order('CB_SETSIGNSTATUS', { TOKENID: id, TOKENSTATUS: reason });
    return afterOrder(order, () => this._forgetCardHolders()).pipe(
      tap(() => this._cards.CardStorage.updateStatusCard(id, ProductStatus.closed)),
    );
  }

  /** `phone` has ten digits. The bank may ask for a code first; so it may for the next one. */
  enableCardNotifications(id: string, phone: string): Observable<OperationAnswer> {
    return this._messaging(ApiAction.EditAbonent, {
      Address: `7${phone}`,
      ChannelId: 'SMPP_GATE_CRAFT_AUTO',
      SchemeId: 'SHEMA32',
      TokenId: id,
      TokenType: TokenType.Card,
      dataType: 'json',
      HostSpecificProperties: { DynamicAuthEnabled: true, BroadcastEnabled: false },
    });
  }

  disableCardNotifications(id: string, recipient: string | number): Observable<OperationAnswer> {
    return this._messaging(ApiAction.DeleteAbonent, {
      Id: recipient,
      TokenId: id,
      TokenType: TokenType.Card,
    });
  }

  /** Of a virtual card. Kept nowhere; neither is the next one. */
  getCardSecretDetails(id: string): Observable<CardSecretDetails | undefined> {
    type Reply = ActionReply<{ VirtualCardParams?: CardSecretDetails } | undefined>;
    return this.bank
      .action<Reply | undefined>(ApiModule.Cards, ApiAction.getCardSecretDetails, { pan: id })
      .pipe(map((reply) => reply?.mcp?.Body?.ActionRs?.ActionResult?.VirtualCardParams));
  }

  getCardPan(id: string): Observable<{ CARDPAN?: string } | undefined> {
    return this.bank.call('CB_GETCARDPAN', { HASHPAN: id }, Secrets);
  }

  /** Has the code sent by SMS; `RESULTTEXT` names the phone. */
  getCVV(id: string): Observable<CommentedValue | undefined> {
    return judgeComment(this.bank.order('CB_GETCARDCVV', { HASHPAN: id }, Secrets));
  }

  /** The offices that hand out cards. */
  getBranches(): Observable<BranchRecord[]> {
    return this._read<{ BRANCHES?: Rows<BranchRecord> }>('CB_GETBRANCHES').pipe(
      // "None" comes as an empty object.
      map(({ BRANCHES }) => rowsOf(BRANCHES).filter(({ ID }) => ID !== undefined)),
    );
  }

  /** In roubles. */
  getRemakeFee(reason: string, id: string): Observable<number> {
    return this._read<{ FEE?: number | string }>('CB_GETREMAKEFEE', {
      REASON: reason,
      HASHPAN: id,
    }).pipe(map(({ FEE }) => parseAmount(FEE)));
  }

  /** Orders a new card in place of this one. */
  getRemakeCard(reason: string, id: string, branch: string): Observable<CommentedValue> {
    const fields = { REASON: reason, HASHPAN: id, CARDDEPARTMENT: branch };
    const order = judgeComment(this.bank.order('CB_GETREMAKECARD', fields, Reissue));
    return afterOrder(order, () => this._forgetCardHolders()).pipe(map((value) => value ?? {}));
  }

  private _read<Value>(service: string, fields?: Fields): Observable<Value> {
    return this.bank.callWithResult<Value>(service, fields, Reissue).pipe(map(approvedValue));
  }

  private _messaging(action: ApiAction, data: Fields): Observable<OperationAnswer> {
    return this.bank
      .orderAction<ActionReply<OperationAnswer>>(ApiModule.Messaging, action, data)
      .pipe(map((reply) => reply.mcp.Body.ActionRs.ActionResult));
  }

  /** Accounts and loans list their cards, too. */
  private _forgetCardHolders(): void {
    this._cards.forgetCards();
    this.cache.clearAccounts();
    this.cache.clearCreditsResponse();
    this.cache.clearCredits();
  }
}

/** The words that the bank has put beside a refusal. */
export function commentOf({ OriginError }: HttpError): string {
  const field = (name: string) => findObjectWithKey(OriginError, name)?.[name];
  return String(field('TEXTCOMMENT') || field('ERRORMESSAGE') || '');
}

/** For orders whose refusals come in a field of their own. */
export function inWordsOfBank<Value>(order: Observable<Value>): Observable<Value> {
  return order.pipe(
    catchError((error: HttpError) => {
      if (!error.OutcomeUnknown) error.ErrorText = commentOf(error) || error.ErrorText;
      throw error;
    }),
  );
}

function judgeComment(
  order: Observable<CommentedValue | undefined>,
): Observable<CommentedValue | undefined> {
  return inWordsOfBank(
    order.pipe(
      map((value) => {
        if (String(value?.RESULT) === '-1') throw refusal(value, undefined, -1);
        return value;
      }),
    ),
  );
}
