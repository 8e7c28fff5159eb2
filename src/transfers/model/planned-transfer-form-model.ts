import { debounceTime, startWith, Subject, Subscription } from 'rxjs';
import { compareAmounts } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { AmountSource } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { SourceProduct } from '@bank/operations/transfer-form-model-base';
import { TemplatePlanModel } from '@bank/templates/model/template-plan-model';
import { TemplateTriggerFormModel } from '@bank/templates/model/template-trigger-form-model';
import { shownCardOptions, typedCardOptions } from './recipient-controls';
import { SbpTransferFormModel, shortCard } from './sbp-transfer-form-model';
import { LEAST_AMOUNT } from './transfer-form-model';
import { TransferRequestModel } from './transfer-request-model';

const QUIET_TIME = 100;

/** What the client can change in a template, beside its schedule. */
const editable = ['SourceAccount', 'Amount', 'Comment', 'AccountNumber', 'PAN'] as const;

/** A transfer's template: its name, its schedule, and whether it differs from what the bank keeps. */
export class PlannedTransferFormModel extends SbpTransferFormModel {
  override IsTemplate = true;
  @tracked accessor TemplateName: string | undefined;

  readonly IsPlanned = new ToggleControlModel('IsPlanned', false, {
    label: 'Задать периодичность',
    hint: 'Обеспечивает регулярное выполнение перевода с заданной периодичностью.\n\nОсуществим еще несколько попыток в последующие дни, в случае неудачного списания.',
  });
  /** There while the switch is on. */
  @tracked accessor PlanForm: TemplateTriggerFormModel | undefined;
  /** The schedule as it was loaded, or as it was first shown. */
  DefPlan?: TemplatePlanModel;
  /** The bank keeps a schedule for the template. */
  isPlanned = false;

  @tracked accessor IsChange = false;
  /** An amount above the balance stops a payment, but no save. */
  @tracked accessor isEnoughValidToSave = false;
  /** The template's screen switches between viewing and editing. */
  readonly changeEditMode = new Subject<boolean>();

  private _changeWatch?: Subscription;
  /** The source that the amount was typed for, or was last held against. */
  private _boundedBy?: SourceProduct | null;

  get editModeFormValid(): boolean {
    return this.isEnoughValidToSave && (this.PlanForm?.Valid ?? true);
  }

  /** The schedule that the bank keeps, whose day may be today or over, stops no transfer by hand. */
  get planAllowsTransfer(): boolean {
    return !this._isPlanChanged || (this.PlanForm?.Valid ?? true);
  }

  get amountValid(): boolean {
    return !this.isMoneyTight(0);
  }

  override initialize(): void {
    super.initialize();
    this.MainControls = this.Controls;
    if (this.AmountControl) this.AmountControl.ignoreEnableValidation = true;
    this.AmountControl?.CheckMaxAmountEvent.subscribe(() => this._hintAtShortage());
    this.Form.valueChanges
      .pipe(startWith(null), debounceTime(QUIET_TIME))
      .subscribe(() => this.checkSaving());
    this.IsPlanned.ValueChanges.subscribe((isOn) => {
      if (!isOn) this.PlanForm = undefined;
      else if (!this.PlanForm) this.fromModelPlanned();
    });
    this.valueChanges(Name.TgtProduct).subscribe(() => this.listSources());
  }

  /** At once: whether the template can be saved is noticed a moment after a change. */
  checkSaving(): void {
    this.isEnoughValidToSave = this._canBeSaved();
  }

  override getControls(): ControlModel[] {
    return [...super.getControls(), this.IsPlanned];
  }

  override updateModel(request: TransferRequestModel): void {
    super.updateModel(request);
    request.TemplateId = this.TemplateId;
    request.ScheduleAttributes = this.PlanForm?.toModel().toDto();
    request.IsDeletePlanned = this.PlanForm ? undefined : this.isPlanned;
  }

  override fromModel(request: TransferRequestModel | null | undefined): void {
    this._changeWatch?.unsubscribe();
    super.fromModel(request);
    if (this.TemplateId) this.TemplateName = request?.Comment || 'Без описания';
    this.IsChange = false;
    const saved = { ...this.toModel() };
    // Its source may come only later, which is no change.
    saved.SourceAccount ??= this.DefModel?.SourceAccount;
    this._changeWatch = this.formChanges().subscribe(
      () => (this.IsChange = this._differsFrom(saved)),
    );
  }

  override continueFrom(former: SbpTransferFormModel): void {
    super.continueFrom(former);
    this.keepAmount();
    if (!(former instanceof PlannedTransferFormModel) || !former.PlanForm) return;
    this.fromModelPlanned(former.PlanForm.toModel());
    this.isPlanned = false;
  }

