import { effect, inject, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { delayWhen, Observable, tap, timer } from 'rxjs';
import { onBack } from '@bank/core/navigation/back-hooks';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { onEntry } from '@bank/core/navigation/on-entry';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { showTransferResult } from '@bank/transfers/widgets/transfer-result/transfer-result';
import { PaymentOrderFormBase } from '../model/payment-order-form-base';
import { OrderAction } from '../payment-order-base-manager';
import { OrderFlowBase, OrderFlowOptions } from '../widgets/order-flow-base';

const PAYMENTS = '/cabinet/payment';
const OWN_PAGES = '/cabinet/transfer/payment-order/';

interface PageOptions<Form extends PaymentOrderFormBase> extends OrderFlowOptions<Form> {
  newForm: () => Form;
  /** The client comes for another order, which another try to prepare it does not make. */
  begins?: (isRepeat: boolean) => void;
  /** Where a new payment may have been begun: the latest of these is where it ends. */
  starts?: readonly string[];
  /** For how long the prepared form stays hidden, in milliseconds. */
  hiddenFor?: (form: Form) => number;
}

/**
 * The way of one payment order through its page: a form for every entry, the fee, the client's
 * check, the order, its result, and the step back to where it was begun. Made in the page's
 * constructor; the page provides `TransferNavigationService`.
 */
export class OrderFlow<Form extends PaymentOrderFormBase> extends OrderFlowBase<Form> {
  private readonly _history = inject(RoutingState);
  private readonly _navigation = inject(NavController);
  private readonly _isPaid = signal(false);
  /** The order in the form is over, and so is the page, once the client is at it. */
  private readonly _isOver = signal(false);

  constructor(protected override readonly options: PageOptions<Form>) {
    super(options);
    const isHere = whileHere();
    effect(() => {
      if (!this._isOver() || !isHere()) return;
      this._isOver.set(false);
      untracked(() => this._leave());
    });
    onEntry((_, route) => {
      this.route.setRouteParams(route);
      this.begin();
    });
    onBack(() => !this.form?.Loading);
  }

  get isRepeat(): boolean {
    return !!this.route.TransactionId;
  }

  override get canSend(): boolean {
    return super.canSend && !this._isPaid();
  }

  /** A fresh form. */
  begin(): void {
    this._isPaid.set(false);
    this._isOver.set(false);
    this.options.begins?.(this.isRepeat);
    this.prepared.loadAnew();
  }

  protected override prepare(): Observable<Form> {
    const form = this.options.newForm();
    return this.fill(form).pipe(
      tap(() => form.OnAmountEnter.subscribe(() => this.send())),
      delayWhen(() => timer(this.options.hiddenFor?.(form) ?? 0)),
    );
  }

  protected override async succeed(form: Form, action: OrderAction): Promise<void> {
    if (action !== 'pay' || !form.OperationModel) {
      this.modals.showSuccess('Шаблон создан');
      return;
    }
    if (form === this.form) this._isPaid.set(true);
    await showTransferResult(this.modals, form.OperationModel);
    this._end(form);
  }

  protected override leaveInDoubt(form: Form, action: OrderAction): void {
    if (action === 'pay') this._end(form);
  }

  /** The client may have begun another order meanwhile, which stays. */
  private _end(form: Form): void {
    if (form === this.form) this._isOver.set(true);
  }

  /** Back to where the payment was begun. */
  private _leave(): void {
    const visited = this._history.getHistory();
    const opener =
      this.isRepeat && visited.findLast((url) => isInCabinet(url) && !url.startsWith(OWN_PAGES));
    if (opener) {
      void this._navigation.navigateBack(opener, { replaceUrl: true });
      return;
    }
    const start = this._history.getPureParentUrl(this.options.starts ?? []) ?? PAYMENTS;
    // From the main page they would go along with whatever is begun there next.
    const queryParams = start === PAYMENTS ? this.route.QueryParams : {};
    void this._navigation.navigateBack(start, { replaceUrl: true, queryParams });
  }
}
