import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, defer, EMPTY, map, Observable, of, switchMap, tap } from 'rxjs';
import { throwIfEmpty, timeout } from 'rxjs';
import { addAmounts } from '@bank/core/money/kopecks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { pathOf } from '@bank/core/navigation/on-display';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { HttpError } from '@bank/core/requests/http-error';
import { FieldDisplayType } from '@bank/forms/model/control-type';
import { SubPaymentControlModel } from '@bank/forms/model/sub-payment-control-model';
import { HistoryService } from '@bank/history/history.service';
import { pairsOf } from '@bank/history/model/details-table-row';
import { VendorPaymentRecord } from '@bank/history/model/vendor-records';
import { StatementService } from '@bank/history/statement.service';
import { OperationManagerService } from '@bank/operations/operation-manager.service';
import { OrderOutcome } from '@bank/operations/order-guard';
import { UnknownTemplateAdvice } from '@bank/operations/unknown-template-advice';
import { VendorTemplateModel } from '@bank/templates/model/vendor-template-model';
import { TemplateService } from '@bank/templates/template.service';
import { MultiStepPaymentFormModel } from './model/multi-step-payment-form-model';
import { FIRST_STEP } from './model/multi-step-vendor-model';
import { PaymentAction } from './model/payment-confirmation-data';
import { PaymentFormModel } from './model/payment-form-model';
import { marksOf } from './model/payment-outcome';
import { ExecutionReply } from './model/payment-replies';
import { asTemplateForm } from './model/template-form';
import { VendorModel } from './model/vendor-model';
import { VendorAttribute, VendorPaymentModel } from './model/vendor-payment-model';
import { PaymentService } from './payment.service';
import { PaymentCheckService } from './payment-check.service';
import { PaymentStateKey, PaymentStateStore } from './payment-state-store';
import { TemplateSavingManagerService } from './template-saving-manager.service';

const NoTemplateText = 'Платёж этому получателю нельзя сохранить как шаблон';

/** A template or a past operation that a form is filled from. */
export interface PaymentSource {
  Amount?: number | string;
  Comment?: string;
  Currency?: string;
  SourceAccount?: string;
  VendorAttributes?: VendorAttribute[];
  /** By it the vendor-payments service knows an operation of the statement. */
  AnywayId?: string;
}

export interface SubmitOptions {
  /** Order the messages about an autopayment's account along with it. */
  addNotification?: boolean;
}

/** Leads a payment to a vendor from its first step to the bank's answer. All state lies on the form. */
@Service()
export class PaymentManagerService extends OperationManagerService<PaymentFormModel> {
  readonly isSending = this.guard.isBusy;