  /** Shows the schedule that the bank keeps; without one, a new schedule. */
  fromModelPlanned(plan?: TemplatePlanModel): void {
    const form = new TemplateTriggerFormModel();
    if (plan) {
      form.fromModel(plan);
      this.isPlanned = true;
    }
    if (plan || !this.DefPlan) this.DefPlan = form.toShownPlan();
    this.PlanForm = form;
    this.IsPlanned.setValue(true, false, false);
    form.Form.valueChanges.subscribe(() => this.changedControls$.next());
  }

  /** The bank has approved a save: its schedule is now the one on the form. */
  takePlanAsSaved(): void {
    this.PlanForm?.resume();
    this.isPlanned = !!this.PlanForm;
    this.DefPlan = this.PlanForm?.toModel() ?? this.DefPlan;
    this.IsChange = false;
  }

  /** The client has settled on the amount: a balance that comes later must not bring it down. */
  keepAmount(): void {
    this._boundedBy = this.SrcControl?.CurrentValue;
    this.AmountControl?.Control.markAsDirty();
  }

  override resetForm(): void {
    if (this.IsTemplateCardNumberEditMode || this.TemplateCardNumberWasEdited) {
      this.declineTemplateCardNumber();
    }
    super.resetForm();
    if (this.isPlanned) this.fromModelPlanned(this.DefPlan);
    else this.IsPlanned.setValue(false);
    this.IsChange = false;
  }

  editTemplateCardNumber(): void {
    this.IsTemplateCardNumberEditMode = true;
    this._setCardField(typedCardOptions());
    this.TgtControl?.resetValue();
  }

  saveTemplateCardNumber(): void {
    this.TemplateCardNumberWasEdited = true;
    this.IsTemplateCardNumberEditMode = false;
    this._setCardField({ readonly: true });
  }

  declineTemplateCardNumber(): void {
    this.IsTemplateCardNumberEditMode = this.TemplateCardNumberWasEdited = false;
    this._setCardField(shownCardOptions());
    this.setCard(shortCard(this.DefModel?.MaskedPAN));
  }

  /** A template keeps its own amount, whatever the source holds; a new one is brought down to the balance. */
  protected override limitAmount(funds: AmountSource | null): void {
    super.limitAmount(funds);
    const [amount, source] = [this.AmountControl, this.SrcControl?.CurrentValue];
    if (this.DefModel || !amount) return;
    // A balance that comes late, or anew, must not change what the client has typed meanwhile.
    const isTyped = source === this._boundedBy && amount.Control.dirty;
    if (amount.MaxAmount >= 0 || !amount.Control.dirty) this._boundedBy = source;
    if (amount.IsAmountOverlimit && !isTyped) amount.setMaxValue();
  }

  /**
   * The target is no source. Of two accounts each would hold the other in its place, so a new
   * template offers both: a target that is taken as the source is the target no more.
   */
  protected override listSources(): void {
    const target = this.TgtControl?.CurrentValue;
    const others = this.SrcProducts.filter(
      ({ Id }) => typeof target !== 'object' || Id !== target?.Id,
    );
    const isChoice = !!this.TemplateId || others.length > 1;
    this.SrcControl?.refreshListItems(isChoice ? others : this.SrcProducts);
  }

  private get _isPlanChanged(): boolean {
    if (!!this.PlanForm !== this.isPlanned) return true;
    return !!this.DefPlan && !!this.PlanForm?.differsFrom(this.DefPlan);
  }

  private _setCardField(options: TextControlModelOptions): void {
    if (!(this.TgtControl instanceof TextControlModel)) return;
    this.TgtControl.replaceOptions(options);
    this.TgtControl.Disabled = !!options.readonly;
  }

  private _hintAtShortage(): void {
    const amount = this.AmountControl;
    const text = `Сумма на счете списания меньше, чем сумма платежа${this.TemplateId ? ' регулярного шаблона' : ''}`;
    if (amount) amount.Hint = amount.IsAmountOverlimit ? text : '';
  }

  private _canBeSaved(): boolean {
    return this.Controls.every((control) =>
      control === this.AmountControl
        ? compareAmounts(control.CurrentValue, LEAST_AMOUNT) >= 0
        : !control.Control.invalid,
    );
  }

  private _differsFrom(saved: TransferRequestModel): boolean {
    if (this._isPlanChanged) return true;
    const present = this.toModel();
    const before = { ...saved, SourceAccount: this.sourceNumber(saved.SourceAccount) };
    return editable.some((field) => (present[field] || '') !== (before[field] || ''));
  }
}
