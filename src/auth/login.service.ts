import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, switchMap, throwError } from 'rxjs';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, ReadReply } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { judgeOrder, ServiceResult } from '@bank/core/requests/judge-order';
import { RequestService } from '@bank/core/requests/request.service';
import { GenericResponse } from '@bank/core/requests/request-types';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { deviceData, deviceType } from './model/device-data';
import { LoginDto } from './model/login-model';
import { blockedAccountText, presetSignInErrors } from './model/sign-in-errors';
import { NoInformationText } from './model/sign-in-texts';
import { UnknownCustomerError } from './model/unknown-customer-error';
import { parseUserAgent } from './model/user-agent';
import { readUserInfo, UserCredentialsModel, UserInfoRecord } from './model/user-credentials-model';

/** The key of the user information in the answer cache and in session storage. */
export const GET_USER_INFO = 'GET_USER_INFO';

interface LogonBody {
  data?: { response?: ActionReply<(ServiceResult<unknown> & { DeviceId?: string }) | undefined> };
}

/** The bank's reply, or an error without a code: as a rule its request for a confirmation. */
export type LogonAnswer = GenericResponse<LogonBody> | HttpError;

/** The sign-in request itself, and who the bank says has signed in. */
@Service()
export class LoginService {
  private readonly _bank = inject(BankCalls);
  private readonly _requests = inject(RequestService);
  private readonly _session = inject(SessionIdStoreService);
  private readonly _cache = inject(DataService);
  private readonly _untilSessionEnds = untilSessionEnds();

  constructor() {
    presetSignInErrors();
  }

  /** A sign-in that needs no confirmation has read the user information when it answers. */
  login(dto: LoginDto, deviceInfo?: string, storedDeviceId?: string): Observable<LogonAnswer> {
    const data = {
      login: dto.login,
      password: this._requests.passwordEncryption(dto.password),
      deviceData: deviceData(parseUserAgent(), deviceInfo, storedDeviceId),
    };
    return this._bank
      .exchange<LogonBody>({ module: ApiModule.User, action: ApiAction.DoLogon, data })
      .pipe(
        catchError((error: HttpError) =>
          error.ErrorCode ? throwError(() => explained(error)) : of(error),
        ),
        switchMap((answer) => {
          if (answer instanceof HttpError) return of(answer);
          // Asked who has signed in, the bank would end the session, and the client hear nothing.
          const reply = answer.Data?.data?.response;
          if (!reply) throw HttpError.create(NoInformationText);
          judgeOrder(reply, reply.mcp?.Body?.ActionRs?.ActionResult, { test: () => 'done' });
          return this.getUserInfo().pipe(map(() => answer));
        }),
      );
  }

  /** Asked once a session. Requests carry the client's identifier by the time it answers. */
  getUserInfo(sessionId?: string): Observable<UserCredentialsModel> {
    return this._cache
      .runCached({ type: CacheType.Personal, key: GET_USER_INFO }, () => this._fetch(sessionId))
      .pipe(
        switchMap((info) => this._session.setCustomerId(info.CustomerId).pipe(map(() => info))),
        this._untilSessionEnds(),
      );
  }

  switchDevice(): number {
    return deviceType(parseUserAgent());
  }

  private _fetch(sessionId?: string): Observable<UserCredentialsModel> {
    return this._bank
      .action<ReadReply<UserInfoRecord> | undefined>(ApiModule.User, ApiAction.GetInfo, undefined, {
        envelope: sessionId ? { sessionId } : {},
      })
      .pipe(
        map((reply) => {
          const info = readUserInfo(reply?.mcp?.Body?.ReadRs?.Properties);
          if (!info.CustomerId) throw new UnknownCustomerError();
          return info;
        }),
      );
  }
}

function explained(error: HttpError): HttpError {
  if (error.ErrorCode === 'AuthenticationErrorByBlockingUser') {
    error.ErrorText = blockedAccountText();
    error.ShowToast = false;
  }
  return error;
}
