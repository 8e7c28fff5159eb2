import { inject } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { FixedOrderManager } from '@bank/payment-orders/fixed-order-manager';
import { FixedOrderFormModel } from '@bank/payment-orders/model/fixed-order-form-model';
import { OrderAction } from '@bank/payment-orders/payment-order-base-manager';
import { TemplatePlanFormModel } from '../../model/template-plan-form-model';
import { pressOnEnter } from '../../widgets/press-on-enter';
import { OrderTemplateFlow } from './order-template-flow';

interface Options<Form extends FixedOrderFormModel> {
  manager: FixedOrderManager<Form>;
  newForm: () => Form;
  /** Whether the form says something else than the saved template. */
  isChanged: (form: Form) => boolean;
  /** The fee is asked for and the order is shown before it is paid. */
  checksPayments: boolean;
  startEditing?: (form: Form) => void;
}

/**
 * A template whose fields never change. A saved one opens for paying; "edit" in the address opens it
 * for changes. Made in the page's constructor.
 */
export class FixedOrderTemplate<Form extends FixedOrderFormModel> {
  readonly flow: OrderTemplateFlow<Form>;
  private readonly _modals = inject(ModalService);

  constructor(private readonly _options: Options<Form>) {
    const { manager, newForm } = _options;
    this.flow = new OrderTemplateFlow({
      manager,
      newForm,
      canSend: ({ Valid }) => Valid,
      check: (action) => (action === 'pay' && _options.checksPayments ? {} : undefined),
      saved: (_, action) => {
        this._modals.showSuccess(action === 'edit' ? 'Шаблон сохранен' : 'Шаблон создан');
        this.flow.parent.openWithNews();
      },
      prepared: (form, template) => this._setMode(form, template),
      modeChanged: (form, template) => this._setMode(form, template),
      nameField: 'Name',
    });
    onBack(() => !this.flow.isUnderWay());
    pressOnEnter(() => {
      if (this.canPress) this.press();
    });
  }

  /** What the main button does. */
  get action(): OrderAction {
    if (this.flow.isNew) return 'create';
    return this.flow.isEdit ? 'edit' : 'pay';
  }

  get buttonName(): string {
    return { create: 'Создать шаблон', edit: 'Сохранить', pay: 'Перевести' }[this.action];
  }

  get hasSchedule(): boolean {
    return this.action !== 'pay';
  }

  /** A wrong amount does not disable a save: the tap shows what is wrong with it. */
  get canPress(): boolean {
    const { form, template } = this.flow;
    if (!form) return false;
    if (this.action === 'pay') return form.Valid;
    const isValid =
      template.editModeFormValid &&
      form.Controls.every((control) => control === form.AmountControl || !control.errors);
    const hasNews = this.action === 'create' || template.IsChange || this._options.isChanged(form);
    return isValid && hasNews;
  }

  press(): void {
    const { action, flow } = this;
    if (!flow.form?.Valid) return flow.form?.markAsTouched();
    flow.send(action);
  }

  /** Only what is paid is bounded by the balance. */
  private _setMode(form: Form, template: TemplatePlanFormModel): void {
    const isPayment = this.action === 'pay';
    template.changeEditMode.next(this.flow.isEdit);
    if (this.flow.isEdit) this._options.startEditing?.(form);
    if (isPayment) return form.initializeValueChanges();
    form.amountChanges$.next();
    form.AmountControl?.replaceOptions({ maxValue: undefined });
    form.Form.updateValueAndValidity();
  }
}
