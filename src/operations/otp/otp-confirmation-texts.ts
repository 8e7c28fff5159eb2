export enum OtpTriesText {
  remainingTriesLeftText = 'Количество попыток запроса нового кода: ',
  noTriesLeftText = 'Превышено количество попыток ввода кода. Повторите операцию через 24 часа',
  authorizationNoTriesLeftText = 'Превышено количество попыток ввода кода. Повторите вход через 24 часа',
  noTriesText = 'Превышено количество попыток ввода кода. Повторите операцию позже',
}

export enum OtpExpiredText {
  allowedPasswordResend = 'Время жизни кода истекло. Отправьте код повторно',
  notAllowedPasswordResend = 'Время жизни кода истекло. Закройте окно и повторите операцию еще раз',
}

export enum OtpWrongCodeText {
  allowedPasswordResend = 'Введен неверный код. Отправьте код повторно',
  notAllowedPasswordResend = 'Введен неверный код. Закройте окно и повторите операцию еще раз',
  authorization = 'Введены неверные авторизационные данные',
}

export enum OtpErrorModalTexts {
  title = 'Операция отклонена',
  navigateToMain = 'На главную',
}

export const NotSentText = 'Повторите попытку позднее';
/** After a wrong code that the bank lets the client correct. */
export const TypeAgainText = 'Динамический код введен неверно. Проверьте код и повторите попытку.';
/** After a lost answer at the door, where there is no history of operations to look at. */
export const RepeatLogonText = 'Повторите попытку.';

/**
 * `sentTo`: where the code went, as the bank says: perhaps another phone or an e-mail address. A number
 * stays on one line.
 */
export function phoneText(phoneNo: string, sentTo?: string): string {
  const isKnown = phoneNo.length > 4;
  const isOther = isKnown && !sentTo?.replace(/\D/g, '').endsWith(phoneNo.slice(-4));
  if (sentTo && (isOther || sentTo.includes('@'))) {
    return `Мы отправили код подтверждения на ${sentTo.replaceAll(' ', '\u00a0')}`;
  }
  return isKnown
    ? `Мы отправили код подтверждения на номер +7\u00a0***\u00a0***\u00a0${phoneNo.slice(-4, -2)}\u00a0${phoneNo.slice(-2)}`
    : 'Мы отправили код подтверждения на мобильный телефон';
}
