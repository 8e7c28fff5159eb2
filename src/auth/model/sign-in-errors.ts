/*
 * Builds the texts for blocked accounts and refused sign-ins, with the bank's phone as a link to
 * tap. `presetSignInErrors` writes into the shared `ErrorTitles` and `ErrorTexts`. The numbers are
 * read from the settings at the moment of the call, so texts written earlier do not follow a later
 * change.
 */
import { escapeMarkup } from '@bank/core/markup/escape';
import { ErrorTexts, ErrorTitles } from '@bank/core/requests/error-texts';
import { SettingsLoader } from '@bank/core/settings/settings-loader';

export function blockedAccountText(): string {
  const text =
    'Ваш аккаунт временно заблокирован. Для разблокировки и получения информации обратитесь в круглосуточный контакт-центр';
  // Without a phone the link is an empty text, and `trim` removes the blank left before it.
  return `${text} ${phoneLink(SettingsLoader.Instance.callCenterPhone)}`.trim();
}

/** A number on one line, which a tap dials. */
function phoneLink(phone = ''): string {
  // Keeps the plus and the digits for dialling: "8 (800) 100-20-30" gives "88001002030". The
  // client sees the number as it was written, escaped because it goes into markup.
  const number = phone.replace(/[^+\d]/g, '');
  return (
    number &&
    `<a class="tel-link" style="font:inherit;white-space:nowrap" href="tel:${number}">${escapeMarkup(phone)}</a>`
  );
}

/** The application's own words for refused sign-ins; they show only where own texts are switched on. */
export function presetSignInErrors(): void {
  const { supportPhone, callCenterPhone } = SettingsLoader.Instance;
  const link = phoneLink(supportPhone || callCenterPhone);
  const unblock = `<br> <br> Для разблокировки обратитесь в техническую поддержку банка по тел.: <br> <br> ${link}`;
  const check = 'Проверьте: не включен ли CapsLock, <br> верная ли раскладка клавиатуры. <br>';
  // Adds or replaces these four keys and leaves the other titles alone.
  Object.assign(ErrorTitles, {
    _1000: 'Неверный логин <br> или пароль',
    _1010: 'Неверный логин или пароль',
    _1005: 'Пользователь заблокирован',
    _105: 'Пользователь заблокирован',
  });
  Object.assign(ErrorTexts, {
    _1000: check,
    _1010: check,
    _1005: `Превышен лимит попыток. ${unblock}`,
    _105: `Превышен лимит попыток ${unblock}`,
  });
}
