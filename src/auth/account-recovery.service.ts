import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, throwError } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { HttpError } from '@bank/core/requests/http-error';
import { yesByAnswer, yesByField } from '@bank/core/requests/order-tests';
import { RequestService } from '@bank/core/requests/request.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import type { AccessRecoveryModel } from './model/access-models';
import { deviceData, deviceType } from './model/device-data';
import type { LoginDto } from './model/login-model';
import { parseUserAgent } from './model/user-agent';

/** What the bank knows of a client who has named themselves without a password. */
export interface ClientIndentResult {
  errorCode: number | undefined;
  /** Resets the password of a client who has one. */
  token?: string;
  /** The login of a client who has none yet, or whose password needs no reset. */
  telebankId?: string;
  phoneAlias?: string;
}

interface ClientIndentRecord {
  ERRORCODE?: number;
  TOKEN?: string;
  TELEBANKID?: string;
  PHONEALIAS?: string;
}

/** These two calls travel without a `dataType`. */
const envelope = { dataType: undefined };

/** The requests of clients who have lost their password or never had one. They need a session, and nobody signed in. */
@Service()
export class AccountRecoveryService {
  private readonly _bank = inject(BankCalls);
  private readonly _requests = inject(RequestService);

  clientIndent(record: AccessRecoveryModel): Observable<ClientIndentResult> {
    const { keyWord: keyword, ...proof } = record.toDto();
    const data = { ...proof, sessionId: this._requests.SessionId, keyword };
    return this._bank
      .action<ClientIndentRecord | undefined>(
        ApiModule.LyvAuthService,
        ApiAction.ClientIndent,
        data,
        { envelope },
      )
      .pipe(
        map((reply) => {
          const { ERRORCODE, TOKEN, TELEBANKID, PHONEALIAS } = reply ?? {};
          // A registration would take silence for a client who has access already.
          if (ERRORCODE === undefined && !TOKEN && !TELEBANKID) {
            throw HttpError.create(NoAnswerText);
          }
          return {
            errorCode: ERRORCODE,
            ...(TOKEN && { token: TOKEN }),
            ...(TELEBANKID && { telebankId: TELEBANKID }),
            ...(PHONEALIAS && { phoneAlias: PHONEALIAS }),
          };
        }),
      );
  }

  /** Delivers the login to sign in with, under the shared password. */
  resetPassword({ errorCode, token, telebankId }: ClientIndentResult): Observable<string> {
    if (!token) {
      return errorCode === 0 && telebankId
        ? of(telebankId)
        : throwError(() => HttpError.create(NoAnswerText));
    }
    return this._bank
      .orderAction<{ telebankId: string }>(
        ApiModule.LyvAuthService,
        ApiAction.ResetPassword,
        { token, sessionId: this._requests.SessionId },
        { envelope, test: yesByField('telebankId') },
      )
      .pipe(map((reply) => reply.telebankId));
  }

  /**
   * Signs in with the shared password of the settings, whatever the record says. Delivers an
   * `HttpError` when the bank asks for a confirmation, and nothing but an end's value when it does not.
   */
  doLogon(
    { login }: Pick<LoginDto, 'login'>,
    deviceInfo?: string,
    deviceId?: string,
  ): Observable<HttpError | undefined> {
    const agent = parseUserAgent();
    const data = {
      login,
      password: SettingsLoader.Instance.stubs?.recovery,
      deviceData: deviceData(agent, agent.kind === 'desktop' ? undefined : deviceInfo, deviceId),
    };
    // As at any sign-in, a good answer lets in: it need not be called an approval.
    return this._bank
      .orderAction(ApiModule.User, ApiAction.DoLogon, data, { test: yesByAnswer })
      .pipe(
        map(() => undefined),
        catchError((error: HttpError) => {
          if (error.ErrorCode === 'UndefinedSecretCode') return of(undefined);
          return error.ErrorCode ? throwError(() => error) : of(error);
        }),
      );
  }

  switchDevice(): number {
    return deviceType(parseUserAgent());
  }
}
