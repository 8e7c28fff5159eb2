import { computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { defer, delayWhen, map, Observable, of, switchMap, take, tap } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { busy } from '@bank/core/reactive/busy';
import { tracked } from '@bank/core/reactive/tracked';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { HttpError } from '@bank/core/requests/http-error';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';
import {
  OrderCheckOptions,
  paymentOrderCheck,
} from '@bank/payment-orders/model/payment-order-check';
import { PaymentOrderFormBase } from '@bank/payment-orders/model/payment-order-form-base';
import {
  OrderAction,
  PaymentOrderBaseManager,
} from '@bank/payment-orders/payment-order-base-manager';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { FeeAnswer } from '@bank/transfers/ask-fee';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { TransferConfirmationModalComponent } from '@bank/transfers/widgets/transfer-confirmation/transfer-confirmation-modal';
import { showTransferResult } from '@bank/transfers/widgets/transfer-result/transfer-result';
import { Load } from '@bank/ui-kit/load/load';
import { TemplatePlanFormModel } from '../../model/template-plan-form-model';
import { listedTemplateName, NAMELESS } from '../../widgets/listed-template-name';
import { parentPage } from '../../widgets/parent-page';
import { templateDeletion } from '../../widgets/template-deletion';

interface FlowOptions<Form extends PaymentOrderFormBase> {
  manager: PaymentOrderBaseManager<Form>;
  newForm: (isNew: boolean) => Form;
  /** Delivers when a form that was filled from a saved order may be seen. */
  settled?: (form: Form) => Observable<unknown>;
  /** Called with each form once it is filled. */
  prepared: (form: Form, template: TemplatePlanFormModel) => void;
  /** "edit" has come into the address of the open page, or has gone from it. */
  modeChanged?: (form: Form, template: TemplatePlanFormModel) => void;
  /** The form's field with the template's name. */
  nameField: string;
}

/** What the client has confirmed, and what the bank takes for it. */
export interface CheckedOrder {
  fee: FeeAnswer;
  request: PaymentOrderRequestModel;
}

/**
 * The way of a payment order's template through its screen: the form as the address names it, its
 * orders, and the way out. Made in the page's constructor; the page provides `TransferNavigationService`.
 */
export class OrderTemplateFlow<Form extends PaymentOrderFormBase> {
  /** The schedule that goes with the order, and the switch in front of it. */
  @tracked accessor template = new TemplatePlanFormModel();
  readonly prepared = new Load(() => this._prepare());
  /** From the tap to every end, through the check and the code. */
  readonly isUnderWay = busy();
  /** Also while an order is on its way that the client has left: a second one would not be sent. */
  readonly isBusy = computed(() => this.isUnderWay() || this._options.manager.isSending());
  readonly parent = parentPage();
  private readonly _delete = templateDeletion(this.parent);

  private readonly _route = inject(TransferNavigationService);
  private readonly _modals = inject(ModalService);
  private readonly _resolver = inject(TemplateRouteResolver);
  private readonly _untilSessionEnds = untilSessionEnds();
  private readonly _listedName: () => string | undefined;

  constructor(private readonly _options: FlowOptions<Form>) {
    const address = inject(ActivatedRoute);
    this._route.setRouteParams(address, true);
    address.fragment.pipe(takeUntilDestroyed()).subscribe((fragment) => {
      if ((fragment === 'edit') === this.isEdit) return;
      this._route.edit = !this.isEdit;
      if (this.form) _options.modeChanged?.(this.form, this.template);
    });
    this._listedName = listedTemplateName(this._route.TemplateId);
    this.prepared.load();
  }

  get form(): Form | undefined {
    return this.prepared.value();
  }

  get isNew(): boolean {
    return !this._route.TemplateId;
  }

  /** The address asks for the template to be edited. */
  get isEdit(): boolean {
    return this._route.edit;
  }

  get title(): string | undefined {
    if (this.isEdit) return 'Редактирование шаблона';
    if (this.isNew) return 'Шаблон перевода по реквизитам';
    return this.form ? this.form.DefModel?.Comment || NAMELESS : this._listedName();
  }

  get name(): string {
    return this.form?.getFormValue<string>(this._options.nameField) ?? '';
  }

  /** Sends one order, which is followed to its end also when the screen has gone. */
  send(order: (form: Form) => Observable<unknown>, done: (form: Form) => void): void {
    const { form } = this;
    if (!form || this.isBusy()) return;
    form.OutcomeUnknown = false;
    // The same form must not simply be sent again.
    const leaveInDoubt = (error?: unknown): void => {
      if (form.OutcomeUnknown || (error instanceof HttpError && error.OutcomeUnknown)) this.leave();
    };
    defer(() => order(form))
      .pipe(take(1), this._untilSessionEnds(), this.isUnderWay.during())
      .subscribe({
        next: () => done(form),
        error: (error: unknown) => {
          this._modals.showError(error);
          leaveInDoubt(error);
        },
        complete: () => leaveInDoubt(),
      });
  }

  /** What the client has confirmed goes as it was shown; without it, the form as it stands. */
  submit(
    form: Form,
    action: OrderAction,
    feeTranId?: string,
    confirmed?: PaymentOrderRequestModel,
  ): Observable<Form> {
    return this._options.manager.submit(form, action, this.template, feeTranId, confirmed);
  }

  /** Asks for the fee and shows the order. Delivers both when the client has agreed. */
  check(
    form: Form,
    options: (fee: FeeAnswer) => OrderCheckOptions,
    withTariffs = false,
  ): Observable<CheckedOrder> {
    const request = form.toModel();
    return this._options.manager.preCalcFee(form, request).pipe(
      switchMap((fee) => {
        const check = paymentOrderCheck(request, fee, options(fee));
        return askInModal(this._modals, TransferConfirmationModalComponent, [check, withTariffs], {
          heightModal: 'full',
        }).pipe(map(() => ({ fee, request })));
      }),
    );
  }

  async showPaid(form: Form): Promise<void> {
    if (!form.OperationModel) return;
    await showTransferResult(this._modals, form.OperationModel, form.InitializedWithTemplate);
    this.parent.open();
  }

  /** Back to where the template was opened; the list reads what has been saved anew. */
  leave(address?: string): void {
    this._resolver.refreshAllTemplates().subscribe();
    this.parent.open(address);
  }

  /** A saved schedule may have given the template another identifier than that of the address. */
  deleteTemplate(): void {
    this._delete(this.template.TemplateId ?? this._route.TemplateId, this.isUnderWay);
  }

  private _prepare(): Observable<Form> {
    const { manager, newForm, prepared, settled } = this._options;
    const { TemplateId, TransactionId, QueryParams } = this._route;
    const form = newForm(this.isNew);
    const template = new TemplatePlanFormModel(TemplateId);
    this.template = template;
    form.IsTemplate = true;
    form.TransactionId = TransactionId;
    const filled$ = TransactionId
      ? manager.initializeModelWithHistory(form, null)
      : TemplateId
        ? manager.initializeModelWithTemplate(form, null, template)
        : manager.initializeModel(form);
    return filled$.pipe(
      tap(() => {
        form.setQueryParams(QueryParams);
        prepared(form, template);
      }),
      delayWhen(() => (settled && (TransactionId || TemplateId) ? settled(form) : of(null))),
    );
  }
}
