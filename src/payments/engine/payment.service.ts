import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, catchError, filter, map, Observable, of, Subject } from 'rxjs';
import { takeUntil, tap } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { FoundHouse } from './model/house-entry';
import { MultiStepPaymentFormModel } from './model/multi-step-payment-form-model';
import { FIRST_STEP, MultiStepVendorModel } from './model/multi-step-vendor-model';
import {
  BankResult,
  CheckReply,
  ExecutionReply,
  FeeReply,
  QrVendorReply,
  QrVendorsReply,
  Verdict,
} from './model/payment-replies';
import { SUMSTRS_FIELD, VendorFieldModel } from './model/vendor-field-model';
import { VendorItemModel } from './model/vendor-item-models';
import { NoVendorText, VendorModel } from './model/vendor-model';
import {
  fieldValueOf,
  VENDOR_ACCOUNT,
  VendorFieldValue,
  VendorPaymentModel,
  VendorPaymentRequest,
} from './model/vendor-payment-model';
import { byOrderAndRang, QrData, StepReply } from './model/vendor-records';
import { PaymentOrigin } from './payment-origin';
import { accepted, isAccepted, PaymentUnavailableText, VendorCalls } from './vendor-calls';
import { VendorCatalogueService } from './vendor-catalogue.service';

/** Where the form of a code's vendor is opened. */
export interface QrTarget {
  groupId: string;
  targetId: string;
  title: string;
}

/**
 * One payment to a vendor, from its form to its execution: steps or check, then the fee, then the
 * order to the bank. Its state is that of the payment opened last, and ends with the session.
 */
@Service()
export class PaymentService {
  /** The step of the form on display. */
  readonly CurrentStep = new BehaviorSubject('');
  /** True asks the form on display to go one step back. */
  readonly backStepNavigationResolver$ = new Subject<boolean | undefined>();
  /** The service has lost track of a form in steps: tells its vendor, once, and that form starts anew. */
  readonly needResetForm = new Subject<string>();
  /** Answers the form that has sent the client to choose a recipient: null when none was chosen. */
  readonly recipient$ = new Subject<FoundHouse | null>();
  /** Who has paid, or may have, as `payerIn` names them. */
  readonly paid$ = new Subject<string>();
  fromMyHouse = false;
  /** The last step or check was that of a scanned code; the execution says the same. */
  byQr = false;
  /** The last vendor's fields without the sum, in which a confirmation finds captions. */
  vendorData: VendorFieldModel[] = [];
  MultiStepModel?: MultiStepVendorModel;

  /** The scanned code as text and as the service has read it, its identifier and its vendors. */
  qrCode?: string;
  qrData?: QrData;
  qrId?: string;
  qrVendors: VendorItemModel[] = [];
  /** The chosen one of them, filled from the code. It is for the form whose `TargetId` is its `Id`. */
  qrModel?: VendorModel;

  private readonly _bank = inject(BankCalls);
  private readonly _vendors = inject(VendorCalls);
  private readonly _catalogue = inject(VendorCatalogueService);
  private readonly _origin = inject(PaymentOrigin);
  private readonly _router = inject(Router);

  constructor() {
    onSessionEnd(() => {
      this.CurrentStep.next('');
      this.fromMyHouse = this.byQr = false;
      this.vendorData = [];
      this.MultiStepModel = undefined;
      this._forgetCode();
    });
  }

  /** Loads the vendor to pay. Who only wants to know about one asks `VendorCatalogueService`. */
  getVendorData(id: string, wholeForm = false): Observable<VendorModel> {
    return this._catalogue.getVendorData(id, wholeForm).pipe(tap((one) => this._keepFields(one)));
  }

  /** Whether a step back leaves the payment. */
  getStepStatus(): boolean {
    return this.fromMyHouse || this.CurrentStep.value === FIRST_STEP;
  }

  getMultiStepModel(): MultiStepVendorModel | undefined {
    return this.MultiStepModel;
  }

  getInitMultiStepFormConstructor(
    vendorId: string,
    vendor: VendorModel,
  ): Observable<MultiStepVendorModel> {
    return this.getPupayStep(FIRST_STEP, vendorId, []).pipe(
      map((reply) => (this.MultiStepModel = new MultiStepVendorModel(reply, vendor))),
    );
  }

