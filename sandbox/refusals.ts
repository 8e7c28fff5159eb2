/** Every reason for which the bank refuses, as the application's error dictionary shows it. */
export const refusals = {
  AuthenticationError: 'Неверный логин или пароль',
  AuthenticationErrorByBlockingUser: 'Вход временно заблокирован',
  UndefinedSecretCode: 'Задайте свой пароль',
  InsufficientAuthenticationMethods: 'Войти так нельзя. Войдите по логину и паролю',
  AbonentListEmpty:
    'В банке нет номера телефона, на который можно отправить код. Добавить его можно, позвонив в контакт-центр',
  InvalidDynamicPassword: 'Неверный код',
  'FpsNspk.Alias.BadExtOtp': 'Неверный код',
  DynamicPasswordExpired: 'Время действия кода истекло. Повторите операцию',
  OperationNotFound: 'Операция уже завершена или отменена',
  NotConfirmed: 'Операция не подтверждена',
  PasswordsMustNotMatch: 'Новый пароль должен отличаться от старого',
  WrongOldPassword: 'Старый пароль указан неверно',
  WeakPassword: 'Пароль слишком простой',
  RegistrationFailed: 'Данные не совпадают с данными банка. Проверьте их и попробуйте снова',
  AliasIsTaken: 'Такой логин уже занят',
  CardNotFound: 'Карта не найдена',
  DocumentNotFound: 'Документ не найден',
  'Account.BalanceInfo.Get.UndefinedAccountCurrency': 'Баланс счёта недоступен',
  'Transfer.Account': 'Счёт не найден',
  'Transfer.Amount': 'Укажите сумму больше нуля',
  'Transfer.SameAccount': 'Выберите разные счета',
  'Transfer.Closed': 'Счёт закрыт',
  'Transfer.Currency': 'Счета открыты в разных валютах',
  'Transfer.Funds': 'На счёте недостаточно средств',
  'Transfer.OverDebt': 'Сумма больше долга по кредиту',
  'Vendor.Duplicate': 'Этот платёж уже проведён',
  ClientNotFound: 'Клиент не найден',
  ServiceUnavailable: 'Сервис временно недоступен. Попробуйте позже',
  UnknownCall: 'Банк не знает такого вызова',
} as const;

export type RefusalCode = keyof typeof refusals;

/**
 * The bank says no. The bank's own services refuse with numbers and a text of their own,
 * everything else with a name: one from the table above, or an area's own with its text.
 */
export class Refusal extends Error {
  readonly code: string | number;

  constructor(code: RefusalCode);
  constructor(code: string | number, text: string);
  constructor(code: string | number, text?: string) {
    super(text ?? refusals[code as RefusalCode]);
    this.code = code;
  }
}

/** The session that a call names is unknown or has run out. */
export class SessionGone extends Error {
  constructor() {
    super('Unknown session');
  }
}
