import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { afterOrder } from '@bank/core/requests/after-order';
import { BankCallOptions, Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { refusal, ServiceValue } from '@bank/core/requests/judge-order';
import { yesBy } from '@bank/core/requests/order-tests';
import { Environment } from '@bank/core/settings/environment';
import { DataService } from '@bank/core/storage/data.service';
import { SentCode } from '@bank/operations/signing/signing';
import { ProductRequestBase, WithoutDataType } from '@bank/products/product-request-base';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { CreditService } from './credit.service';
import { CreditCaseRecord } from './model/credit-case-dto';
import {
  CreditBase64File,
  CreditCaseCreationResult,
  CreditFileRecord,
} from './model/credit-case-results';
import { CreditCodeTarget } from './model/credit-case-sms-code-form-model';

/** A contract that waits to be concluded. */
export interface ContractToSign {
  CaseId?: string | number;
  ContractNO?: string;
  Phone?: string;
  IsAvailableSign?: boolean;
}

/** `RESULT` says yes by the text "1"; in the signing of the notice, by the number 0. */
export interface CreditSignReply extends ServiceValue, SentCode {
  RESULT?: string | number;
  RESULTTEXT?: string;
  HINT?: string;
  /** Seconds for which the code is good. */
  LIFETIME?: number | string;
}

const NOTICE = 'NOTIFICATIONPDN';

/** These services always answer with a value: one without its code names no outcome. */
const ByErrorCode = { test: yesBy('ERRORCODE', 0) };
const CaseOrder = { ...WithoutDataType, ...ByErrorCode };
const WithAnyCode = {
  acceptsCodeOne: true,
  test: (value?: ServiceValue) => (value?.ERRORCODE === undefined ? 'unknown' : 'done'),
} as const;
/** The format is named among the fields instead. */
const SmsEnvelope: BankCallOptions = { ...WithoutDataType, payload: { dataType: undefined } };

/** Applying for a loan and signing for it: the application, the notice of the debt load, the contract. */
@Service()
export class CreditCaseService extends ProductRequestBase {
  private readonly _data = inject(DataService);
  private readonly _toasts = inject(ToastsService);

  /** Gives the target its `caseId`. A refusal is told in a toast, and leaves it without one. */
  creditCaseCheckAvailableSign<Target extends CreditCodeTarget>(
    target: Target,
  ): Observable<Target> {
    type Reply = ServiceValue & { CASEID?: string };
    return this.bank
      .call<Reply | undefined>(
        'CB_CREDITCASECHECKAVAILABLESIGN',
        { PHONE: target.phone },
        WithoutDataType,
      )
      .pipe(
        map((value) => {
          if (value?.ERRORCODE === 0) target.caseId = value.CASEID ?? '';
          return target;
        }),
        catchError((error: HttpError) => {
          if (!error.ErrorCode) throw error;
          this._toasts.showAttentionToast(error.ErrorText || EmptyErrorText);
          error.IsTold = true;
          target.refusal = error;
          return of(target);
        }),
      );
  }

  getCreditCaseSignPdf(userData: Fields, caseId = ''): Observable<CreditBase64File | undefined> {
    return this.bank
      .call<CreditFileRecord | undefined>(
        'CB_CREDITCASEANKETAFILE',
        { USERDATA: userData, CASEID: caseId },
        { isDocument: true },
      )
      .pipe(map((value) => CreditBase64File.create(value) ?? undefined));
  }

  creditCaseSendSMS<Target extends CreditCodeTarget>(
    target: Target,
    trying: number,
    phone?: string,
  ): Observable<Target> {
    return this.otpCreditCaseSendSMS(target, trying, phone).pipe(map(() => target));
  }

  /** The same send for `CodeSigning`, which reads the tries that are left. */
  otpCreditCaseSendSMS(
    target: CreditCodeTarget,
    trying: number,
    phone?: string,
  ): Observable<SentCode> {
    const service = 'CB_CREDITCASESENDSMS';
    const fields = {
      dataType: CoreConstants.DataType,
      SERVICE: service,
      IDCLIENT: this.bank.CustomerId,
      LANG: CoreConstants.Localization,
      PHONE: phone || target.phone,
      TRYING: String(trying),
      CASEID: target.caseId,
    };
    return this.bank.order<SentCode>(service, fields, { ...SmsEnvelope, ...ByErrorCode });
  }

  /** Delivers `result` for the right code, and false for a wrong one. */
  otpCreditCaseCheckSMSCode<Result>(
    { phone, caseId }: CreditCodeTarget,
    code: string,
    trying: number,
    result: Result,
  ): Observable<Result | false> {
    const fields = { PHONE: phone, TRYING: String(trying), CASEID: caseId, CODE: code };
    return this.bank
      .order<CreditSignReply>('CB_CREDITCASECHECKSMSCODE', fields, CaseOrder)
      .pipe(map(({ RESULT }) => RESULT === '1' && result));
  }

  /** The addresses go as the service of suggestions gave them. */
  saveAddress(caseId: string, registration: unknown, living: unknown): Observable<unknown> {
    const service = 'CB_GETDADATAADDRESS';
    const fields = {
      SERVICE: service,
      IDCLIENT: this.bank.CustomerId,
      CASEID: caseId,
      REGADDRESSDADATA: registration,
      LIVEADDRESSDADATA: living,
      LANG: CoreConstants.Localization,
    };
    return this.bank
      .order<{ RESULT?: unknown }>(service, fields, CaseOrder)
      .pipe(map(({ RESULT }) => RESULT));
  }

  /** `phone`: the form's `PHONEMOBILE`. */
  createCreditCase(
    userData: Fields,
    caseId = '',
    phone?: string,
  ): Observable<CreditCaseCreationResult> {
    const order = this.bank.order<{ CREDITCASE?: CreditCaseRecord }>(
      'CB_CREDITCASECREATECASE',
      { USERDATA: userData, CASEID: caseId, VERSION: 2, APPVERSION: Environment.appVersion },
      ByErrorCode,
    );
    return afterOrder(order, () => this._forgetCases()).pipe(
      map(({ CREDITCASE }) => new CreditCaseCreationResult(CREDITCASE, phone)),
    );
  }

  /** Has the code for the notice of the debt load sent. A no comes as a value, not as a failure. */
  signPDNDoc(caseId: string | number): Observable<CreditSignReply | HttpError> {
    const fields = {
      USERDATA: { CASEID: caseId },
      TYPE: NOTICE,
      APPVERSION: Environment.appVersion,
    };
    return this.bank
      .order<CreditSignReply>('CB_REQUESTSIGN', fields, WithAnyCode)
      .pipe(
        map((value) =>
          value.ERRORCODE === 0 && value.RESULT === 0
            ? value
            : refusal(value, value.RESULTTEXT, value.ERRORCODE),
        ),
      );
  }

  /** An `ERRORCODE` other than 0 in the value means a wrong code. */
  checkSmsCodePdnSign(caseId: string | number, code: string): Observable<CreditSignReply> {
    const fields = { USERDATA: { CASEID: caseId }, TYPE: NOTICE, CODE: code };
    const order = this.bank.order<CreditSignReply>('CB_CHECKSMSCODE', fields, WithAnyCode);
    return afterOrder(order, () => this._forgetCases());
  }

  /** The phone for the code; without one the contract can't be signed. */
  contractCheckAvailableSign(
    contract: ContractToSign,
    consent: boolean,
  ): Observable<string | undefined> {
    type Reply = CreditSignReply & { PHONE?: string };
    const fields = { CONTRACTNO: contract.ContractNO, ASSIGNMENTRIGHTS: consent ? '1' : '0' };
    return this.bank
      .call<Reply | undefined>('CB_CONTRACTCHECKAVAILABLESIGN', fields, WithoutDataType)
      .pipe(
        map((value) => {
          if (value?.ERRORCODE !== 0) return undefined;
          if (value.RESULT !== '1' || !value.PHONE) return '';
          contract.IsAvailableSign = true;
          return value.PHONE;
        }),
      );
  }

  /** False when no code went out. */
  contractSendSMS(
    contract: ContractToSign,
    trying: number,
    phone?: string,
  ): Observable<SentCode | false> {
    return this.bank
      .order<CreditSignReply>('CB_CONTRACTSENDSMS', codeFields(contract, trying, phone), CaseOrder)
      .pipe(map(({ RESULT, ATTEMPTLEFT }) => RESULT === '1' && { ATTEMPTLEFT }));
  }

  /** `RESULT` "1" in the value means that the contract is signed. */
  contractCheckSmsCode(
    contract: ContractToSign,
    code: string,
    trying: number,
  ): Observable<CreditSignReply> {
    const fields = { ...codeFields(contract, trying), CODE: code };
    const order = this.bank.order<CreditSignReply>('CB_CONTRACTCHECKSMSCODE', fields, CaseOrder);
    return afterOrder(order, () => this._forgetCases());
  }

  private _forgetCases(): void {
    this._data.dataChange(CreditService.CREDIT_CASE_LIST);
    this._data.dataChange(CreditService.CREDIT_CONTRACT_LIST);
  }
}

function codeFields(contract: ContractToSign, trying: number, phone?: string): Fields {
  return {
    PHONE: phone || contract.Phone,
    TRYING: String(trying),
    CASEID: String(contract.CaseId ?? ''),
    CONTRACTNO: String(contract.ContractNO ?? ''),
  };
}
