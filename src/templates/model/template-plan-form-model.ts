import { Subject, Subscription } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { TemplateModel } from './template-model';
import { TemplatePlanModel } from './template-plan-model';
import { TemplateTriggerFormModel } from './template-trigger-form-model';

const SWITCH = 'IsPlanned';
const PLAN = 'PlanForm';

/** The switch of a template's schedule, with the schedule's form behind it. */
export class TemplatePlanFormModel extends FormModel<PaymentOrderRequestModel> {
  /** The screen tells when it enters or leaves editing; either returns to what was saved. */
  readonly changeEditMode = new Subject<boolean>();
  @tracked accessor IsEditMode = false;
  /** The schedule is no longer the saved one. */
  @tracked accessor IsChange = false;
  @tracked accessor PlanForm: TemplateTriggerFormModel | undefined;
  /** The saved schedule. */
  DefPlan?: TemplatePlanModel;
  private _planChanges?: Subscription;

  constructor(public TemplateId?: string) {
    super(() => new PaymentOrderRequestModel());
    this._build();
    this.changeEditMode.subscribe((isEditMode) => {
      this.IsEditMode = isEditMode;
      this.resetForm();
    });
  }

  get editModeFormValid(): boolean {
    return this.Valid && (this.PlanForm?.Valid ?? true);
  }

  fromTemplate(template: Pick<TemplateModel, 'IsSchedule' | 'PlanModel'>): void {
    this._build();
    this.DefPlan = template.IsSchedule ? template.PlanModel : undefined;
    this._setPlanForm(undefined);
    this.resetForm();
    this.DefPlan = this.PlanForm?.toShownPlan();
  }

  /** Switches the schedule on: the given one, or a new one. */
  fromModelPlanned(plan?: TemplatePlanModel): void {
    const form = new TemplateTriggerFormModel();
    if (plan) form.fromModel(plan);
    this.setFormValue(SWITCH, true, false);
    this._setPlanForm(form);
  }

  resetForm(): void {
    if (this.DefPlan) this.fromModelPlanned(this.DefPlan);
    else this._setPlanForm(this.PlanForm);
    this.IsChange = false;
  }

  /** Writes the schedule, or the wish to cancel the saved one. */
  override updateModel(request: PaymentOrderRequestModel | null | undefined): void {
    if (!request) return;
    request.TemplateId = this.TemplateId;
    request.ScheduleAttributes = this.PlanForm?.toModel().toDto();
    request.IsDeletePlanned = this.PlanForm ? undefined : !!this.DefPlan;
  }

  protected override getControls(): ControlModel[] {
    return [
      new ToggleControlModel(SWITCH, false, {
        label: 'Задать периодичность',
        hint: 'Обеспечивает регулярное выполнение перевода с заданной периодичностью. \n\nОсуществим еще несколько попыток в последующие дни, в случае неудачного списания.',
      }),
    ];
  }

  private _build(): void {
    this.initialize();
    this.valueChanges<boolean>(SWITCH).subscribe((isPlanned) => {
      if (isPlanned === !!this.PlanForm) return;
      if (isPlanned) this.fromModelPlanned();
      else this._setPlanForm(undefined);
      this.IsChange = isPlanned || !!this.DefPlan;
    });
  }

  /** Only while it is edited does the schedule count for the group. */
  private _setPlanForm(form: TemplateTriggerFormModel | undefined): void {
    this._planChanges?.unsubscribe();
    this.PlanForm = form;
    if (form && this.IsEditMode) this.Form.setControl(PLAN, form.Form);
    else this.Form.removeControl(PLAN);
    this._planChanges = form?.Form.valueChanges.subscribe(() => {
      if (this.DefPlan) this.IsChange = form.differsFrom(this.DefPlan);
    });
  }
}
