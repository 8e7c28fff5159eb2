import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { EMPTY, merge, Observable, timer } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { PaymentOrderNewFormModel } from '@bank/payment-orders/model/payment-order-new-form-model';
import { OrderAction } from '@bank/payment-orders/payment-order-base-manager';
import { PaymentOrderNewFormManagerService } from '@bank/payment-orders/payment-order-new-form-manager.service';
import { OrderCheck } from '@bank/payment-orders/widgets/order-flow-base';
import { PaymentOrderComponent } from '@bank/payment-orders/widgets/payment-order/payment-order';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { OrderTemplateFormModel } from '../../model/order-template-form-model';
import { NAMELESS } from '../../widgets/listed-template-name';
import { TEMPLATE_LIST } from '../../widgets/parent-page';
import { askBeforeLeaving, askToSave, tellCreated } from '../../widgets/save-dialogs';
import { savedTemplateNotice } from '../../widgets/tell-saved';
import { OrderTemplateFlow } from './order-template-flow';
import { OrderTemplateLayoutComponent } from './order-template-layout';

const NAME = 'Description';
const LONGEST_NAME = 50;
/** The bank reads a saved order in steps. The form appears when they are over, but no later than this. */
const PATIENCE = 3000;

/** The template of a payment by bank details, whose fields the bank decides. */
@Component({
  selector: 'payment-order-new-template',
  imports: [OrderTemplateLayoutComponent, PaymentOrderComponent, UiButtonComponent],
  template: `
    <order-template-layout [flow]="flow">
      @if (flow.form; as form) {
        <payment-order [model]="form" [fromTemplate]="!flow.isNew" />
      }
      <ng-container order-buttons>
        @if (flow.isNew) {
          <tv-ui-button [enabled]="canCreate" (onClick)="btnAction('create')"
            >Создать шаблон</tv-ui-button
          >
        } @else {
          <tv-ui-button [enabled]="canPay" (onClick)="pay()">К оплате</tv-ui-button>
          <tv-ui-button type="link" [enabled]="canSave || canResume" (onClick)="btnAction('edit')"
            >Сохранить</tv-ui-button
          >
        }
      </ng-container>
    </order-template-layout>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class PaymentOrderNewTemplateComponent {
  private readonly _modals = inject(ModalService);
  private readonly _manager = inject(PaymentOrderNewFormManagerService);
  private readonly _tellSaved = savedTemplateNotice();
  private _form?: OrderTemplateFormModel;
  /** Whether the template had a schedule before it was last saved. */
  private _wasPlanned = false;

  protected readonly flow = new OrderTemplateFlow({
    manager: this._manager,
    newForm: (isNew) => this._newForm(isNew),
    canSend,
    settle: (form) => form.settle(),
    check: (action) => this._check(action),
    saved: (form, action) => this._saved(form, action),
    settled: () => merge<unknown[]>(this._form?.settled$ ?? EMPTY, timer(PATIENCE)),
    prepared: (form) => form.DescriptionControl?.setValue(nameOf(form), true, false),
    nameField: NAME,
  });

  constructor() {
    onBack(() => this.onBack());
    inject(DestroyRef).onDestroy(() => this._manager.destroyModelSubscribers(this._form));
  }

  protected get canCreate(): boolean {
    const { form, template } = this.flow;
    return canSend(form) && form.isFilledForm && template.editModeFormValid;
  }

  protected get canPay(): boolean {
    const { form, template } = this.flow;
    // The saved schedule, whose day may be today or over, stops no payment by hand.
    return canSend(form) && form.Valid && (template.editModeFormValid || !template.IsChange);
  }

  /** Fields that are still to come are no change of the client's, and a save would lose them. */
  protected get canSave(): boolean {
    const { form, template } = this.flow;
    return (
      canSend(form) &&
      template.editModeFormValid &&
      (form.differentFromTemplate || template.IsChange)
    );
  }

  /** A schedule that the bank has stopped is saved again without a change. */
  protected get canResume(): boolean {
    const { form, template } = this.flow;
    return canSend(form) && !!template.PlanForm?.isStopped && template.editModeFormValid;
  }

  /** A changed template may be saved before it is paid; the payment then starts from the notice about that. */
  protected pay(): void {
    if (!this.canSave) return this.btnAction('pay');
    askToSave(this._modals, this._name).subscribe((isSaved) =>
      this.btnAction(isSaved ? 'edit' : 'pay'),
    );
  }

  protected btnAction(action: OrderAction, check?: () => undefined): void {
    this._wasPlanned = !!this.flow.template.DefPlan;
    this.flow.send(action, check);
  }

  /** Whether the screen may be left. A save goes at once, also with a schedule; closing the question leaves without one. */
  protected onBack(): boolean | Observable<boolean> {
    if (this.flow.isUnderWay()) return false;
    this._form?.compare();
    if (this.flow.isNew || !this.canSave) return true;
    return askBeforeLeaving(this._modals, this._name, () =>
      this.btnAction('edit', () => undefined),
    );
  }

  private get _name(): string {
    return this.flow.name || NAMELESS;
  }

  /** Without a schedule, a save needs no fee and no check. */
  private _check(action: OrderAction): OrderCheck | undefined {
    const { name, template } = this.flow;
    if (action !== 'pay' && !template.PlanForm) return undefined;
    return {
      Title: 'Проверьте введенные данные',
      name,
      amountName: 'Сумма',
      schedule: action === 'pay' ? undefined : template.PlanForm?.toCheckModel(),
      isStrict: true,
      omitsFeeId: true,
    };
  }

  private _saved(form: PaymentOrderNewFormModel, action: OrderAction): void {
    form.differentFromTemplate = false;
    if (action === 'create') {
      tellCreated(this._modals, this.flow.name);
      this.flow.parent.openWithNews();
      return;
    }
    // A schedule that has come or gone gives the template another identifier.
    const isSame = !!this.flow.template.PlanForm === this._wasPlanned;
    this._tellSaved({
      name: isSame ? 'Перейти к оплате' : 'Перейти к шаблонам',
      go: () => (isSame ? this.btnAction('pay') : this.flow.parent.openWithNews(TEMPLATE_LIST)),
      leave: () => this.flow.parent.openWithNews(),
    });
  }

  private _newForm(isNew: boolean): OrderTemplateFormModel {
    this._manager.destroyModelSubscribers(this._form);
    const form = (this._form = new OrderTemplateFormModel(isNew));
    form.DescriptionControl = new TextAreaControlModel(NAME, '', {
      label: 'Имя шаблона',
      maxLength: LONGEST_NAME,
      showSymbolsCount: false,
      customValidators: [FormValidators.minMaxLength(0, LONGEST_NAME)],
    });
    return form;
  }
}

/** The history calls an order by its purpose, which may be longer than a template's name. */
function nameOf(form: PaymentOrderNewFormModel): string | null | undefined {
  const name = form.DefModel?.Comment;
  return form.InitializedWithTemplate ? name : name?.slice(0, LONGEST_NAME);
}

/** Also while the bank looks at what has been entered last: a sending waits for that. */
function canSend(form: PaymentOrderNewFormModel | undefined): form is PaymentOrderNewFormModel {
  return !!form && (form.isSettled || form.isBeingChecked) && form.isEnoughValidToSave;
}
