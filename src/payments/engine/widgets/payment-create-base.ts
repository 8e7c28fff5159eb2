import { Location } from '@angular/common';
import { DestroyRef, Directive, inject, output } from '@angular/core';
import { outputFromObservable, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { BehaviorSubject, combineLatest, defaultIfEmpty, EMPTY, finalize, map } from 'rxjs';
import { merge, Observable, of, Subject, Subscription, switchMap, tap, timer } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { busy } from '@bank/core/reactive/busy';
import { orElse } from '@bank/core/reactive/or-else';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { tracked } from '@bank/core/reactive/tracked';
import { HttpError } from '@bank/core/requests/http-error';
import { reasonOf } from '@bank/core/requests/reason-of';
import { stopEvent } from '@bank/core/utils/events';
import { ControlModel } from '@bank/forms/model/control-model';
import { OperationControlName } from '@bank/operations/operation-control-name';
import { tellCreated } from '@bank/templates/widgets/save-dialogs';
import { stepFocus } from '@bank/ui-kit/header/step-focus';
import { MultiStepPaymentFormModel } from '../model/multi-step-payment-form-model';
import { FINAL_STEP, FIRST_STEP } from '../model/multi-step-vendor-model';
import {
  bareHeader,
  confirmationOf,
  ConfirmationRow,
  PaymentAction,
  PaymentSuccessEvent,
} from '../model/payment-confirmation-data';
import { payerIn, PaymentFormModel } from '../model/payment-form-model';
import { asTemplateForm } from '../model/template-form';
import { fieldText, setFieldText } from '../model/vendor-field-control';
import { PaymentService } from '../payment.service';
import { paymentFee } from '../payment-fee';
import { PaymentManagerService, SubmitOptions } from '../payment-manager.service';
import { PaymentNavigationService } from '../payment-navigation.service';
import { PaymentStateKey, PaymentStateStore } from '../payment-state-store';
import { AccountHolder } from './account-holder';
import { PaymentConfirmationModalComponent } from './payment-confirmation/payment-confirmation-modal';
import { PaymentInfoModalComponent } from './payment-info/payment-info-modal';

/** What the opener of a payment hands over. */
export interface PaymentPageState {
  /** A house's united personal account, and its holder. */
  els?: string;
  fio?: string;
  byQr?: boolean;
}

const MUTUAL_AID_FUND = '3982';
const SigningLimitText = 'Превышено количество попыток подписания на сегодня';
const NoRequisitesText =
  'Оплата данного шаблона невозможна. В шаблоне отсутствуют основные реквизиты необходимые для платежа. Создайте новый шаблон с заполненными основными реквизитами платежа';

/**
 * The base of the screens that pay a vendor or save a template for one. Every way to the bank leads
 * through `preCalcFee`: nothing is sent before its fee and its confirmation have been shown.
 */
@Directive()
export abstract class PaymentCreateBase {
  /** Still tells of a payment whose screen was left while it was on its way; the output then doesn't. */
  readonly success$ = new Subject<PaymentSuccessEvent>();
  readonly success = outputFromObservable(this.success$);
  protected readonly created$ = new Subject<void>();
  protected readonly edited$ = new Subject<void>();
  /** A template, or its changes, are saved: the screen is done. */
  readonly successCreate = outputFromObservable(this.created$);
  readonly successEdit = outputFromObservable(this.edited$);
  readonly initialize = output();
  readonly prefilled = output();
  protected readonly reasonOf = reasonOf;

  @tracked accessor Model = new PaymentFormModel();
  @tracked accessor isRepaymentLoan = false;
  /** The day's signings are used up: a template's screen swallows its next step back. */
  cancelBackEvent = false;
  commis = '0';
  vendorAttributes: ConfirmationRow[] = [];
  /** Where `openModalError` leads. */
  parentUrl?: string;
  readonly url = inject(Router).url;
  readonly loadNextStep$ = new Subject<void>();
  /** A house's payment is on its way to step two, and its form is not to be seen. */
  readonly prefilledFromLoading = new BehaviorSubject(false);
  readonly showPreviousStepButton = new BehaviorSubject(false);
  /** Whether the client pays reduced fees is being read; a long silence holds no payment up. */
  readonly loadingUserInfo$ = inject(UserService)._loadClientBaseInfo$.pipe(
    switchMap((isLoading) =>
      isLoading ? merge(of(true), timer(GIVE_UP_AFTER).pipe(map(() => false))) : of(false),
    ),
  );

  protected readonly manager = inject(PaymentManagerService);
  protected readonly payments = inject(PaymentService);
  protected readonly navigation = inject(PaymentNavigationService);
  protected readonly modals = inject(ModalService);
  protected readonly isOnDisplay = onDisplay();
  private readonly _client = inject(UserService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _toHeading = stepFocus();
  private readonly _holder = new AccountHolder();
  private readonly _work = busy();
  /** What belongs to the present form: the next form and the end of the screen cut it. */
  private _ofForm = new Subscription();
  /** The vendor's answer that the form waits for, or the client's to its confirmation. */
  private _question = Subscription.EMPTY;

  constructor() {
    this.payments.backStepNavigationResolver$.pipe(takeUntilDestroyed()).subscribe((isBack) => {
      if (isBack && this.isOnDisplay()) this.toPreviousStep();
    });
    this.payments.paid$.pipe(takeUntilDestroyed()).subscribe((payer) => {
      const form = this.Model;
      // The vendor may just be answering with the former debt.
      const isOffered = form.Prefilled || this.loading;
      if (isOffered && payer === payerIn(form)) form.mayBePaid = true;
    });
    inject(DestroyRef).onDestroy(() => this._ofForm.unsubscribe());
  }

  /** The form is a house's, whose account is known. */
  get fromMyHouse(): boolean {
    return this._holder.isHouse;
  }

  get loading(): boolean {
    return this._work();
  }

  /** Also while an order of a form that was left is on its way: a second one would not be sent. */
  get isBusy(): boolean {
    return this.loading || this.manager.isSending();
  }

  /** Also while the client looks at the confirmation. */
  get disableEnter(): boolean {
    return !this._question.closed || this.manager.isSending();
  }

  /** Whether "Продолжить" is enabled. */
  get canContinue(): boolean {
    const form = this.Model;
    if (!form.Valid) return false;
    if (!form.Prefilled) return true;
    // Beside the amount, the vendor's fields are no members of the form. No error tells of a
    // required box without its tick, and the payment would end at it once the fee is known.
    const isWrong = ({ Visible, Readonly, IsRequired, errors, CurrentValue }: ControlModel) =>
      Visible && !Readonly && (!!errors || (IsRequired && CurrentValue === false));
    return (
      !form.InvalidMultiPaymentTotalSum && !!form.TotalSum && !form.GenericControls.some(isWrong)
    );
  }

  /** Whether a step back stays within the form. */
  get hasPreviousStep(): boolean {
    const form = this.Model;
    if (this.fromMyHouse || !form.CurrentStep || form.CurrentStep === FIRST_STEP) return false;
    return !(form instanceof MultiStepPaymentFormModel) || !!previousStep(form);
  }

  /** Fills the form as the route says; nothing when it names no template, operation or vendor. */
  init(form: PaymentFormModel): Observable<PaymentFormModel> | undefined {
    const saved = this._state.take<PaymentFormModel>(PaymentStateKey.paymentModelForReceipt);
    const { els, fio = '', byQr } = (this._location.getState() ?? {}) as PaymentPageState;
    this._holder.isHouse = !!els;
    if (saved && saved.TargetId === this.navigation.TargetId) return of(this.adopt(saved));

    const { QueryParams, TemplateId, InstantPay } = this.navigation;
    this.adopt(form);
    this.prefilledFromLoading.next(this.fromMyHouse);
    const form$ = this._load(form);
    if (!form$) return undefined;
    // An address may ask for the fee as soon as the form is there.
    return combineLatest([form$, this._readClient()]).pipe(
      map(([loaded]) => loaded),
      this._work.during(),
      tap((loaded) => {
        loaded.setQueryParams(QueryParams);
        this.adopt(loaded);
        const template = asTemplateForm(loaded);
        if (template) template.IsChange = false;
        this.initialize.emit();
        if (loaded.Prefilled) this.prefilled.emit();
        if (InstantPay && TemplateId && this.canContinue) this.preCalcFee('pay');
        if (!els) {
          this._holder.takeFrom(loaded);
          // Any other scanned bill has been checked by now.
          const isHomes = !loaded.isSupportRequestRSTEP && loaded.OperationModel?.billsHomes;
          if (!byQr || !isHomes || !this.canContinue) return;
          this.prefilledFromLoading.next(true);
          return this.getMoreInfo('', true);
        }
        setFieldText(loaded.getGenericControl('EXTERNAL'), els);
        setFieldText(loaded.getGenericControl('FIO'), fio);
        this.getMoreInfo(els);
      }),
    );
  }

  /** What "Продолжить" does, and Enter. */
  nextButtonResolver(): void {
    if (this.disableEnter || !this.canContinue) return;
    const form = this.Model;
    if (form.isSupportRequestRSTEP) this.nextStep();
    else if (form.Prefilled === form.PreInitialized) this.preCalcFee();
    else this.getMoreInfo();
  }

  nextStep(): void {
    const form = this.Model;
    if (!(form instanceof MultiStepPaymentFormModel)) return;
    this.manager.setPrefilledValuesByStep(form, form.CurrentStep);
    const next$ = this.manager.getNextMultiStepFormsConstructor(form).pipe(
      // A skipped step is never left on the screen.
      tap({ error: () => isSkipped(form) && this._showPreviousStep() }),
    );
    this._ask(next$.pipe(this._work.during()), () => {
      if (form.CurrentStep === FINAL_STEP) {
        // The fee is asked for with the final step's fields, so it comes before the step back.
        this.preCalcFee();
        this._showPreviousStep();
      } else if (isSkipped(form)) {
        this.nextStep();
      } else {
        this._showStep();
        this.loadNextStep$.next();
      }
    });
  }

  toPreviousStep(): void {
    this.callOff();
    this._showPreviousStep();
  }

  /** The vendor's check. An account that several recipients share leads to the choice among them first. */
  getMoreInfo(els?: string, byQr?: boolean): void {
    const form = this.Model;
    const ask = () => {
      this.manager.setPrefilledValuesByStep(form, form.CurrentStep);
      return this.manager.getMorePaymentInfo(form, byQr);
    };
    const check$ = this._holder.whenClear(form, els, ask).pipe(
      this._work.during(),
      finalize(() => this.prefilledFromLoading.next(false)),
    );
    this._ask(check$, () => {
      this._showStep();
      this.loadNextStep$.next();
      this.prefilled.emit();
    });
  }

  /** Asks for the fee, shows the confirmation, and sends what the client has confirmed. */
  preCalcFee(action: PaymentAction = 'pay', options?: SubmitOptions): void {
    const form = this.Model;
    if (this.disableEnter) return;
    const fee$ = paymentFee(this.payments, form).pipe(this._work.during());
    const isConfirmed$ = fee$.pipe(
      switchMap((fee) => this.confirmPayment(fee, action)),
      map(() => true),
      defaultIfEmpty(false),
    );
    this._ask(isConfirmed$, (isConfirmed) => {
      if (isConfirmed) this.sendRequest(action, options);
      else form.updateCommission(0);
    });
  }

  /** Delivers when the client has agreed; ends without a value when the confirmation is closed. */
  confirmPayment(fee: string, action: PaymentAction): Observable<unknown> {
    // A confirmation must not come up over another page.
    if (!this.isOnDisplay() || !this._hasMainFields()) return EMPTY;
    this.commis = fee;
    this.Model.updateCommission(fee);
    const { data, vendorAttributes } = confirmationOf(this.Model, action);
    this.vendorAttributes = vendorAttributes;
    return askInModal(this.modals, PaymentConfirmationModalComponent, [data], {});
  }

  /** The outcome is followed to its end, also when the screen has gone. */
  sendRequest(action: PaymentAction = 'pay', options?: SubmitOptions): void {
    const form = this.Model;
    if (!this._hasMainFields()) return;
    this.manager
      .submit(form, action, options)
      .pipe(finalize(() => form.updateCommission(0)))
      .subscribe({
        next: () => this._tellDone(form, action),
        error: (error: HttpError) => {
          this.cancelBackEvent ||= error.ErrorText === SigningLimitText;
          this.modals.showError(error);
          // Asks for the balances anew: by them the client sees whether the money has gone.
          if (error.OutcomeUnknown) form.SrcControl?.refreshListItems([...form.SrcProducts]);
          if (error.OutcomeUnknown) this._notePaid(form);
          // The list tells what has been saved; the same form could save it twice.
          if (error.OutcomeUnknown && action === 'create') this.created$.next();
          if (error.OutcomeUnknown && action === 'edit') this.edited$.next();
        },
      });
  }

  emitSuccess(warning: string | undefined, action: PaymentAction, form = this.Model): void {
    const event = this.resultOf(form, action, warning);
    if (event) this.success$.next(event);
  }

  /** What the screen of the result is told. */
  protected resultOf(
    form: PaymentFormModel,
    action: PaymentAction,
    warning?: string,
  ): PaymentSuccessEvent | undefined {
    const { OperationModel: model, IsMultiPayment, FilledSubPayments, VxId, VxIds } = form;
    if (!model) return undefined;
    return {
      model,
      vendorAttributes: this.vendorAttributes,
      commis: IsMultiPayment ? FilledSubPayments.map((bill) => bill.Commis).join('/') : this.commis,
      headerModel: IsMultiPayment ? form.paymentHeaderModel : bareHeader(form),
      additionalInfo: { VxIds, VxId, action },
      warning,
    };
  }

  /** Whether every required field of the vendor has a value. Zero is one. */
  checkMainFields(): boolean {
    const { fields, GenericControls } = this.Model;
    return GenericControls.filter(({ Name }) => fields.some((field) => field.Name === Name)).every(
      (control) => control.CurrentValue !== false && fieldText(control) !== '',
    );
  }

  openModalError(): void {
    this.modals.showError(NoRequisitesText);
    const url = this.parentUrl ?? '/cabinet/template/list';
    void this._router.navigateByUrl(url, { replaceUrl: true });
  }

  checkAvailablePreviousStepButtonByModel({ CurrentStep }: PaymentFormModel): void {
    this.showPreviousStepButton.next(
      !this.fromMyHouse && !!CurrentStep && CurrentStep !== FIRST_STEP,
    );
  }

  /** What follows the saved changes of a template that is no autopayment. */
  toSuccessEdit(): void {
    throw new Error('Переопределить этот медод toSuccessEdit в дочерних классах');
  }

  openReceipt(): void {
    const { GroupId, TargetId } = this.Model;
    this.navigation.saveModel(this.Model);
    void this._router.navigate(
      ['cabinet/payment/create', GroupId || 'other', TargetId, 'receipt'],
      {
        queryParamsHandling: 'preserve',
      },
    );
  }

  openRequisites(): void {
    openModal(this.modals, PaymentInfoModalComponent, [this.Model], AsSheet);
  }

  toBack(event?: Event): void {
    stopEvent(event);
    this._location.back();
  }

  /** Tells the payment service where this form stands; again whenever its page comes back. */
  noteStep(): void {
    this.payments.fromMyHouse = this.fromMyHouse;
    this.payments.CurrentStep.next(this.Model.CurrentStep);
    this.checkAvailablePreviousStepButtonByModel(this.Model);
  }

  /** What is being asked was asked with the present step's fields. */
  protected callOff(): void {
    this._question.unsubscribe();
  }

  /** Makes a form the screen's own. */
  protected adopt(form: PaymentFormModel): PaymentFormModel {
    this._ofForm.unsubscribe();
    this._ofForm = new Subscription();
    this._holder.forget();
    this.Model = form;
    this.isRepaymentLoan = form.TargetId === MUTUAL_AID_FUND;
    this.noteStep();
    if (!form.IsTemplate) {
      this._ofForm.add(form.OnAmountEnter.subscribe(() => this.nextButtonResolver()));
    }
    return form;
  }

  /**
   * The client's base data say whether she pays reduced fees. The main page reads them, but a
   * message or a reload leads here past it.
   */
  private _readClient(): Observable<unknown> {
    const isKnown = 'benefit' in (this._client.getClientBaseInfoState() ?? {});
    return isKnown ? of(null) : this._client.getClientBaseInfo().pipe(orElse(null));
  }

  private _load(form: PaymentFormModel): Observable<PaymentFormModel> | undefined {
    const { TemplateId, TransactionId, TargetId, GroupId = '', QueryParams } = this.navigation;
    if (TemplateId) {
      form.TemplateId = TemplateId;
      return this.manager.initializeModelWithTemplate(form);
    }
    if (TransactionId) {
      form.IsMultiPayment = this.navigation.isMultiPayment;
      if (form.IsMultiPayment) form.TransactionIds = TransactionId.split(',');
      else form.TransactionId = TransactionId;
      return this.manager.initializeModelWithHistory(form);
    }
    if (!TargetId) return undefined;
    Object.assign(form, { TargetId, GroupId, SourceAccount: QueryParams.srcId });
    return this.manager.initializeModel(form);
  }

  private _showPreviousStep(): void {
    const form = this.Model;
    if (form instanceof MultiStepPaymentFormModel) {
      this.manager.setMultiStepFormByStep(form, previousStep(form) ?? FIRST_STEP);
    } else {
      this.manager.setInitStateRegularForm(form);
    }
    this._showStep();
  }

  private _showStep(): void {
    this.noteStep();
    // While the fee is on its way to its confirmation, the button is to have the focus back.
    if (this._question.closed && this.isOnDisplay()) this._toHeading();
  }

  private _hasMainFields(): boolean {
    const hasAll = this.checkMainFields();
    if (!hasAll) this.openModalError();
    return hasAll;
  }

  private _tellDone(form: PaymentFormModel, action: PaymentAction): void {
    if (action === 'pay' || action === 'edit_and_pay') {
      this._state.put(PaymentStateKey.paymentModel, form);
      this._notePaid(form);
      // What has been paid must not come back as the form that waited for a receipt.
      this.navigation.saveModel(undefined);
      this.emitSuccess(undefined, action, form);
      form.VxId = undefined;
      form.VxIds = [];
    } else if (form.isAutoPayment) {
      if (action === 'edit') this.edited$.next();
      this.emitSuccess(undefined, action, form);
      if (action === 'create') this.created$.next();
    } else if (action === 'edit') {
      this.toSuccessEdit();
    } else {
      const name = form.getFormValue<string>(OperationControlName.Description);
      tellCreated(this.modals, name || form.getFormValue<string>(OperationControlName.Comment));
      // At once: the same form could create it twice.
      this.created$.next();
    }
  }

  /** A page that is found again with a form that still offers the debt asks the vendor anew. */
  private _notePaid(form: PaymentFormModel): void {
    form.mayBePaid = true;
    const payer = payerIn(form);
    if (payer) this.payments.paid$.next(payer);
  }

  /** One question at a time. It is over once its answer is heard, so that the next can be asked then. */
  private _ask<Answer>(answer$: Observable<Answer>, heard: (answer: Answer) => void): void {
    this.callOff();
    const question = (this._question = new Subscription());
    const end = () => question.unsubscribe();
    this._ofForm.add(question);
    question.add(
      answer$.pipe(finalize(end)).subscribe({
        next: (answer) => {
          end();
          heard(answer);
        },
        error: (failure: unknown) => void this.modals.showError(failure),
      }),
    );
  }
}

function isSkipped(form: MultiStepPaymentFormModel): boolean {
  return MultiStepPaymentFormModel.isNeedSkipCurrentStep(form);
}

/** The last step before the present one that has something to show. */
function previousStep(form: MultiStepPaymentFormModel): string | undefined {
  const steps = form.stepModel.MultiStepFieldsList;
  const before = steps.slice(
    0,
    steps.findIndex(({ Step }) => Step === form.CurrentStep),
  );
  return before.findLast(({ SkipStep }) => !SkipStep)?.Step;
}