  private readonly _payments = inject(PaymentService);
  private readonly _checks = inject(PaymentCheckService);
  private readonly _saving = inject(TemplateSavingManagerService);
  private readonly _templates = inject(TemplateService);
  private readonly _history = inject(HistoryService);
  private readonly _statements = inject(StatementService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _router = inject(Router);
  private readonly _goBack = inject(GoBackEventService);

  /** Step one of the form's vendor. A vendor with steps gets a form of its own, in place of this one. */
  initOperation(form: PaymentFormModel): Observable<PaymentFormModel> {
    return defer(() => {
      const scanned = this._payments.qrModel;
      this._payments.qrModel = undefined;
      if (scanned?.Id === form.TargetId) return this._initFromCode(form, scanned);
      if (form.Prefilled) {
        form.initStepTwo();
        return of(form);
      }
      return this._payments.getVendorData(form.TargetId).pipe(
        switchMap((vendor) => {
          this._state.put(PaymentStateKey.paymentTitle, vendor.ParentTitle);
          this._payments.CurrentStep.next(FIRST_STEP);
          if (vendor.IsSupportRequestRSTEP) return this._checks.startSteps(form, vendor);
          form.initStepOne(vendor);
          return of(form);
        }),
      );
    });
  }

  /** Gives the form on step two. When its vendor fails, that is told, the page is left, and the stream just ends. */
  initializeModelWithTemplate(form: PaymentFormModel): Observable<PaymentFormModel> {
    const id = (form.TemplateId ?? '').replace(/#edit/i, '');
    const page = pathOf(this._router.url);
    return this._templates.getDetailedTemplateById(id, 'payment', true).pipe(
      switchMap((template) => {
        if (!(template instanceof VendorTemplateModel)) throw HttpError.create('Шаблон не найден');
        return this._initFromTemplate(form, template).pipe(
          catchError((error: unknown) => {
            // The step back would be taken from whatever page the client has gone to.
            if (pathOf(this._router.url) !== page) throw error;
            const dialog = this.modalService.showError(error);
            dialog?.instance.close.subscribe(() => setTimeout(() => this._goBack.goBack()));
            return EMPTY;
          }),
        );
      }),
    );
  }

  /** Step one, filled from a past payment; step two for a template of the payment just made. */
  initializeModelWithHistory(form: PaymentFormModel): Observable<PaymentFormModel> {
    // It stays there: the form may have to be built again.
    const paid = this._state.peek<PaymentFormModel>(PaymentStateKey.paymentModel);
    if (
      form.IsTemplate &&
      paid?.OperationModel &&
      // One in steps can't be a template: the way of any other past payment says so.
      !paid.isSupportRequestRSTEP &&
      idsOf(paid) === idsOf(form)
    ) {
      return this._initFromPaid(form, paid, paid.OperationModel);
    }
    const [id = ''] = idsOf(form).split(',');
    if (this._router.routerState.snapshot.root.queryParams['type'] === 'payment-VX') {
      // So does this: the form is to name the same account then.
      const opened = this._state.peek<PaymentSource>(PaymentStateKey.statementItem);
      const source = opened?.AnywayId === id ? opened : {};
      return this._initFromPast(form, source, this._statements.getDataVX(id));
    }
    return this._history.getById(id).pipe(
      switchMap((operation) => {
        const paymentId = operation.VendorAttributes?.find(({ Name }) => Name === 'ANYWAY_ID');
        const record$ = this._statements.getDataVX(paymentId?.Value ?? '');
        return this._initFromPast(form, operation, record$);
      }),
    );
  }

  /** The vendor's check, which opens step two. */
  getMorePaymentInfo(form: PaymentFormModel, byQr?: boolean): Observable<PaymentFormModel> {
    return this._checks.check(form, byQr);
  }

  fillFormAmountControl(form: MultiStepPaymentFormModel): Observable<MultiStepPaymentFormModel> {
    return this._checks.addAmount(form);
  }

  getNextMultiStepFormsConstructor(
    form: MultiStepPaymentFormModel,
  ): Observable<MultiStepPaymentFormModel> {
    return this._checks.nextStep(form);
  }

  setMultiStepFormByStep(form: MultiStepPaymentFormModel, step: string): void {
    this._checks.backToStep(form, step);
  }

  setInitStateRegularForm(form: PaymentFormModel): void {
    form.revertFormToInitStep();
    form.fillPrefilledFormByStep(FIRST_STEP);
    form.resetHeaderFields();
  }

  setPrefilledValuesByStep(form: PaymentFormModel, step: string): void {
    form.setPrefilledFormByStep(step);
    if (step === FIRST_STEP && form instanceof MultiStepPaymentFormModel) form.saveHeaderFields();
  }

  /**
   * Sends at once, under the guard. Delivers the form when the bank has approved a single payment or
   * a save, and whatever became of several bills: the marks on the requests tell the rest.
   */
  submit(
    form: PaymentFormModel,
    mode: PaymentAction = 'pay',
    { addNotification }: SubmitOptions = {},
  ): Observable<PaymentFormModel> {
    if (mode === 'pay') return this._pay(form);
    const isAuto = form.isAutoPayment && mode !== 'edit_and_pay';
    return this.guard
      .send(() => this._saving.save(form, isAuto, addNotification), {
        ...this._guarding(form),
        movesMoney: false,
        unknownAdvice: UnknownTemplateAdvice,
      })
      .pipe(switchMap(() => (mode === 'edit_and_pay' ? this._pay(form) : of(reloaded(form)))));
  }

  /** Every bill is an order of its own, and none stops another. */
  sendFormMultiPayment(form: PaymentFormModel): Observable<PaymentFormModel> {
    const bills = form.FilledSubPayments;
    const requests = form.toMultiPaymentModels();
    const orders = requests.map(
      (request, index) => () =>
        this._payments.executePaymentWithVX(request, form.toMultiPaymentVXModel(bills[index])),
    );
    return this.guard.sendEach(orders, { ...this._guarding(form), tellsUnknown: false }).pipe(
      map((outcomes) => {
        requests.forEach((request, index) => {
          Object.assign(request, billOutcome(outcomes[index]));
          request.VendorAttributes = bills[index].toVendorAttributes();
        });
        form.TransactionId = form.toModel().TransactionId = undefined;
        form.TransactionIds = requests.map(({ TransactionId }) => TransactionId);
        return reloaded(form);
      }),
    );
  }

  setModelFields(source: PaymentSource, fields?: Record<string, string>): VendorPaymentModel {
    const { Amount, Comment, SourceAccount, Currency, VendorAttributes = [] } = source;
    const takesFields = fields && !(source instanceof VendorTemplateModel);
    return Object.assign(new VendorPaymentModel(), {
      Amount: Amount?.toString(),
      Comment,
      SourceAccount,
      Currency,
      VendorAttributes: takesFields ? pairsOf(fields) : VendorAttributes,
    });
  }

  private _pay(form: PaymentFormModel): Observable<PaymentFormModel> {
    // Building the requests anew would take those on their way from under the result.
    if (this.guard.isBusy()) return EMPTY;
    if (form.OperationModel) form.OperationModel.TimeStart = new Date();
    return form.IsMultiPayment ? this.sendFormMultiPayment(form) : this._paySingle(form);
  }

  private _paySingle(form: PaymentFormModel): Observable<PaymentFormModel> {
    const { TotalSum, CommissionSum } = form;
    const request = form.toModel();
    return this.guard
      .send(
        () => this._payments.executePaymentWithVX(request, form.toVXModel()),
        this._guarding(form),
      )
      .pipe(
        tap({
          error: ({ OutcomeUnknown = false }: HttpError) => {
            form.OutcomeUnknown = OutcomeUnknown;
            Object.assign(request, { Failed: !OutcomeUnknown, Waiting: false, OutcomeUnknown });
          },
        }),
        map((reply) => {
          form.OutcomeUnknown = false;
          form.TransactionId = request.TransactionId = reply.responseIb?.TransactionId;
          reloaded(form);
          // The result shows what was confirmed, not what was typed; a template's request keeps the fee in it.
          const amount = request.TemplateId ? TotalSum : addAmounts(TotalSum, -CommissionSum);
          Object.assign(request, marksOf(reply), { Amount: amount.toFixed(2) });
          return form;
        }),
      );
  }

  private _guarding(form: PaymentFormModel) {
    return { form, stale: () => this.refreshTransactionHistory.next() };
  }

  /**
   * A code that has filled every field goes straight to the check. However that fails, the filled
   * form is shown: the code is used up, and a retry of the page would open an empty one. A vendor
   * with steps may take no other way than them.
   */
  private _initFromCode(form: PaymentFormModel, vendor: VendorModel): Observable<PaymentFormModel> {
    this._payments.qrData = undefined;
    form.initStepOne(vendor);
    const toStepOne = () =>
      vendor.IsSupportRequestRSTEP ? this._checks.startSteps(form, vendor) : of(form);
    // Whose the account is may have to be chosen first: the page asks.
    if (!form.Valid || vendor.billsHomes) return toStepOne();
    form.Initialized = false;
    form.setPrefilledFormByStep(FIRST_STEP);
    return this.getMorePaymentInfo(form, true).pipe(
      timeout({ first: GIVE_UP_AFTER }),
      throwIfEmpty(),
      catchError(() => {
        form.Initialized = true;
        return toStepOne();
      }),
    );
  }

  private _initFromTemplate(
    form: PaymentFormModel,
    template: VendorTemplateModel,
  ): Observable<PaymentFormModel> {
    const isAuto = template.AutoPaymentInfo.PaymentType > 0;
    form.TargetId = template.VendorId;
    form.isAutoPayment = isAuto;
    const own = asTemplateForm(form);
    if (own) Object.assign(own, { Comment: template.Comment, isAutoPaymentDef: isAuto });
    return this.initializeModel(form).pipe(
      switchMap((built) => {
        const request = this.setModelFields(template);
        request.VendorAttributes = request.VendorAttributes.map((attribute) =>
          isWithheld(built, attribute.Name) ? { ...attribute, Value: '' } : attribute,
        );
        built.fromModel(request, true);
        if (isAuto) asTemplateForm(built)?.fromModelPlanned?.(template.AutoPaymentInfo);
        return this.getMorePaymentInfo(built);
      }),
    );
  }

  private _initFromPaid(
    form: PaymentFormModel,
    paid: PaymentFormModel,
    vendor: VendorModel,
  ): Observable<PaymentFormModel> {
    form.TargetId = paid.TargetId;
    form.initStepOne(vendor);
    const request = paid.toModel(true);
    // Paid from a template, it makes another one.
    form.fromModel({ ...request, TemplateId: undefined }, true);
    return this.getMorePaymentInfo(form).pipe(
      tap(() => {
        for (const former of paid.SubPayments) {
          const bill = sameBill(form.SubPayments, former);
          if (!bill) continue;
          bill.deleted = former.deleted;
          bill.setValue(former.CurrentValue);
        }
      }),
    );
  }

  /** The amount is not taken over: the vendor's next check tells what is due. */
  private _initFromPast(
    form: PaymentFormModel,
    source: PaymentSource,
    record$: Observable<VendorPaymentRecord>,
  ): Observable<PaymentFormModel> {
    return record$.pipe(
      switchMap(({ VendorAccountVX = '', VendorAttributes }) => {
        form.TargetId = VendorAccountVX;
        return this.initializeModel(form).pipe(
          tap((built) => {
            // The history offers a template of each payment: it doesn't know whose form comes in steps.
            if (form.IsTemplate && !built.IsTemplate) throw HttpError.create(NoTemplateText);
            const fields = Object.entries(VendorAttributes?.Properties ?? {}).filter(
              ([name]) => !isWithheld(built, name, { isRepeat: true }),
            );
            built.fromModel(this.setModelFields(source, Object.fromEntries(fields)), false, true);
          }),
        );
      }),
    );
  }
}

/** Hidden and unprinted fields belong to the one payment that they were made for. */
function isWithheld(
  { OperationModel }: PaymentFormModel,
  name: string,
  { isRepeat = false } = {},
): boolean {
  // Without its holder, an account of several homes would be paid for the first of them.
  if (name === 'FIO' && OperationModel?.billsHomes) return false;
  const field = OperationModel?.Fields.find(({ Name }) => Name === name);
  // Whose the account is, the vendor tells anew: the client may enter another one.
  const isTold = isRepeat && field?.DisplayType === FieldDisplayType.READ_ONLY;
  return !!field && (field.DontShow || field.DontTicket || isTold);
}

function idsOf({ IsMultiPayment, TransactionIds, TransactionId }: PaymentFormModel): string {
  return (IsMultiPayment ? TransactionIds : [TransactionId]).filter(Boolean).join(',');
}

/** By its service, then by its place: a vendor may no longer list what has just been paid. */
function sameBill(
  bills: readonly SubPaymentControlModel[],
  { FullName, Account, Name }: SubPaymentControlModel,
): SubPaymentControlModel | undefined {
  const matching = bills.filter((bill) => bill.FullName === FullName && bill.Account === Account);
  return matching.find((bill) => bill.Name === Name) ?? matching.at(0);
}

function billOutcome(outcome: OrderOutcome<ExecutionReply>): Partial<VendorPaymentModel> {
  if (outcome.kind === 'refused') return { Failed: true, Refusal: outcome.error.ErrorText };
  if (outcome.kind !== 'done') return { OutcomeUnknown: true };
  return { ...marksOf(outcome.value), TransactionId: outcome.value.responseIb?.TransactionId };
}

function reloaded(form: PaymentFormModel): PaymentFormModel {
  form.fromModel(form.enrichModel(form.toModel()));
  form.changedControls$.next();
  return form;
}
