import { computed, inject, signal } from '@angular/core';
import { filter, Observable, of, switchMap, tap } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalHeight, ModalService } from '@bank/core/modal/modal.service';
import { parseAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { PageLeaving } from '@bank/operations/page-leaving';
import { Sending } from '@bank/operations/sending';
import { TemplatePlanFormModel } from '@bank/templates/model/template-plan-form-model';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { TransferConfirmationModalComponent } from '@bank/transfers/widgets/transfer-confirmation/transfer-confirmation-modal';
import { Load } from '@bank/ui-kit/load/load';
import { OrderCheckOptions, paymentOrderCheck } from '../model/payment-order-check';
import { PaymentOrderFormBase } from '../model/payment-order-form-base';
import { OrderAction, PaymentOrderBaseManager } from '../payment-order-base-manager';

/** How an order is shown with its fee before it goes. */
export interface OrderCheck extends OrderCheckOptions {
  /** The check knows that the source holds too little, and begins with the tariffs. */
  isStrict?: boolean;
  /** The payment doesn't name the transaction under which the bank has told its fee. */
  omitsFeeId?: boolean;
}

export interface OrderFlowOptions<Form extends PaymentOrderFormBase> {
  manager: PaymentOrderBaseManager<Form>;
  /** Whether the order may be sent as it stands. */
  canSend: (form: Form) => boolean;
  /** Ends what is still under way in the form when the button is tapped. */
  settle?: (form: Form) => Observable<unknown>;
  /** Nothing for an order that goes at once. */
  check?: (action: OrderAction) => OrderCheck | undefined;
}

/** The way of a payment order through its page, and of a template through its own: the form, the fee, the check, the order. */
export abstract class OrderFlowBase<Form extends PaymentOrderFormBase> {
  /** The schedule of a template, and the switch in front of it. */
  @tracked accessor template = new TemplatePlanFormModel();
  readonly prepared = new Load(() => this.prepare());
  private readonly _sending = new Sending();
  /** From the tap to every end, through the check and the code. */
  readonly isUnderWay = this._sending.isUnderWay;
  /** Whose button is under way. */
  readonly action = signal<OrderAction>('pay');
  /** Also while an order is on its way that the client has left: a second one would not be sent. */
  readonly isBusy = computed(() => this.isUnderWay() || this.options.manager.isSending());

  protected readonly route = inject(TransferNavigationService);
  protected readonly modals = inject(ModalService);
  protected readonly checkHeight: ModalHeight = 'auto';
  private readonly _leaving = inject(PageLeaving);

  constructor(protected readonly options: OrderFlowOptions<Form>) {}

  get form(): Form | undefined {
    return this.prepared.value();
  }

  get canSend(): boolean {
    return !!this.form && !this.isBusy() && this.options.canSend(this.form);
  }

  /** Starts a sending, which is followed to its end also when the page has gone. */
  send(action: OrderAction = 'pay', check = this.options.check): void {
    const { form } = this;
    if (!form || !this.canSend) return;
    const { settle, canSend } = this.options;
    const look = check ? check(action) : {};
    this.action.set(action);
    this._sending.follow(
      form,
      () => {
        const settled$ = settle?.(form) ?? of(null);
        // Without a check, the tap was the client's last word: leaving calls nothing off.
        return (look ? this._leaving.unlessLeft(settled$) : settled$).pipe(
          filter(() => canSend(form)),
          switchMap(() => this._submit(form, action, look)),
        );
      },
      () => this.succeed(form, action),
      () => this.leaveInDoubt(form, action),
    );
  }

  protected abstract prepare(): Observable<Form>;
  protected abstract succeed(form: Form, action: OrderAction): void;
  /** The reply is lost, and the client has been told. */
  protected abstract leaveInDoubt(form: Form, action: OrderAction): void;

  /** Fills a new form as the address says: from a past order, from a template, or from nothing. */
  protected fill(form: Form): Observable<Form> {
    const { manager } = this.options;
    const { TemplateId, TransactionId, QueryParams } = this.route;
    const template = (this.template = new TemplatePlanFormModel(TemplateId));
    form.TransactionId = TransactionId;
    const filled$ = TransactionId
      ? manager.initializeModelWithHistory(form)
      : TemplateId
        ? manager.initializeModelWithTemplate(form, null, template)
        : manager.initializeModel(form);
    return filled$.pipe(tap(() => form.setQueryParams(QueryParams)));
  }

  /** What the client has confirmed goes as it was shown; without a check, the form as it stands. */
  private _submit(form: Form, action: OrderAction, look?: OrderCheck): Observable<Form> {
    const { manager } = this.options;
    if (!look) return manager.submit(form, action, this.template);
    const { isStrict = false, omitsFeeId } = look;
    // One request for the fee, the check and the order: the form may still change beneath them.
    const request = form.toModel();
    return manager.preCalcFee(form, request).pipe(
      switchMap((fee) => {
        const shown = paymentOrderCheck(request, fee, look);
        shown.MoneyIsTight =
          isStrict && action === 'pay' && form.isMoneyTight(parseAmount(fee.IssuerFee));
        const feeId = omitsFeeId ? undefined : fee.TransactionId;
        return askInModal(this.modals, TransferConfirmationModalComponent, [shown, isStrict], {
          heightModal: this.checkHeight,
        }).pipe(switchMap(() => manager.submit(form, action, this.template, feeId, request)));
      }),
    );
  }
}