  /** Adds the next step to the form's own step model. */
  getNextMultiStepFormConstructor(
    form: MultiStepPaymentFormModel,
  ): Observable<MultiStepVendorModel> {
    const { NextStep = '', vendorId, fields, PaymentId } = form.toVXModel();
    const answered = form.CurrentStep;
    return this.getPupayStep(NextStep, vendorId, fields, PaymentId).pipe(
      map((reply) => (this.MultiStepModel = form.stepModel.prepareNewStepData(reply, answered))),
    );
  }

  getPupayStep(
    step: string,
    vendorId: string,
    fields: readonly VendorFieldValue[],
    paymentId?: string,
  ): Observable<StepReply> {
    this.byQr = this._origin.navigatesByQr;
    return this._vendors
      .ask<StepReply & Verdict & { NeedResetForm?: boolean }>('/pupay-step', {
        Id: paymentId || undefined,
        CustomerId: this._bank.CustomerId,
        allparameters: true,
        VendorId: vendorId,
        TerminalType: 'mobile',
        Step: step,
        ADDITIONAL: fields,
        Benefit: this._origin.hasBenefit,
        ClientInfo: this._origin.clientInfo(this._origin.paymentType(this.byQr)),
      })
      .pipe(
        map((reply) => {
          if (isAccepted(reply)) return reply;
          const isFirst = step === FIRST_STEP;
          // A form that starts anew asks for the first step: a reset there would never end.
          if (reply.NeedResetForm && !isFirst) this.needResetForm.next(vendorId);
          const text = (!isFirst && reply.Message) || PaymentUnavailableText;
          throw HttpError.create(text, reply.Error);
        }),
      );
  }

  /** Finds the real vendor behind a universal one: the entry "ActualVendor" names it. */
  getUniversalVendorInfo(request: VendorPaymentRequest): Observable<CheckReply> {
    return this._vendors
      .ask<CheckReply>('/univers-vendor-info', {
        CustomerId: this._bank.CustomerId,
        VendorId: request.vendorId,
        TerminalType: 'internet',
        ADDITIONAL: request.fields,
      })
      .pipe(map((reply) => (reply.Error === undefined ? reply : accepted(reply))));
  }

  /** A form that a code has filled whole says `byQr` itself: its navigation may have ended by now. */
  checkPaymentVX(
    request: VendorPaymentRequest,
    paymentId?: string,
    byQr = this._origin.navigatesByQr,
  ): Observable<CheckReply> {
    this.byQr = byQr;
    const type = this._origin.paymentType(byQr, request);
    return this._vendors
      .ask<CheckReply>(request.isMultiPayment ? '/multi-pay-info-v2' : '/pupay-check', {
        CustomerId: this._bank.CustomerId,
        allparameters: true,
        VendorId: request.vendorId,
        Summa: request.sum,
        Commis: request.commis,
        TerminalType: 'internet',
        ADDITIONAL: request.fields,
        Id: type === 'QR' ? this.qrId : paymentId,
        ...(type && {
          Benefit: this._origin.hasBenefit,
          ClientInfo: this._origin.clientInfo(type),
        }),
      })
      .pipe(map(accepted));
  }

  getPaymentCommisVX(request: VendorPaymentRequest): Observable<FeeReply> {
    return this._vendors
      .ask<FeeReply>('/pupay-commission', {
        CustomerId: this._bank.CustomerId,
        allparameters: true,
        Summa: request.sum,
        Commis: request.commis,
        Id: fieldValueOf(request.fields, 'CommisionVendor') || request.vendorId,
        TerminalType: 'internet',
        ADDITIONAL: request.fields,
        // This request alone takes the flag as a text.
        Benefit: this._origin.benefit,
      })
      .pipe(map(accepted));
  }

  /** An order. It delivers when the bank has approved; `responseVx` then says what the vendor has made of it. */
  executePaymentWithVX(
    model: VendorPaymentModel,
    request: VendorPaymentRequest,
  ): Observable<ExecutionReply> {
    const type = this._origin.paymentType(this.byQr, request);
    return this._bank
      .orderAction<ActionReply<BankResult> & ExecutionReply>(
        ApiModule.LyvVendrix,
        ApiAction.LyvExecutePayment,
        {
          ib: debitOf(model, {
            VENDOR_NAME: model.VendorName,
            ACCOUNT: this.getAccountVXValue(model, request),
          }),
          vx: {
            VendorId: request.vendorId,
            Summa: request.sum,
            Benefit: this._origin.hasBenefit,
            TerminalType: 'internet',
            ADDITIONAL: request.fields,
            ClientInfo: type ? this._origin.clientInfo(type) : undefined,
          },
        },
      )
      .pipe(map((reply) => ({ responseVx: reply.responseVx, responseIb: resultOf(reply) })));
  }

