import { DestroyRef, Directive, inject } from '@angular/core';
import { outputFromObservable, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  map,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { escapeMarkup } from '@bank/core/markup/escape';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { parseAmount } from '@bank/core/money/kopecks';
import { busy } from '@bank/core/reactive/busy';
import { orElse } from '@bank/core/reactive/or-else';
import { tracked } from '@bank/core/reactive/tracked';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { Sending } from '@bank/operations/sending';
import { transferKind } from '@bank/operations/transfer-kinds';
import { TransferType } from '@bank/operations/transfer-type';
import { askToSave, tellCreated } from '@bank/templates/widgets/save-dialogs';
import { isOwnBank } from '../../model/banks';
import { PlannedTransferFormModel } from '../../model/planned-transfer-form-model';
import { SberHubCheckRefusal } from '../../model/sber-hub';
import { SbpTransferFormModel } from '../../model/sbp-transfer-form-model';
import { pricedTransfer } from '../../model/transfer-confirmation-model';
import { TransferTitleModel } from '../../model/transfer-title-model';
import { TransferTypeSlugs } from '../../model/transfer-type-slugs';
import { TransferCorrectionService } from '../../transfer-correction.service';
import { SendKind, TransferManagerService } from '../../transfer-manager.service';
import { TransferNavigationService } from '../../transfer-navigation.service';
import { TransferConfirmationModalComponent } from '../transfer-confirmation/transfer-confirmation-modal';
import { showTransferResult } from '../transfer-result/transfer-result';

export const UnavailableText =
  'Сервис временно недоступен. Пожалуйста попробуйте позже или обратитесь в Банк';

const BIN_LENGTH = 6;

/** The base of the screens that fill in and send a transfer. Their page provides `TransferNavigationService`. */
@Directive()
export abstract class TransferFormBaseDirective<
  Form extends SbpTransferFormModel = SbpTransferFormModel,
> {
  private readonly _paid$ = new Subject<TransferTitleModel>();
  private readonly _inDoubt$ = new Subject<void>();
  private readonly _created$ = new Subject<void>();

  readonly success = outputFromObservable(this._paid$);
  /** The reply is lost, and the client has been told: the same form must not simply be sent again. */
  readonly outcomeUnknown = outputFromObservable(this._inDoubt$);
  /** A template has been created: the screen is done. */
  readonly successCreate = outputFromObservable(this._created$);

  @tracked accessor Model: Form | undefined;
  private readonly _sending = new Sending();
  /** From the tap to every end, through the check and the code dialog. */
  readonly loading = this._sending.isUnderWay;
  /** The partner's hub may be used. */
  protected sberHubEnabled = false;
  /** Whether the template had a schedule before it was last saved. */
  protected wasDefPlan = false;

  protected readonly managerService = inject(TransferManagerService);
  protected readonly transferNavigationService = inject(TransferNavigationService);
  protected readonly modalService = inject(ModalService);
  protected readonly life = inject(DestroyRef);
  private readonly _user = inject(UserService);
  private readonly _correction = inject(TransferCorrectionService);
  /** A card's bank is being asked for: the road is not known yet. */
  private readonly _isCheckingCard = busy();

  /** Also while a transfer is on its way that the client has left: a second one would not be sent. */
  get isBusy(): boolean {
    return this.loading() || this.managerService.isSending();
  }

  /** Whether a payment may be started now. */
  get canSend(): boolean {
    return !!this.Model?.Valid && this._isFree;
  }

  /** Prepares a fresh model as the address says: a new transfer, a repeat, or a template. */
  init(model: Form): Observable<Form> {
    return defer(() => this._prepare(model)).pipe(
      switchMap(() => this.setClientFPSPhone(model)),
      switchMap(() =>
        this.sberHubEnabled ? this.managerService.getSberHubOptions() : of(undefined),
      ),
      map((limits) => {
        model.sberOptions = limits;
        model.isSberHubEnabled = this.sberHubEnabled;
        this._finish(model);
        return model;
      }),
    );
  }

  /** The button of a form that came from a template: a changed one may be saved first. */
  pay(): void {
    if (!this._isFree) return;
    const model = this.Model;
    // A quick tap comes before the form has noticed that it can be saved.
    if (model instanceof PlannedTransferFormModel) model.checkSaving();
    const isChanged =
      model instanceof PlannedTransferFormModel &&
      model.TemplateId &&
      model.IsChange &&
      model.editModeFormValid;
    if (!isChanged) return this.sendRequest('pay');
    askToSave(this.modalService, model.TemplateName, 'переводом').subscribe((isSaved) =>
      this.sendRequest(isSaved ? 'edit' : 'pay'),
    );
  }

  /** Starts a sending, which is followed to its end also when the screen has gone. */
  sendRequest(kind: SendKind = 'pay'): void {
    const model = this.Model;
    if (!model || !this._isFree) return;
    const isSave =
      model instanceof PlannedTransferFormModel && (kind === 'edit' || kind === 'create');
    if (!(isSave ? model.editModeFormValid : model.Valid)) return model.markAsTouched();

    this.wasDefPlan = model instanceof PlannedTransferFormModel && model.isPlanned;
    this._sending.follow(
      model,
      () => this.road(model, kind),
      () => this._approved(model, kind),
      () => this._inDoubt$.next(),
    );
  }

  /** The way of one sending. A value is the bank's approval; it ends without one when the client gives up. */
  protected road(model: Form, kind: SendKind): Observable<unknown> {
    if (kind === 'edit') return this.managerService.submit(model, kind);
    if (kind === 'pay' && model.isSberHub) return this._throughHub(model);
    if (transferKind(model.TransferType)?.isPriced) return this._afterPricing(model, kind);
    const agreed$ = isOwnBank(model.bank?.Id) ? this._confirmPerson(model) : of(true);
    return agreed$.pipe(switchMap(() => this.managerService.submit(model, kind)));
  }

  /** For the screens that send "edit". */
  protected toSuccessEdit(): void {
    throw new Error('Переопределить этот медод toSuccessEdit в дочерних классах');
  }

  /** A transfer to the client's own phone is marked as such, so the phone should be known by then. */
  protected setClientFPSPhone(model: Form): Observable<unknown> {
    if (model.TransferType !== TransferType.FastPaymentSystem || this._user.clientFPSPhone)
      return of(null);
    return this._user.getAliasList().pipe(orElse(null));
  }

  private get _isFree(): boolean {
    const model = this.Model;
    const isPaid = model?.IsConfirm && !model.IsTemplate;
    return !this.isBusy && !this._isCheckingCard() && !isPaid && !model?.SrcProductsError;
  }

  private _prepare(model: Form): Observable<unknown> {
    const {
      TransferType: slug = '',
      OperType,
      TransactionId,
      TemplateId,
      QueryParams,
    } = this.transferNavigationService;
    model.TransferType = TransferTypeSlugs[slug];
    model.OperType = OperType;
    if (TransactionId) {
      model.TransactionId = TransactionId;
      return this.managerService.initializeModelWithHistory(model);
    }
    if (TemplateId) {
      model.TemplateId = TemplateId;
      return this.managerService.initializeModelWithTemplate(model);
    }
    if (!model.TransferType) return EMPTY;

    const { tgtId, pan } = QueryParams;
    const isRefill = model.TransferType === TransferType.ToCard && tgtId && pan;
    return (isRefill ? this.managerService.findOwnCard(tgtId) : of(undefined)).pipe(
      switchMap((card) => {
        model.refillCard = card;
        return this.managerService.initializeModel(model);
      }),
    );
  }

  private _finish(model: Form): void {
    const route = this.transferNavigationService;
    model.setQueryParams(route.QueryParams);
    // A template and a past transfer bring their own.
    if (!route.TemplateId && !route.TransactionId) this._correction.continueIn(model);
    this.Model = model;
    // A template is neither paid nor saved from one of its fields.
    if (!model.IsTemplate) model.OnAmountEnter.subscribe(() => this.sendRequest('pay'));
    if (model.TransferType === TransferType.ToCard && this.sberHubEnabled) this._watchCard(model);
    if (model instanceof PlannedTransferFormModel) model.IsChange = false;
    if (!route.TemplateId) return;
    route.templateTitle = model.getFormValue(Name.Comment);
    route.$templateTitleInit.next();
    // An address alone sends nothing: it leads no further than the check dialog.
    if (route.InstantPay && transferKind(model.TransferType)?.isPriced) this.sendRequest('pay');
  }

  private _watchCard(model: Form): void {
    model
      .valueChanges<string | null>(Name.TgtProduct)
      .pipe(
        startWith(model.getFormValue<string | null>(Name.TgtProduct)),
        map((number) => new RegExp(`^\\d{${BIN_LENGTH}}`).exec(number ?? '')?.[0]),
        distinctUntilChanged(),
        tap(() => (model.isSberCard = false)),
        switchMap((bin) =>
          bin ? this.managerService.isSberCard(bin).pipe(this._isCheckingCard.during()) : EMPTY,
        ),
        takeUntilDestroyed(this.life),
      )
      .subscribe((isPartners) => (model.isSberCard = isPartners));
  }

  /** Delivers only the client's yes. */
  private _confirmPerson(form: Form): Observable<unknown> {
    const recipient = escapeMarkup(form.RecipientName ?? '');
    const source = escapeMarkup(form.sourceText);
    return askQuestion(this.modalService, 'Подтверждение операции', {
      message: `Получатель перевода - ${recipient}<br>Источник списания: ${source}`,
      yes: 'Подтвердить',
      no: 'Отменить',
    }).pipe(filter(Boolean));
  }

  private _afterPricing(model: Form, kind: SendKind): Observable<unknown> {
    return this.managerService.preCalcFee(model).pipe(
      switchMap(({ IssuerFee, TransactionId }) => {
        const isPayment = kind !== 'create';
        const plan = model instanceof PlannedTransferFormModel ? model.PlanForm : undefined;
        const schedule = isPayment ? undefined : plan?.toCheckModel();
        const check = pricedTransfer(model, parseAmount(IssuerFee), isPayment, schedule);
        return askInModal(this.modalService, TransferConfirmationModalComponent, [check], {}).pipe(
          switchMap(() => this.managerService.submit(model, kind, TransactionId)),
        );
      }),
    );
  }

  private _throughHub(model: Form): Observable<unknown> {
    return this.managerService.executeSberHubTransfer(model).pipe(
      tap((RequestModel) =>
        Object.assign(model.OperationModel ?? {}, { RequestModel, isSberHub: true }),
      ),
      catchError((error: unknown) => {
        if (!(error instanceof SberHubCheckRefusal)) throw error;
        model.isSberHubEnabled = this.sberHubEnabled = false;
        return this.road(model, 'pay');
      }),
    );
  }

  private _approved(model: Form, kind: SendKind): void {
    if (kind === 'edit') return this.toSuccessEdit();
    if (kind === 'create') {
      const name = model.getFormValue<string>(Name.Description);
      tellCreated(this.modalService, name || model.getFormValue<string>(Name.Comment));
      // At once: the same form could create it twice.
      this._created$.next();
    } else if (model.OperationModel) {
      this.managerService.transferSuccessEvent.next(model.OperationModel);
      if (this.life.destroyed) void showTransferResult(this.modalService, model.OperationModel);
      else this._paid$.next(model.OperationModel);
    }
  }
}
