import { inject, Service } from '@angular/core';
import { map, Observable, of, tap } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CardReleaseTimeModel } from '@bank/cards/model/card-order-models';
import { BranchRecord } from '@bank/cards/model/card-records';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { CardOrderRequestsService } from './card-order-requests.service';
import { CardAccountRecord, CardAccountsReply } from './model/card-accounts';
import { CardChoices } from './model/card-create-confirm-model';
import { CardCreateStep, CardCreateStepUrl, stepsOf } from './model/card-create-step';
import { CardDesignRecord, CardOrderProduct } from './model/card-order-product';

/**
 * The card that the client is ordering, and what they have chosen so far. An order begins when a
 * product is opened, and ends when its first step is left backwards, with its outcome, or with the
 * session. Pages outlive an order: each reads it anew whenever it is entered.
 */
@Service()
export class CardCreateService implements CardChoices {
  currentCardProduct?: CardOrderProduct;
  account?: CardAccountRecord;
  bankBranch?: BranchRecord;
  designCard?: CardDesignRecord;
  cardCreateSteps: readonly CardCreateStep[] = [];

  private readonly _requests = inject(CardOrderRequestsService);
  private readonly _cards = inject(CardService);
  private readonly _products = fetchOnce(() => this._requests.getCardForOpenListNew());
  private readonly _branches = fetchOnce(() => this._requests.getBankBranches());
  private readonly _accounts = fetchOnce(() =>
    this._requests.getAccountCreateCard(this.currentCardProduct?.CARD_PRODUCT_CODE ?? ''),
  );
  private _releaseTimes?: CardReleaseTimeModel[];

  constructor() {
    onSessionEnd(() => this.resetCurrentProduct());
  }

  getCardProducts(): Observable<CardOrderProduct[]> {
    return this._products.read().pipe(map(({ CARD_PRODUCTS }) => rowsOf(CARD_PRODUCTS)));
  }

  /** Whether the bank counts the client as a resident. */
  getIsResident(): Observable<boolean> {
    return this._products.read().pipe(map(({ IS_RESIDENT }) => IS_RESIDENT === 'true'));
  }

  /** The next reader asks the bank: for every new look at what it offers. */
  resetCardProducts(): void {
    this._products.forget();
  }

  /** For the current product; kept for one order. So are the branches. */
  getAccountCreateCard(): Observable<CardAccountsReply> {
    return this._accounts.read();
  }

  getBankBranches(): Observable<BranchRecord[]> {
    return this._branches.read();
  }

  /** Never fails, nor holds an order up. A file that could not be read is not asked for again. */
  getCardReleaseTime(): Observable<CardReleaseTimeModel[] | undefined> {
    if (this._releaseTimes) return of(this._releaseTimes);
    return this._cards.getCardReleaseTime().pipe(
      orElse([]),
      tap((times) => (this._releaseTimes = times)),
    );
  }

  /** Begins an order. */
  openProduct(product: CardOrderProduct): void {
    this.resetCurrentProduct();
    this.currentCardProduct = product;
    this.cardCreateSteps = stepsOf(product);
  }

  /** The product with this code, whose order goes on or begins; nothing when the bank has none. */
  findProduct(code: string): Observable<CardOrderProduct | undefined> {
    const current = this.currentCardProduct;
    if (current && String(current.CARD_PRODUCT_CODE) === code) return of(current);
    return this.getCardProducts().pipe(
      map((products) => products.find((one) => String(one.CARD_PRODUCT_CODE) === code)),
      tap((product) => product && this.openProduct(product)),
    );
  }

  resetCurrentProduct(): void {
    this.currentCardProduct = undefined;
    this.account = undefined;
    this.bankBranch = undefined;
    this.designCard = undefined;
    this.cardCreateSteps = [];
    this._accounts.drop();
    this._branches.drop();
  }

  /** A virtual card has no design and no branch, a school card nothing but the first step. */
  findStep(url: string): CardCreateStep | undefined {
    return this.cardCreateSteps.find((step) => step.url === url);
  }

  /** Whether the client has made every choice that comes before this step. */
  isReached(url: string): boolean {
    const before = this.cardCreateSteps.slice(0, this._indexOf(url));
    return before.every((step) => this._isChosen(step.url));
  }

  /** The address of the step after this one. */
  addressAfter(url: string): string {
    return this.addressOf(this.cardCreateSteps[this._indexOf(url) + 1]?.url);
  }

  addressOf(page: string, code = this.currentCardProduct?.CARD_PRODUCT_CODE): string {
    return `/cabinet/main/card/create/new/${encodeURIComponent(code ?? '')}/${page}`;
  }

  /** A step that is left backwards opens fresh next time; with the first one the order ends. */
  resetStep(url: string): void {
    if (url === CardCreateStepUrl.info) this.resetCurrentProduct();
    if (url === CardCreateStepUrl.design) this.designCard = undefined;
    if (url === CardCreateStepUrl.account) this.account = undefined;
    if (url === CardCreateStepUrl.branch) this.bankBranch = undefined;
    const step = this.findStep(url);
    if (step) step.model = undefined;
  }

  private _indexOf(url: string): number {
    return this.cardCreateSteps.findIndex((step) => step.url === url);
  }

  private _isChosen(url: string): boolean {
    if (url === CardCreateStepUrl.design) return !!this.designCard;
    if (url === CardCreateStepUrl.account) return !!this.account;
    return url !== CardCreateStepUrl.branch || !!this.bankBranch;
  }
}
