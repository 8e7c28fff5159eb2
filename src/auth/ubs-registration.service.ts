import { inject, Service } from '@angular/core';
import { catchError, map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCallOptions, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { judgeOrder } from '@bank/core/requests/judge-order';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { yesByStatus } from '@bank/core/requests/order-tests';
import type { ConfirmDataItem } from '@bank/operations/confirmation/protocol';
import { NoInformationText } from './model/sign-in-texts';
import type {
  UbsQuestionnaireModel,
  UbsQuestionnaireRecord,
} from './model/ubs-questionnaire-model';

/** The outcome of the search for a person by phone. */
export interface FoundClient {
  Result?: number;
  Code?: number;
  /** Leads to the identification; holds its secret. */
  Link?: string;
}

interface SecretRequest {
  res_secret: string;
}

/** The requests of the registration through the national biometric system. They need a session, and nobody signed in. */
@Service()
export class UbsRegistrationService {
  private readonly _bank = inject(BankCalls);

  /** `phone` is "7" and ten digits. Any good reply says that the code has gone out. */
  sendDynamicCode(phone: string): Observable<ConfirmationRequest> {
    const data = { Clientphone: phone };
    return this._exchange(ApiAction.SendDynamicCode, data).pipe(
      map(() => codeRequest(phone)),
      catchError(withoutHistory),
    );
  }

  /** "1" means that the code is right. */
  checkDynamicCode(Code: string): Observable<string> {
    return this._exchange<{ code?: string } | null>(ApiAction.CheckDynamicCode, { Code }).pipe(
      map((body) => {
        if (!body?.code) throw unknownOutcome();
        return body.code;
      }),
      catchError(withoutHistory),
    );
  }

  findClient(phone: string): Observable<FoundClient | undefined> {
    return this._read(ApiAction.FindClient, { Clientphone: phone, source: 'MBL' });
  }

  getQuestionnaire(res_secret: string): Observable<UbsQuestionnaireRecord | undefined> {
    return this._read(ApiAction.GetQuestionnaire, { res_secret });
  }

  /** The bank's code, which nobody judges: a refusal fails. */
  checkCodeWord(code_word: string): Observable<number | undefined> {
    return this._read<{ ERRORCODE?: number } | undefined>(ApiAction.CheckCodeWord, {
      code_word,
    }).pipe(map((reply) => reply?.ERRORCODE));
  }

  /** Delivers the identifier of the statement's file. */
  createDKBO(data: ReturnType<UbsQuestionnaireModel['toDto']>): Observable<string | undefined> {
    return this._order<{ UUID_DKBO?: string }>(ApiAction.CreateDKBO, data).pipe(
      map((reply) => reply.UUID_DKBO),
    );
  }

  /** Delivers the file as Base64. */
  getFile(request: SecretRequest & { fileUUID: string }): Observable<string | undefined> {
    return this._read<{ CONTENT?: string } | undefined>(
      ApiAction.GetFile,
      { ...request },
      { isDocument: true },
    ).pipe(map((reply) => reply?.CONTENT));
  }

  /** Has the bank send the code that signs the statement; any reply but a refusal says so. */
  sendSigningCode(request: SecretRequest & { phone: string }): Observable<ConfirmationRequest> {
    return this._exchange(ApiAction.SignatureDKBO, { ...request, action: 'CODE' }).pipe(
      map((reply) => judgeOrder(reply, undefined, { test: yesByStatus })),
      map(() => codeRequest('')),
      catchError(withoutHistory),
    );
  }

  /** Signs the statement. What the reply says beside a refusal has no known meaning. */
  signatureDKBO(request: SecretRequest & { code: string }): Observable<unknown> {
    return this._order(ApiAction.SignatureDKBO, { ...request, action: 'CHECK' });
  }

  completeClient(request: SecretRequest & { idClient: string }): Observable<unknown> {
    return this._order(ApiAction.CompleteClient, { ...request });
  }

  private _read<Reply>(
    action: ApiAction,
    data: Fields,
    options?: BankCallOptions,
  ): Observable<Reply> {
    return this._bank.action(ApiModule.LyvUbsService, action, data, options);
  }

  private _order<Reply>(action: ApiAction, data: Fields): Observable<Reply> {
    return this._bank.orderAction<Reply>(ApiModule.LyvUbsService, action, data, {
      test: yesByStatus,
    });
  }

  private _exchange<Body>(action: ApiAction, data: Fields): Observable<Body> {
    return this._bank
      .exchange<Body>({ module: ApiModule.LyvUbsService, action, data }, { isOrder: true })
      .pipe(map(({ Data }) => Data));
  }
}

/** Whoever is no client yet can't look into the history for what a lost answer leaves open. */
function withoutHistory(error: HttpError): never {
  throw error.OutcomeUnknown ? HttpError.create(NoInformationText) : error;
}

/** The request that the code dialogs want, for codes that these calls send and check. */
function codeRequest(address: string): ConfirmationRequest<ConfirmDataItem[]> {
  const values = { OTP: '', Address: address, LifeTime: '60', TriesLeft: '1', PasswordCount: '0' };
  const items = Object.entries(values).map(([Id, Value]) => ({
    Pid: { Id },
    Properties: { FieldType: '', Value },
  }));
  return new ConfirmationRequest('8334267664515', items);
}
