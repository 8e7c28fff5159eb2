import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CommentedValue, inWordsOfBank } from '@bank/cards/card-requests.service';
import { CardProductModel, CardProductRecord } from '@bank/cards/model/card-product-model';
import { BranchRecord } from '@bank/cards/model/card-records';
import { afterOrder } from '@bank/core/requests/after-order';
import { Fields } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { approvedValue, refusal, ServiceValue, succeeded } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import type { SentCode } from '@bank/operations/signing/signing';
import { ProductRequestBase, WithoutDataType } from '@bank/products/product-request-base';
import { CardAccountsReply } from './model/card-accounts';
import { CardOrderProduct } from './model/card-order-product';
import { SchoolCardInfo, SchoolCardRequest, SchoolRecord } from './model/school-card-records';

const TYPE = 'SMSPACK';

export interface CardProductsReply extends ServiceValue {
  /** "true" for a resident. */
  IS_RESIDENT?: string;
  CARD_PRODUCTS?: Rows<CardOrderProduct>;
}

export interface NewCardOrder {
  /** The product's code. */
  product: string;
  /** These are empty where the client has nothing to choose. The branch goes as it came. */
  branch: string | number;
  account: string;
  design: string;
  currency: string;
  /** With the GUID under which the notices were signed for. */
  notices: { guid: string | undefined } | null;
}

interface SigningReply extends ServiceValue, SentCode {
  RESULT?: number | string;
  RESULTTEXT?: string;
}

/** Whether the bank's data behind the reply were complete. */
interface CheckedReply extends ServiceValue {
  QUALITYRESULT?: { STATE?: string };
}

/** The bank's side of ordering a card. Nothing here shows a message. */
@Service()
export class CardOrderRequestsService extends ProductRequestBase {
  private readonly _cards = inject(CardService);

  createCard(card: NewCardOrder): Observable<CommentedValue> {
    const order = this.bank.order<CommentedValue | undefined>(
      'CB_CREATECARD',
      {
        CARDPRODUCT: card.product,
        BRANCHPART: card.branch,
        ACCOUNTCURRENCY: card.currency,
        ACCOUNTNO: card.account,
        NOTIFICATION: card.notices ? 1 : undefined,
        GUID: card.notices?.guid,
        CARDDESIGN: card.design,
      },
      WithoutDataType,
    );
    return inWordsOfBank(this._afterOrder(order)).pipe(map((value) => value ?? {}));
  }

  /** Has a code sent for the notices of a new card. A refusal comes as a value. */
  signCreateCard(): Observable<SentCode | HttpError> {
    return this.bank
      .order<SigningReply | undefined>('CB_REQUESTSIGN', { TYPE }, { acceptsCodeOne: true })
      .pipe(
        map((value) => {
          const { ERRORCODE, RESULT, RESULTTEXT = '' } = value ?? {};
          const isSent = ERRORCODE === 0 && Number(RESULT) === 0;
          return value && isSent ? value : HttpError.create(RESULTTEXT, ERRORCODE);
        }),
      );
  }

  checkSmsCodeSignNewCard(guid: string | undefined, code: string): Observable<ServiceValue> {
    return this.bank.order('CB_CHECKSMSCODE', { USERDATA: { GUID: guid }, TYPE, CODE: code });
  }

  /** The accounts to which a card of this product can be tied. */
  getAccountCreateCard(product: string): Observable<CardAccountsReply> {
    return this._read('CB_SELECTACCOUNTCREATECARD', { CARDPRODUCT: product });
  }

  getBankBranches(): Observable<BranchRecord[]> {
    return this._read<{ BRANCHES?: Rows<BranchRecord> }>('CB_GETBRANCHES').pipe(
      map(({ BRANCHES }) => rowsOf(BRANCHES)),
    );
  }

  getCardForOpenListNew(): Observable<CardProductsReply> {
    return this._read('CB_GETCARDPRODUCTLIST_NEW');
  }

  /** The client's children with their school cards. */
  getSchoolCardInfo(): Observable<SchoolCardInfo> {
    return this._readChecked('CB_GETSCHOOLCARDINFONEW');
  }

  getSchoolList(): Observable<SchoolRecord[]> {
    return this._readChecked<{ SCHOOLS?: Rows<SchoolRecord> }>('CB_GETSCHOOLLIST').pipe(
      map(({ SCHOOLS }) => rowsOf(SCHOOLS)),
    );
  }

  openSchoolCard({ DESIGN, ...request }: SchoolCardRequest): Observable<CommentedValue> {
    const order = this.bank.order<CommentedValue | undefined>(
      'CB_CREATESCHOOLCARD',
      { ...request, CARDDESIGN: DESIGN },
      WithoutDataType,
    );
    return this._afterOrder(order).pipe(map((value) => value ?? {}));
  }

  // Nothing asks for the lists below: the products of an order come from `getCardForOpenListNew`.

  getCardForOpenList(): Observable<ServiceValue> {
    return this.bank
      .call<ServiceValue>('CB_GETCARDPRODUCTLIST', {}, WithoutDataType)
      .pipe(map(succeeded));
  }

  getCardProductList(): Observable<CardProductModel[]> {
    return this._products('CB_GETCARDPRODUCTLIST');
  }

  getCardCreditProductList(): Observable<CardProductModel[]> {
    return this._products('CB_GETCREDITCARDLIST');
  }

  /** As the bank sends it. */
  getSchoolCardLuv(): Observable<unknown> {
    return this.bank.callWithResult(...this.createUserRequestBody('CB_SCGETCARDLIST'));
  }

  private _products(service: string): Observable<CardProductModel[]> {
    return this.bank
      .call<{ CARDPRODUCTS?: Rows<CardProductRecord> } | undefined>(
        ...this.createUserRequestBody(service),
      )
      .pipe(map((value) => CardProductModel.prepareData(rowsOf(value?.CARDPRODUCTS)) ?? []));
  }

  private _read<Value>(service: string, fields?: Fields): Observable<Value> {
    return this.bank
      .callWithResult<Value>(service, fields, WithoutDataType)
      .pipe(map(approvedValue));
  }

  private _readChecked<Value>(service: string): Observable<Value> {
    return this._read<Value & CheckedReply>(service).pipe(
      map((value) => {
        if (value.QUALITYRESULT?.STATE === 'normal') return value;
        throw refusal(value, value.ERRORMESSAGE || EmptyErrorText, value.ERRORCODE);
      }),
    );
  }

  /** A card may bring a new account along, and a pupil's new card closes the old one. */
  private _afterOrder<Value>(order: Observable<Value>): Observable<Value> {
    return afterOrder(order, () => {
      this._cards.forgetCards();
      this.cache.clearAccounts();
    });
  }
}
