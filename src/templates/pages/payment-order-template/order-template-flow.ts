import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { delayWhen, Observable, of, tap } from 'rxjs';
import { PaymentOrderFormBase } from '@bank/payment-orders/model/payment-order-form-base';
import { OrderAction } from '@bank/payment-orders/payment-order-base-manager';
import { OrderFlowBase, OrderFlowOptions } from '@bank/payment-orders/widgets/order-flow-base';
import { showTransferResult } from '@bank/transfers/widgets/transfer-result/transfer-result';
import { TemplatePlanFormModel } from '../../model/template-plan-form-model';
import { listedTemplateName, NAMELESS } from '../../widgets/listed-template-name';
import { parentPage } from '../../widgets/parent-page';
import { templateDeletion } from '../../widgets/template-deletion';

interface TemplateOptions<Form extends PaymentOrderFormBase> extends OrderFlowOptions<Form> {
  newForm: (isNew: boolean) => Form;
  /** Delivers when a form that was filled from a saved order may be seen. */
  settled?: (form: Form) => Observable<unknown>;
  /** Called with each form once it is filled. */
  prepared: (form: Form, template: TemplatePlanFormModel) => void;
  /** "edit" has come into the address of the open page, or has gone from it. */
  modeChanged?: (form: Form, template: TemplatePlanFormModel) => void;
  /** The template, or its changes, are saved. */
  saved: (form: Form, action: OrderAction) => void;
  /** The form's field with the template's name. */
  nameField: string;
}

/**
 * The way of a payment order's template through its screen: the form as the address names it, its
 * orders, and the way out. Made in the page's constructor; the page provides `TransferNavigationService`.
 */
export class OrderTemplateFlow<Form extends PaymentOrderFormBase> extends OrderFlowBase<Form> {
  readonly parent = parentPage();
  protected override readonly checkHeight = 'full';

  private readonly _delete = templateDeletion(this.parent);
  private readonly _listedName: () => string | undefined;

  constructor(protected override readonly options: TemplateOptions<Form>) {
    super(options);
    const address = inject(ActivatedRoute);
    this.route.setRouteParams(address, true);
    address.fragment.pipe(takeUntilDestroyed()).subscribe((fragment) => {
      if ((fragment === 'edit') === this.isEdit) return;
      this.route.edit = !this.isEdit;
      if (this.form) options.modeChanged?.(this.form, this.template);
    });
    this._listedName = listedTemplateName(this.route.TemplateId);
    this.prepared.load();
  }

  get isNew(): boolean {
    return !this.route.TemplateId;
  }

  /** The address asks for the template to be edited. */
  get isEdit(): boolean {
    return this.route.edit;
  }

  get title(): string | undefined {
    if (this.isEdit) return 'Редактирование шаблона';
    if (this.isNew) return 'Шаблон перевода по реквизитам';
    return this.form ? this.form.DefModel?.Comment || NAMELESS : this._listedName();
  }

  get name(): string {
    return this.form?.getFormValue<string>(this.options.nameField) ?? '';
  }

  /** A saved schedule may have given the template another identifier than that of the address. */
  deleteTemplate(): void {
    this._delete(this.template.TemplateId ?? this.route.TemplateId, this.isUnderWay);
  }

  protected override prepare(): Observable<Form> {
    const { newForm, prepared, settled } = this.options;
    const { TemplateId, TransactionId } = this.route;
    const form = newForm(this.isNew);
    form.IsTemplate = true;
    return this.fill(form).pipe(
      tap(() => prepared(form, this.template)),
      delayWhen(() => (settled && (TransactionId || TemplateId) ? settled(form) : of(null))),
    );
  }

  protected override async succeed(form: Form, action: OrderAction): Promise<void> {
    if (action !== 'pay') return this.options.saved(form, action);
    if (!form.OperationModel) return;
    await showTransferResult(this.modals, form.OperationModel, form.InitializedWithTemplate);
    this.parent.open();
  }

  /** The same form must not simply be sent again. */
  protected override leaveInDoubt(): void {
    this.parent.openWithNews();
  }
}
