import { inject } from '@angular/core';
import { Observable, switchMap, tap } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { HistoryService } from '@bank/history/history.service';
import {
  OperationManagerService,
  OperationParams,
} from '@bank/operations/operation-manager.service';
import { PageLeaving } from '@bank/operations/page-leaving';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { ProductService } from '@bank/products/product.service';
import { PaymentOrderTemplateModel } from '@bank/templates/model/payment-order-template-model';
import { tellingOfCancelledSchedule } from '@bank/templates/model/schedule-cancelled';
import { TemplatePlanFormModel } from '@bank/templates/model/template-plan-form-model';
import { TemplateService } from '@bank/templates/template.service';
import { FeeAnswer } from '@bank/transfers/ask-fee';
import { unscheduledTemplateId } from '@bank/transfers/model/transfer-order';
import { PastOrder, requestOf } from './model/past-order';
import { PaymentOrderFormBase } from './model/payment-order-form-base';
import { PaymentOrderService } from './payment-order.service';

/** To pay; to save a new template; to save a changed one. */
export type OrderAction = 'pay' | 'create' | 'edit';

/** What the flows of all payment orders share. All that is known of one order stands in its form. */
export abstract class PaymentOrderBaseManager<
  Form extends PaymentOrderFormBase,
> extends OperationManagerService<Form> {
  /** An order is on its way, perhaps one whose form has been left. */
  readonly isSending = this.guard.isBusy;
  /** Screens set it while they wait for the manager. */
  @tracked accessor loading = false;

  protected readonly orders = inject(PaymentOrderService);
  protected readonly products = inject(ProductService);
  private readonly _history = inject(HistoryService);
  private readonly _templates = inject(TemplateService);
  private readonly _leaving = inject(PageLeaving);

  /** Fills the form from the past operation that its `TransactionId` names. */
  override initializeModelWithHistory(
    form: Form,
    _params?: OperationParams | null,
  ): Observable<Form> {
    return this._history.getById(form.TransactionId ?? '').pipe(
      switchMap((operation) => {
        // The new order gets a number of its own.
        form.TransactionId = undefined;
        return this.initializeWith(form, operation);
      }),
    );
  }

  /** Fills the form from the template that `templateForm` names, and that one with the template's schedule. */
  override initializeModelWithTemplate(
    form: Form,
    _params?: OperationParams | null,
    templateForm?: TemplatePlanFormModel,
  ): Observable<Form> {
    const id = templateForm?.TemplateId ?? form.TemplateId ?? '';
    return this._templates.getDetailedTemplateById(id, 'payment-order', true).pipe(
      switchMap((template: PaymentOrderTemplateModel) => {
        form.TemplateId = id;
        form.InitializedWithTemplate = true;
        return this.initializeWith(form, template).pipe(
          tap(() => templateForm?.fromTemplate(template)),
        );
      }),
    );
  }

  /** What the bank will take for the order, and the number under which it remembers that. */
  preCalcFee(form: Form, request = form.toModel()): Observable<FeeAnswer> {
    return this._leaving.unlessLeft(this.orders.preCalcFee(request));
  }

  /**
   * Sends at once, and delivers the form when the bank has approved. What the client has confirmed
   * goes as it was shown; without it, the form as it stands.
   */
  submit(
    form: Form,
    action: OrderAction = 'pay',
    templateForm = new TemplatePlanFormModel(),
    feeTranId?: string,
    confirmed?: PaymentOrderRequestModel,
  ): Observable<Form> {
    form.IsConfirm = false;
    if (action === 'pay') {
      const pay = () => this.orders.executePayment(confirmed ?? form.toModel(), feeTranId);
      return this.sendForm(form, pay).pipe(tap(() => keepConfirmed(form, confirmed)));
    }
    const save = (): Observable<Form> => this._save(form, templateForm, confirmed);
    if (!templateForm.toModel().IsDeletePlanned) return save();
    const { TemplateId = '' } = templateForm;
    const cancel = () => this.orders.deletePlannedTemplate(TemplateId);
    return this.cancelSchedule(form, cancel, () => this.orders.forgetTemplates()).pipe(
      switchMap(() => {
        templateForm.TemplateId = unscheduledTemplateId(TemplateId);
        templateForm.DefPlan = undefined;
        return save().pipe(tellingOfCancelledSchedule());
      }),
    );
  }

  setModelFields(record: PastOrder): PaymentOrderRequestModel {
    return requestOf(record);
  }

  /** Prepares the form and fills it from a record. */
  protected abstract initializeWith(form: Form, record: PastOrder): Observable<Form>;

  private _save(
    form: Form,
    templateForm: TemplatePlanFormModel,
    confirmed?: PaymentOrderRequestModel,
  ): Observable<Form> {
    const send = () => {
      const { TemplateId, ScheduleAttributes } = templateForm.toModel();
      form.TemplateId = TemplateId;
      const request = confirmed ?? form.toModel();
      return this.orders.saveTemplate(Object.assign(request, { TemplateId, ScheduleAttributes }));
    };
    return this.sendForm(form, send, { isTemplate: true }).pipe(
      tap({
        next: () => {
          keepConfirmed(form, confirmed);
          templateForm.PlanForm?.resume();
          templateForm.DefPlan = templateForm.PlanForm?.toModel();
          templateForm.IsChange = false;
        },
        finalize: () => this.orders.forgetTemplates(),
      }),
    );
  }
}

/** The result and later comparisons are about what has gone, not about what the form says by now. */
function keepConfirmed(form: PaymentOrderFormBase, confirmed?: PaymentOrderRequestModel): void {
  if (!confirmed || !form.OperationModel) return;
  confirmed.TransactionId = form.TransactionId;
  form.OperationModel.RequestModel = confirmed;
  form.fromModel(confirmed);
}