  /** The older order, without the vendor's half. The bank may answer it with a question, which comes as a value. */
  executePayment(model: VendorPaymentModel): Observable<BankResult | HttpError | undefined> {
    return this._bank
      .orderAction<ActionReply<BankResult>>(
        ApiModule.Vendors,
        ApiAction.ExecutePayment,
        debitOf(model),
      )
      .pipe(
        map(resultOf),
        catchError((error: HttpError) => {
          if (error.ErrorCode || !error.NeedsConfirmation) throw error;
          return of(error);
        }),
      );
  }

  /** The payer's account with the vendor. */
  getAccountVXValue(model: VendorPaymentModel, request: VendorPaymentRequest): string {
    return fieldValueOf(request.fields, model.AccountFieldName) ?? '';
  }

  /** The vendors that accept a code. Without any it fails, and the error's `Data` is the service's reply. */
  getPaymentQRCodeInfo(code: string): Observable<VendorItemModel[]> {
    this._forgetCode();
    this.qrCode = code;
    return this._askAboutCode<QrVendorsReply>('/qr-vendors', { QR: code }).pipe(
      map((reply) => {
        const vendors = VendorItemModel.prepareData(reply.Vendors).sort(byOrderAndRang);
        // A late answer must not give its identifier to the code that was scanned since.
        const isCurrent = this.qrCode === code;
        if (isCurrent) this.qrData = reply.QRData;
        if (!isAccepted(reply) || !vendors.length) {
          const error = HttpError.create(reply.Messages?.join('\n') || NoVendorText, reply.Error);
          error.Data = reply;
          throw error;
        }
        if (isCurrent) Object.assign(this, { qrId: reply.Id, qrVendors: vendors });
        return vendors;
      }),
    );
  }

  /**
   * Prepares `qrModel`. The code's amount is taken only when the code can be for nobody else. Ends
   * without a value when the client goes elsewhere meanwhile.
   */
  getPaymentQRCodeVendorInfo(
    code: string,
    vendorId: string,
    targets?: { HasOnlyOneVendor: boolean } | null,
  ): Observable<QrTarget> {
    return this._askAboutCode<QrVendorReply>('/qr-vendor-data', { Id: vendorId, QR: code }).pipe(
      takeUntil(this._router.events.pipe(filter((event) => event instanceof NavigationStart))),
      map(accepted),
      map(({ Vendor, QRData }) => {
        if (!Vendor) throw HttpError.create(NoVendorText);
        const vendor = new VendorModel(
          Vendor,
          false,
          targets?.HasOnlyOneVendor ? QRData : undefined,
        );
        this.qrData = QRData;
        this.qrModel = vendor;
        this._keepFields(vendor);
        const groupId = Vendor.Properties.Senior ?? '';
        return { groupId, targetId: vendor.Id, title: vendor.VendorName };
      }),
    );
  }

  private _askAboutCode<Reply>(path: string, question: object): Observable<Reply> {
    return this._vendors.ask(path, {
      ...question,
      Benefit: this._origin.hasBenefit,
      ClientInfo: this._origin.clientInfo('QR', 'mobile'),
    });
  }

  private _keepFields({ Fields }: VendorModel): void {
    this.vendorData = Fields.filter(({ Name }) => Name !== SUMSTRS_FIELD);
  }

  private _forgetCode(): void {
    this.qrCode = this.qrData = this.qrId = this.qrModel = undefined;
    this.qrVendors = [];
  }
}

function debitOf(
  { SourceAccount, Amount, Currency, Comment, MCC, ANYWAY_ID }: VendorPaymentModel,
  more: Record<string, string | undefined> = {},
): Record<string, unknown> {
  const attributes = Object.entries({ MCC, ANYWAY_ID, ...more });
  return {
    SourceAccount,
    VendorAccount: VENDOR_ACCOUNT,
    Amount,
    Currency,
    Comment,
    VendorAttributes: attributes.map(([Name, Value]) => ({ Name, Value })),
  };
}

function resultOf(reply: ActionReply<BankResult>): BankResult | undefined {
  return reply.mcp?.Body?.ActionRs?.ActionResult;
}
