import { ErrorHandler, inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import {
  catchError,
  defaultIfEmpty,
  defer,
  EMPTY,
  filter,
  forkJoin,
  map,
  Observable,
  of,
  pipe,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { loadBeforeOrder } from '@bank/core/errors/missing-code.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { pathOf } from '@bank/core/navigation/on-display';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, ReadReply, SelectReply } from '@bank/core/requests/bank-calls';
import { ConfirmationRequest, EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ServiceResult, unlessDeclined } from '@bank/core/requests/judge-order';
import { yesBy } from '@bank/core/requests/order-tests';
import { findObjectWithKey, toArray } from '@bank/core/utils/object-utils';
import { PageLeaving } from '@bank/operations/page-leaving';
import { UnknownTemplateAdvice } from '@bank/operations/unknown-template-advice';
import { VendorModel } from '@bank/payments/engine/model/vendor-model';
import { VendorRecord } from '@bank/payments/engine/model/vendor-records';
import { isAccepted } from '@bank/payments/engine/vendor-calls';
import { readVendor, VendorCatalogueService } from '@bank/payments/engine/vendor-catalogue.service';
import { PaymentOrderTemplateModel } from './model/payment-order-template-model';
import { TemplateModel, TemplateRecord } from './model/template-model';
import { TemplateListEntry, TemplateSimpleModel } from './model/template-simple-model';
import { TemplateKind, TemplateTypeConstants } from './model/template-type-constants';
import { TransferTemplateModel } from './model/transfer-template-model';
import { VendorTemplateListReply, VendorTemplateModel } from './model/vendor-template-model';
import { NonAcceptService } from './non-accept.service';
import { TemplateStorage, VendorListText } from './template-storage';

type PlatformKind = Exclude<TemplateKind, 'payment'>;

const modules: Record<PlatformKind, ApiModule> = {
  transfer: ApiModule.Transfers,
  'payment-order': ApiModule.PaymentOrders,
};

/** For so many ms one kind may hold up the others: its vendors are read after its list. */
const KIND_PATIENCE = 20_000;
const NotDeletedText = 'Шаблон не удален: удаление не подтверждено';
const UnreadText = 'Не удалось загрузить шаблон. Попробуйте позже';
const UnpayableText = 'Оплата по данным реквизитам невозможна. Удалите шаблон и создайте новый';

/** Reads and deletes the client's templates; each kind is saved by the area that pays it. */
@Service()
export class TemplateService {
  private readonly _bank = inject(BankCalls);
  private readonly _catalogue = inject(VendorCatalogueService);
  private readonly _nonAccepts = inject(NonAcceptService);
  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _loading = fetchOnce(() => this._loadAll());
  private _storage = new TemplateStorage();

  constructor() {
    onSessionEnd(() => (this._storage = new TemplateStorage()));
  }

  /** A new one for every session. */
  get Storage(): TemplateStorage {
    return this._storage;
  }

  /** False after a save: the next reader asks the bank, and so does a load that is under way. */
  set StorageInit(isCurrent: boolean) {
    this._storage.InitializedTemplates = isCurrent;
    if (isCurrent) return;
    this._storage.Incomplete = false;
    this._loading.forget();
  }

  onTemplateChange(): Observable<void> {
    return this._storage.refresh;
  }

  /** Vendors' templates, then transfers, then payment orders. A kind that doesn't come is left out and makes the storage `Incomplete`. */
  getTemplateSimpleList(force = false): Observable<TemplateModel[]> {
    return defer(() => {
      if (force) this._loading.forget();
      else if (this._storage.InitializedTemplates) return of(this._storage.TemplateList);
      else this._loading.expire();
      return this._loading.read();
    });
  }

  getStorage(force = false): Observable<TemplateStorage> {
    return this.getTemplateSimpleList(force).pipe(map(() => this._storage));
  }

  /** Nothing when the client has no such template; fails when the list that may hold it has not come. */
  getSimpleTemplateById(id: string): Observable<TemplateModel | undefined> {
    return defer(() => {
      // The part of an incomplete list that has come is current: no tap on it waits for the rest.
      const listed = this._storage.Incomplete && this._storage.getTemplateOfTemplatesListById(id);
      if (listed) return of(listed);
      return this.getTemplateSimpleList().pipe(
        map((list) => {
          const template = list.find(({ Id }) => Id === id);
          if (!template && this._storage.Incomplete) throw HttpError.create(UnreadText);
          return template;
        }),
      );
    });
  }

  getTemplatesVx(): Observable<VendorTemplateModel[]> {
    type Reply = VendorTemplateListReply & Partial<ActionReply<ServiceResult<unknown>>>;
    const question = { ClientID: this._bank.CustomerId, Type: 1 };
    return this._bank
      .action<Reply | undefined>(ApiModule.LyvVendrix, ApiAction.LyvListTemplate, question)
      .pipe(
        catchError(() => of(undefined)),
        map((reply) => {
          const list = VendorTemplateModel.prepareVXData(reply);
          // A verdict counts only where the list is missing; without templates neither may come.
          const isRefused = !list.length && !!reply?.Error && !isAccepted(reply);
          if (!reply || isRefused) throw HttpError.create(VendorListText);
          unlessDeclined(reply.mcp?.Body?.ActionRs?.ActionResult);
          return list;
        }),
      );
  }

  getTemplates(kind: PlatformKind): Observable<TemplateModel[]> {
    type Lists = Record<string, TemplateListEntry[] | undefined> | undefined;
    type Reply = SelectReply<Lists> & ActionReply<ServiceResult<unknown>>;
    return this._bank
      .action<Partial<Reply> | undefined>(modules[kind], ApiAction.GetTemplateList)
      .pipe(
        map((reply) => {
          if (!reply?.mcp) throw HttpError.create(EmptyErrorText);
          unlessDeclined(reply.mcp.Body?.ActionRs?.ActionResult);
          const list = reply.mcp.Body?.SelectRs?.[TemplateTypeConstants.TokenTypeByRequest[kind]];
          return TemplateModel.prepareData(TemplateSimpleModel.prepareData(toArray(list)));
        }),
      );
  }

  /**
   * Gives a template its vendor's picture and its main attribute. In the list it does without them.
   * With `showFailure`, a vendor that is gone is told to the client and ends the stream, and a failed
   * request is an error.
   */
  getVendorInfo(
    template: VendorTemplateModel,
    showFailure = false,
    page = pathOf(this._router.url),
  ): Observable<VendorTemplateModel> {
    return this._catalogue.getVendorRecord(template.VendorId).pipe(
      switchMap((record) => {
        const vendor = payableVendor(record);
        if (vendor) {
          const [{ Name }] = vendor.Fields;
          template.Image = vendor.Image || template.Image;
          template.MainAttribute = template.VendorAttributes.find(
            (one) => one.Name === Name,
          )?.Value;
        } else if (showFailure) {
          return this._tellUnpayable(page);
        }
        return of(template);
      }),
      catchError((error: unknown) => {
        if (showFailure) throw error;
        return of(template);
      }),
    );
  }

  /** The kind of the list's entry holds over `kind`. */
  getDetailedTemplateById(
    id: string,
    kind: TemplateKind,
    force = false,
  ): Observable<TemplateModel> {
    const entry = this._storage.getTemplateOfTemplatesListById(id);
    if (entry?.isDetailedModel() && !force) return of(entry);
    return this.nGetTemplateById(id, entry?.Type ?? kind);
  }

  nGetTemplateById(id: string, kind: TemplateKind): Observable<TemplateModel> {
    if (kind === 'payment') return this.getDetailedVendorTemplateInfoById(id);
    if (kind === 'transfer') return this.getDetailedTransferInfoById(id);
    return this.getDetailedTemplatePaymentOrderInfoById(id);
  }

  getDetailedTransferInfoById(id: string): Observable<TransferTemplateModel> {
    return this._details('transfer', id, TransferTemplateModel);
  }

  getDetailedTemplatePaymentOrderInfoById(id: string): Observable<PaymentOrderTemplateModel> {
    return this._details('payment-order', id, PaymentOrderTemplateModel);
  }

  /** A template that the bank doesn't have is told to the client, and the stream just ends. */
  getDetailedVendorTemplateInfoById(id: string): Observable<VendorTemplateModel> {
    const page = pathOf(this._router.url);
    return this.getTemplatesVx().pipe(
      switchMap((templates) => {
        const template = templates.find(({ Id }) => Id === id);
        if (template) return this.getVendorInfo(template, true, page);
        this._readAnew();
        return this._tellUnpayable(page, 'Шаблон не найден');
      }),
      tap((template) => this._storage.updateTemplateDetailedInfo(template)),
    );
  }

  /** Reads one entry anew after it was edited. */
  refreshTemplate(
    id: string,
    what: 'regular' | 'nonAccepted',
    kind: TemplateKind = 'payment',
  ): Observable<true> {
    const entry: Observable<unknown> =
      what === 'regular'
        ? this.getDetailedTemplateById(id, kind, true)
        : this._nonAccepts.getNonAcceptBySpecifiedId(id);
    return entry.pipe(map(() => true));
  }

  /** Tells the list's listeners, and asks the bank nothing. */
  refreshAllTemplates(): Observable<true> {
    this._storage.refreshTemplates();
    return of(true);
  }

  /** An order. False when the client has not confirmed it, or has been told why it was not done. */
  deleteTemplate(id: string, kind: TemplateKind): Observable<boolean> {
    const deletion = kind === 'payment' ? this._deleteVendors(id) : this._remove(id, kind);
    return deletion.pipe(tap((isDeleted) => isDeleted && this._drop(id)));
  }

  private _loadAll(): Observable<TemplateModel[]> {
    // Null for a kind that has failed, undefined for one without any answer.
    const orNone = pipe(
      timeout<TemplateModel[], Observable<undefined>>({
        first: KIND_PATIENCE,
        with: () => of(undefined),
      }),
      catchError<TemplateModel[] | undefined, Observable<null>>(() => of(null)),
      defaultIfEmpty<TemplateModel[] | null | undefined, undefined>(undefined),
    );
    return forkJoin([
      this.getTemplatesVx().pipe(
        switchMap((list) =>
          list.length
            ? forkJoin(list.map((one) => this.getVendorInfo(one).pipe(orElse(one))))
            : of([]),
        ),
        orNone,
      ),
      this.getTemplates('transfer').pipe(orNone),
      this.getTemplates('payment-order').pipe(orNone),
    ]).pipe(
      // Without any answer, as after a lost connection, the templates at hand stay.
      filter((kinds) => kinds.some((list) => list !== undefined)),
      map((kinds) => ({
        list: kinds.flatMap((list) => list ?? []),
        isIncomplete: kinds.some((list) => !list),
        isWithoutVendors: !kinds[0],
      })),
      tap(({ list, isIncomplete, isWithoutVendors }) =>
        this._storage.initTemplates(list, isIncomplete, isWithoutVendors),
      ),
      map(({ list }) => list),
    );
  }

  private _details<Model extends TemplateModel>(
    kind: PlatformKind,
    TemplateId: string,
    Detailed: new (record: TemplateRecord) => Model,
  ): Observable<Model> {
    return this._bank
      .action<Partial<ReadReply<TemplateRecord>> | undefined>(
        modules[kind],
        ApiAction.GetTemplateData,
        { TemplateId },
      )
      .pipe(
        map((reply) => {
          const record = reply?.mcp?.Body?.ReadRs?.Properties;
          if (!record) throw HttpError.create(EmptyErrorText);
          return new Detailed({ Id: TemplateId, ...record });
        }),
        tap({
          next: (template) => this._storage.updateTemplateDetailedInfo(template),
          error: (error: HttpError) => this._doubtList(error),
        }),
      );
  }

  private _deleteVendors(ID: string): Observable<boolean> {
    return this._withListInDoubt(
      this._bank.orderAction(
        ApiModule.LyvVendrix,
        ApiAction.LyvDeleteTemplate,
        { ClientID: this._bank.CustomerId, PROVIDER: 'Direct', ID },
        { test: yesBy('Error', '0', { text: 'Message' }) },
      ),
    );
  }

  private _remove(TemplateId: string, kind: PlatformKind): Observable<boolean> {
    const isCalledOff = this._injector.get(PageLeaving).watch(NotDeletedText);
    const order = this._bank.orderAction(modules[kind], ApiAction.RemoveTemplate, { TemplateId });
    return this._withListInDoubt(order).pipe(
      catchError((error: HttpError) => {
        if (error.ErrorCode)
          throw isDeclinedSilently(error) ? HttpError.create('Отклонено') : error;
        const question = error.OTP ?? error.SecretWord ?? error.OTPAddress;
        if (question) return isCalledOff() ? of(false) : this._confirm(question);
        this._injector.get(ErrorHandler).handleError(error);
        return of(false);
      }),
    );
  }

  private _withListInDoubt(order: Observable<unknown>): Observable<boolean> {
    return order.pipe(
      tap({ error: (error: HttpError) => this._doubtList(error) }),
      map(() => true),
    );
  }

  /**
   * After a lost answer nobody knows what the list holds, nor after a refusal: another device may
   * have deleted the template, or given it a schedule and with that another identifier.
   */
  private _doubtList({ OutcomeUnknown, ErrorCode }: HttpError): void {
    if (OutcomeUnknown || ErrorCode) this._readAnew();
  }

  private _confirm(question: ConfirmationRequest): Observable<boolean> {
    return loadBeforeOrder(
      () => import('@bank/operations/otp/otp-confirmation-manager.service'),
    ).pipe(
      switchMap(({ OtpConfirmationManagerService }) =>
        this._injector
          .get(OtpConfirmationManagerService)
          .openOtpConfirm(question, { unknownAdvice: UnknownTemplateAdvice }),
      ),
      tap(({ OutcomeUnknown }) => OutcomeUnknown && this._readAnew()),
      map(({ Success }) => !!Success),
      defaultIfEmpty(false),
    );
  }

  private _drop(id: string): void {
    // A load that is under way may have read the template already, and would bring it back.
    this._loading.forget();
    this._storage.removeTemplate(id);
  }

  private _readAnew(): void {
    this.StorageInit = false;
    this._storage.refreshTemplates();
  }

  /** Whoever has left that page stays elsewhere, and finds the failure on it later. */
  private _tellUnpayable(page: string, text = UnpayableText): Observable<never> {
    if (pathOf(this._router.url) !== page) throw HttpError.create(text);
    this._injector
      .get(ModalService)
      .showError(text)
      ?.instance.close.pipe(take(1))
      .subscribe(() => void this._router.navigateByUrl('/cabinet/template/list'));
    return EMPTY;
  }
}

/** None when the service's answer is no vendor, or one whose form can't be built. */
function payableVendor(record: VendorRecord): VendorModel | undefined {
  try {
    const vendor = readVendor(record);
    return vendor.Fields.length ? vendor : undefined;
  } catch {
    return undefined;
  }
}

/** The platform's no, without a reason. */
function isDeclinedSilently({ OriginError: reply }: HttpError): boolean {
  return !!findObjectWithKey(reply, 'Result') && !findObjectWithKey(reply, 'ERRORMESSAGE');
}
