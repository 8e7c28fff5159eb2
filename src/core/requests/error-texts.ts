/** The numeric codes of the server's platform; an `HttpError` carries them as text. */
export enum ErrorCode {
  /**
   * An error without a code of its own gets this one in two forms: `HttpError.create` writes the
   * text '0', while an HTTP body that can't be read yields the number 0. Just the number is falsy,
   * so `SetCustomText` tells the two apart when it checks for a missing code.
   */
  Unknown = 0,
  DataNotFound = 1,
  DateFromGraterDateTo = 1004,
  UserBlocked = 1005,
  ServiceMode = 1006,
  InternalErrorService = 1007,
  MandatoryParameterMissing = 1008,
  InvalidFormat = 1009,
  AuthError = 1010,
  OrganizationIsBlocked = 1014,
  AccountNotFound = 3013,
  DocumentNotFound = 3014,
  CryptoProviderNotInstalled = 5000,
  CryptoProviderNotLoggedIn = 5001,
  /**
   * From here down no code has an entry in `ErrorTexts`, so `SetCustomText` leaves the server's
   * text in place even while the application's own texts are switched on.
   */
  CryptoTokenNotFound = 5002,
  CryptoCertNotMatch = 5003,
  MessageProDirectoryNotEmpty = 5101,
  MessageProPsePassword = 5102,
  MessageProPkPassword = 5103,
  IS_PASSWORD_INVALID = 6101,
  IS_PHONE_NUMBER_ALREADY_CONFIGMED = 6102,
  IS_PHONE_NUMBER_CONFIRMATION_CODE_INVALID = 6103,
  IS_OBJECT_NOT_FOUND = 6404,
  LK_BANK_NOT_RESPONDING = 7001,
  LK_BANK_DENIED = 7002,
  LK_BANK_ERROR = 9001,
}

export interface ErrorMessageOptionsRecord {
  /**
   * Left out, the earlier choice stands.
   */
  useCustomErrorMessage?: boolean;
  /**
   * Codes whose errors keep the text they came with although own texts are on. `SetCustomText`
   * compares both sides as strings, so 1005 in this list matches an error that carries '1005'.
   */
  unusedCustomErrorMessageForCodes?: (string | number)[];
}

/** Whether errors carry the application's own texts; the server's stand unless a setting says so. */
export class ErrorMessageOptions {
  /**
   * The one set of options that `HttpError.SetCustomText` reads, at the moment an error is made
   * from an HTTP reply. A later change therefore doesn't rewrite the text of errors that exist
   * already.
   */
  static readonly Instance = new ErrorMessageOptions();

  UseCustomErrorMessage = false;
  UnusedCustomErrorMessageForCodes: (string | number)[] = [];

  /**
   * Changes the shared instance, so it takes effect for the whole application. Null or missing
   * options change nothing.
   */
  static setOptions(options?: ErrorMessageOptionsRecord | null): void {
    ErrorMessageOptions.Instance.setOptions(options);
  }

  setOptions(options?: ErrorMessageOptionsRecord | null): void {
    // A plain truth test would not do here: `false` has to switch the own texts off, while a
    // missing value has to leave the switch alone.
    if (typeof options?.useCustomErrorMessage === 'boolean') {
      this.UseCustomErrorMessage = options.useCustomErrorMessage;
    }
    // A given list replaces the former one and isn't merged with it: after [1005] and then [1010],
    // just 1010 is exempt. An empty list clears the exemptions, since `??` falls back for null and
    // undefined alone.
    this.UnusedCustomErrorMessageForCodes =
      options?.unusedCustomErrorMessageForCodes ?? this.UnusedCustomErrorMessageForCodes;
  }
}

/**
 * Shared by `_400`, `_404` and `_405`. `SetCustomText` finds these by `ErrorCode`, not by
 * `StatusCode`: a reply with status 404 and an empty body has no code and so doesn't get this
 * text.
 */
const unavailable = 'Сервис временно недоступен. Попробуйте повторить позже';

/** The application's own texts by "_" and error code; start-up writes those of sign-in. */
export const ErrorTexts: Record<string, string> = {
  _105: 'Превышен лимит попыток. Пользователь заблокирован.',
  _400: unavailable,
  _401: 'Ваш профиль заблокирован. Позвоните в Банк по телефону или обратитесь в ближайший офис',
  _404: unavailable,
  _405: unavailable,
  _408: 'Соединение прервано. Перезагрузите страницу',
  _500: 'Произошла неизвестная ошибка. Попробуйте повторить позже',
  _1000:
    'Введен неверный логин или пароль. Проверьте Caps Lock, раскладку клавиатуры и попробуйте ввести еще раз.',
  _1001: 'Пользователь не найден',
  _1002: 'Пользователь с таким логином уже зарегистрирован',
  _1003: 'Срок действия пароля истек. Измените пароль',
  _1004: 'Дата начала периода позже даты его окончания',
  _1005: 'Ваш профиль заблокирован. Позвоните в Банк по телефону или обратитесь в ближайший офис.',
  _1006: 'Система находится в сервисном режиме работы',
  _1007: 'Внутренняя ошибка сервиса',
  _1008: 'Не заполнен обязательный параметр',
  _1009: 'Неверный формат данных',
  _1010: 'Ошибка авторизации',
  _1011: 'Недостаточно прав для выполнения операции',
  _1012: 'Время сеанса истекло. Войдите в систему повторно',
  _1013: 'Организация не найдена',
  _1014: 'Организация заблокирована',
  _1015: 'Пароль не соответствует требованиям безопасности',
  _1016: 'Новый пароль совпадает с одним из предыдущих',
  _1017: 'Неверный код подтверждения',
  _1018:
    'Введен неверный старый пароль. Проверьте Caps Lock, раскладку клавиатуры и попробуйте ввести еще раз',
  _2000: 'Устройство не найдено',
  _2001: 'Устройство не зарегистрировано',
  _2002: 'Устройство заблокировано',
  _2003: 'Устройство уже зарегистрировано',
  _3000: 'Ошибка обработки документа',
  _3001: 'Неизвестный тип документа',
  _3002: 'Документ заполнен неверно',
  _3003: 'Документ не может быть изменен в текущем статусе',
  _3004: 'Документ не может быть удален в текущем статусе',
  _3005: 'Документ не может быть подписан в текущем статусе',
  _3006: 'Документ не может быть отправлен в текущем статусе',
  _3007: 'Документ уже подписан',
  _3008: 'Документ изменен другим пользователем',
  _3009: 'Документ с таким номером уже существует',
  _3010: 'Документ не может быть отозван',
  _3011: 'Шаблон документа не найден',
  _3012: 'Недостаточно средств на счете',
  _3013: 'Счет не найден',
  _3014: 'Документ не найден',
  _3015: 'Подпись документа неверна',
  _3022: 'Сертификат ключа подписи не найден',
  _3024: 'Срок действия сертификата ключа подписи истек',
  _3028: 'Сертификат ключа подписи отозван',
  _5000: 'Средство электронной подписи не установлено',
  _5001: 'Не выполнен вход в ключевой контейнер',
  _6000: 'Ошибка службы каталогов',
  _6001: 'Запись в службе каталогов не найдена',
  _9003: 'Банк не смог выполнить операцию. Попробуйте повторить позже',
};

/** Titles of the error dialog by "_" and error code. */
export const ErrorTitles: Record<string, string> = { _105: '', _1000: '', _1005: '', _1010: '' };
