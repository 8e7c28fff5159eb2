import { computed, effect, inject, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, delayWhen, EMPTY, map, Observable, of, switchMap, take, tap, timer } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { parseAmount } from '@bank/core/money/kopecks';
import { onBack } from '@bank/core/navigation/back-hooks';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { onEntry } from '@bank/core/navigation/on-entry';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { busy } from '@bank/core/reactive/busy';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { PageLeaving } from '@bank/operations/page-leaving';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { TransferConfirmationModalComponent } from '@bank/transfers/widgets/transfer-confirmation/transfer-confirmation-modal';
import { showTransferResult } from '@bank/transfers/widgets/transfer-result/transfer-result';
import { Load } from '@bank/ui-kit/load/load';
import { paymentOrderCheck } from '../model/payment-order-check';
import { PaymentOrderFormBase } from '../model/payment-order-form-base';
import { OrderAction, PaymentOrderBaseManager } from '../payment-order-base-manager';

const PAYMENTS = '/cabinet/payment';
const OWN_PAGES = '/cabinet/transfer/payment-order/';

interface FlowOptions<Form extends PaymentOrderFormBase> {
  manager: PaymentOrderBaseManager<Form>;
  /** The client comes for another order, which another try to prepare it does not make. */
  begins?: (isRepeat: boolean) => void;
  newForm: () => Form;
  /** Whether the order may be sent as it stands. */
  canSend: (form: Form) => boolean;
  /** Whether the check knows that the source holds too little, and begins with the tariffs. */
  isStrict?: boolean;
  /** Where a new payment may have been begun: the latest of these is where it ends. */
  starts?: readonly string[];
  /** Ends what is still under way in the form when the button is tapped. */
  settle?: (form: Form) => Observable<unknown>;
  /** For how long the prepared form stays hidden, in milliseconds. */
  hiddenFor?: (form: Form) => number;
}

/**
 * The way of one payment order through its page: a form for every entry, the fee, the client's
 * check, the order, its result, and the step back to where it was begun. Made in the page's
 * constructor; the page provides `TransferNavigationService`.
 */
export class OrderFlow<Form extends PaymentOrderFormBase> {
  readonly prepared = new Load(() => this._prepare());
  /** Also while an order is on its way that the client has left: a second one would not be sent. */
  readonly isBusy = computed(() => this._isUnderWay() || this._options.manager.isSending());
  /** Whose button is under way. */
  readonly action = signal<OrderAction>('pay');

  private readonly _route = inject(TransferNavigationService);
  private readonly _modals = inject(ModalService);
  private readonly _history = inject(RoutingState);
  private readonly _navigation = inject(NavController);
  private readonly _leaving = inject(PageLeaving);
  private readonly _untilSessionEnds = untilSessionEnds();
  /** From the tap to every end, through the check and the code. */
  private readonly _isUnderWay = busy();
  private readonly _isPaid = signal(false);
  /** The order in the form is over, and so is the page, once the client is at it. */
  private readonly _isOver = signal(false);

  constructor(private readonly _options: FlowOptions<Form>) {
    const isHere = whileHere();
    effect(() => {
      if (!this._isOver() || !isHere()) return;
      this._isOver.set(false);
      untracked(() => this._leave());
    });
    onEntry((_, route) => {
      this._route.setRouteParams(route);
      this.begin();
    });
    onBack(() => !this.form?.Loading);
  }

  get form(): Form | undefined {
    return this.prepared.value();
  }

  get isRepeat(): boolean {
    return !!this._route.TransactionId;
  }

  get canSend(): boolean {
    const { form } = this;
    return !!form && !this.isBusy() && !this._isPaid() && this._options.canSend(form);
  }

  /** A fresh form. */
  begin(): void {
    this._isPaid.set(false);
    this._isOver.set(false);
    this._options.begins?.(this.isRepeat);
    this.prepared.loadAnew();
  }

  /** Starts a sending, which is followed to its end also when the page has gone. */
  send(action: OrderAction = 'pay'): void {
    const { form } = this;
    if (!form || !this.canSend) return;
    const { settle, canSend, manager } = this._options;
    this.action.set(action);
    form.OutcomeUnknown = false;
    const isPayment = action === 'pay';
    const leaveInDoubt = (): void => {
      if (isPayment && form.OutcomeUnknown) this._end(form);
    };
    defer(() => (settle ? this._leaving.unlessLeft(settle(form)) : of(null)))
      .pipe(
        switchMap(() => {
          if (!canSend(form)) return EMPTY;
          // One request for the fee, the check and the order: the form may still change beneath them.
          const request = form.toModel();
          return manager.preCalcFee(form, request).pipe(map((fee) => ({ fee, request })));
        }),
        switchMap(({ fee, request }) => {
          const { isStrict } = this._options;
          const MoneyIsTight =
            isStrict && isPayment && form.isMoneyTight(parseAmount(fee.IssuerFee));
          const check = paymentOrderCheck(request, fee, { MoneyIsTight });
          return askInModal(this._modals, TransferConfirmationModalComponent, [
            check,
            isStrict,
          ]).pipe(
            switchMap(() => manager.submit(form, action, undefined, fee.TransactionId, request)),
          );
        }),
        take(1),
        this._untilSessionEnds(),
        this._isUnderWay.during(),
      )
      .subscribe({
        next: () => void this._succeed(form, action),
        error: (error: unknown) => {
          this._modals.showError(error);
          leaveInDoubt();
        },
        complete: leaveInDoubt,
      });
  }

  private _prepare(): Observable<Form> {
    const form = this._options.newForm();
    const { manager } = this._options;
    const { TransactionId, QueryParams } = this._route;
    form.TransactionId = TransactionId;
    const prepared$ = TransactionId
      ? manager.initializeModelWithHistory(form)
      : manager.initializeModel(form);
    return prepared$.pipe(
      tap(() => {
        form.setQueryParams(QueryParams);
        form.OnAmountEnter.subscribe(() => this.send());
      }),
      delayWhen(() => timer(this._options.hiddenFor?.(form) ?? 0)),
    );
  }

  private async _succeed(form: Form, action: OrderAction): Promise<void> {
    if (action !== 'pay' || !form.OperationModel) {
      this._modals.showSuccess('Шаблон создан');
      return;
    }
    if (form === this.form) this._isPaid.set(true);
    await showTransferResult(this._modals, form.OperationModel);
    this._end(form);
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
    const start = this._history.getPureParentUrl(this._options.starts ?? []) ?? PAYMENTS;
    // From the main page they would go along with whatever is begun there next.
    const queryParams = start === PAYMENTS ? this._route.QueryParams : {};
    void this._navigation.navigateBack(start, { replaceUrl: true, queryParams });
  }
}
