import { inject } from '@angular/core';
import { catchError, map, Observable, of, shareReplay, switchMap } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCallOptions, Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { ActionResult, ClientRequests } from './client-requests';
import type { CardRegistrationDto } from './model/access-models';
import { LoginType } from './model/login-model';
import {
  ClientTestCheckReply,
  ClientTestQuestionsReply,
  CodeWordOperationRecord,
  CodeWordOperationReply,
  readCodeWordOperation,
  readTestCheck,
  readTestQuestions,
  TestAnswer,
} from './model/security-replies';
import { UserCredentials } from './model/user-credentials-model';
import { UserStorage } from './user-storage';

/** The PIN that ends a lock replays the stored sign-in, which must have followed the change by then. */
const AlsoAfterLock: BankCallOptions = { outlivesSession: true };

/** The side of `UserService` that changes what lets the client in: login, password, code word, card PIN. */
export abstract class AccessRequests extends ClientRequests {
  protected readonly storage = inject(UserStorage);
  private readonly _preferences = inject(AppPreferencesService);

  /** Recovery and registration pass an empty old password. */
  setUserPassword(oldPassword: string, newPassword: string): Observable<ActionResult | undefined> {
    const changed = this.order(
      ApiModule.User,
      ApiAction.SetPassword,
      {
        password: this.requests.passwordEncryption(newPassword),
        oldPassword: this.requests.passwordEncryption(oldPassword),
      },
      AlsoAfterLock,
    ).pipe(
      catchError((error: HttpError) => {
        if (error.ErrorCode !== 'PasswordsMustNotMatch') throw error;
        // It may hold no more than the code's symbolic name.
        const text = error.ErrorCodeText ?? '';
        const isForClient = /[а-я]/i.test(text);
        throw HttpError.create(
          isForClient ? text : 'Новый пароль должен отличаться от старого',
          error.ErrorCode,
        );
      }),
    );
    return this._followedByStoredSignIn(changed, () => of({ Password: newPassword }));
  }

  /** An alias that is not given stays as it is. */
  setUserAlias(
    text?: string | null,
    numeric?: string | null,
  ): Observable<ActionResult | undefined> {
    const changed = this.order(
      ApiModule.User,
      ApiAction.SetAlias,
      {
        text: text || undefined,
        numeric: numeric || undefined,
      },
      AlsoAfterLock,
    );
    return this._followedByStoredSignIn(changed, (login) => this._renamed(login, text, numeric));
  }

  /** For a change of the login whose answer was lost, and which the bank turns out to have made. */
  followUserAlias(text: string): Observable<unknown> {
    return this._followedByStoredSignIn(of(null), (login) => this._renamed(login, text));
  }

  /** Sends nothing, and gives no stream, without a card number or a PIN. */
  setUserPin(pan: string, pin: string): Observable<ActionResult | undefined> | undefined {
    if (!pan || !pin) return undefined;
    const newCardPIN = this.requests.passwordEncryption(pin);
    return this.order(ApiModule.Cards, ApiAction.SetPIN, { pan, newCardPIN });
  }

  /** Needs a session, but nobody signed in. */
  register(dto: CardRegistrationDto): Observable<ActionResult | undefined> {
    return this.order(ApiModule.User, ApiAction.DoRegistration, {
      cardPan: dto.CardPan,
      cardPin: this.requests.passwordEncryption(dto.CardPin),
      newPin: this.requests.passwordEncryption(dto.NewPin),
      cardValidThru: dto.CardValidThru,
      birthday: dto.Birthday,
      userName: dto.Username,
      phone: dto.Phone,
    });
  }

  addNewCodeword(codeword?: string | null): Observable<CodeWordOperationReply | undefined> {
    return this._codeWordOperation('CB_ADDCODEWORD', { CODEWORD: codeword ?? '' });
  }

  /** The bank sends a code, which `checkSmsCode` answers. */
  deleteCodeword(): Observable<CodeWordOperationReply | undefined> {
    return this._codeWordOperation('CB_DELETECODEWORD');
  }

  checkSmsCode(
    code: string | number,
    trying: number,
  ): Observable<CodeWordOperationReply | undefined> {
    return this._codeWordOperation('CB_CW_CHECKSMSCODE', { CODE: Number(code), TRYING: trying });
  }

  /** Has the bank check the code word, and keeps a right one for later confirmations. */
  getClientCodeWord(codeword: string): Observable<unknown> {
    const CodeWord = codeword.trim();
    return this.asCustomer(() =>
      this.bank.call<{ ERRORCODE?: number } | undefined>(
        'CB_GETCLIENTCODEWORD',
        { CODEWORD: CodeWord },
        { envelope: { dataType: undefined } },
      ),
    ).pipe(
      this.untilSessionEnds(),
      switchMap((value) => {
        if (value?.ERRORCODE === 0) return this.storage.update({ CodeWord });
        throw HttpError.create('Запрос проверки корректности кодового слова не прошел');
      }),
    );
  }

  getClientTestQuestions(): Observable<ClientTestQuestionsReply | undefined> {
    return this.bank
      .call<object | undefined>('CB_GETCLIENTTESTQUESTIONS')
      .pipe(map((value) => value && readTestQuestions(value)));
  }

  checkClientTestQuestion(
    answers: readonly TestAnswer[],
  ): Observable<ClientTestCheckReply | undefined> {
    return this.bank
      .call<object | undefined>('CB_CHECKCLIENTTESTQUESTION', { TESTANSWERS: answers })
      .pipe(map((value) => value && readTestCheck(value)));
  }

  private _codeWordOperation(
    service: string,
    fields?: Fields,
  ): Observable<CodeWordOperationReply | undefined> {
    return this.bank
      .orderWithResult<CodeWordOperationRecord>(service, fields)
      .pipe(map(readCodeWordOperation));
  }

  /**
   * A sign-in by PIN replays the stored login and password, and outdated ones would get the client
   * blocked. So they follow an approved change also when its screen has stopped listening.
   */
  private _followedByStoredSignIn<Result>(
    order: Observable<Result>,
    change: (storedLogin: string) => Observable<UserCredentials | null>,
  ): Observable<Result> {
    const customer = this.bank.CustomerId;
    const followed = order.pipe(
      switchMap((result) =>
        this.storage.get().pipe(
          switchMap((stored) =>
            stored?.Login && customer && customer === this.bank.CustomerId
              ? change(stored.Login)
              : of(null),
          ),
          switchMap((fields) => this.storage.update(fields)),
          // The bank has made the change, whatever the store says.
          catchError(() => of(null)),
          map(() => result),
        ),
      ),
      shareReplay(1),
    );
    followed.subscribe({ error: () => undefined });
    return followed.pipe(this.untilSessionEnds());
  }

  private _renamed(
    login: string,
    text?: string | null,
    numeric?: string | null,
  ): Observable<UserCredentials | null> {
    // A phone number names the client whatever the aliases are.
    if (this._preferences.lastLogin?.type === LoginType.phone) return of(null);
    const renamed = (/^\d+$/.test(login) && numeric) || text;
    return renamed ? this._rename(login, renamed) : of(null);
  }

  /** The bank goes on knowing the device under the new login. */
  private _rename(former: string, login: string): Observable<UserCredentials> {
    this._preferences.lastLogin = { login, type: LoginType.login };
    return this._preferences.getDeviceIdByLogin(former).pipe(
      switchMap((id) => {
        this._preferences.removeDeviceIdByLogin(former);
        return id ? this._preferences.setDeviceIdByLogin(login, id) : of(undefined);
      }),
      map(() => ({ Login: login })),
    );
  }
}
