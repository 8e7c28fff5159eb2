/*
 * Holds the texts for missing information, blocked accounts and refused sign-ins.
 * `blockedAccountText` gives plain text, while `presetSignInErrors` puts markup into the shared
 * `ErrorTitles` and `ErrorTexts`. Both read the phones from the settings when called, so the
 * settings have to be there first.
 */
import { escapeMarkup } from '@bank/core/markup/escape';
import { ErrorTexts, ErrorTitles } from '@bank/core/requests/error-texts';
import { SettingsLoader } from '@bank/core/settings/settings-loader';

export const NoInformationText =
  'В данный момент не удалось получить информацию. Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в банк.';

export function blockedAccountText(): string {
  const text =
    'Ваш аккаунт временно заблокирован. Для разблокировки и получения информации обратитесь в круглосуточный контакт-центр';
  // A missing phone becomes an empty text, not the word "undefined", and `trim` drops the blank
  // before it.
  return `${text} ${SettingsLoader.Instance.callCenterPhone ?? ''}`.trim();
}

/** The application's own words for refused sign-ins; they show only where own texts are switched on. */
export function presetSignInErrors(): void {
  const { supportPhone, callCenterPhone } = SettingsLoader.Instance;
  // An empty support phone also gives way to the call centre's.
  const phone = supportPhone || callCenterPhone || '';
  // The link dials only the plus and digits, while the number shown keeps its brackets and dashes
  // and is escaped for markup.
  const link = `<a class="tel-link" href="tel:${phone.replace(/[^+\d]/g, '')}">${escapeMarkup(phone)}</a>`;
  const unblock = `<br> <br> Для разблокировки обратитесь в техническую поддержку банка по тел.: <br> <br> ${link}`;
  const check = 'Проверьте: не включен ли CapsLock, <br> верная ли раскладка клавиатуры. <br>';
  Object.assign(ErrorTitles, {
    _1000: 'Неверный логин <br> или пароль',
    _1010: 'Неверный логин или пароль',
    _1005: 'Пользователь заблокирован',
    _105: 'Пользователь заблокирован',
  });
  // Merges into the shared texts, so entries under other codes stay.
  Object.assign(ErrorTexts, {
    _1000: check,
    _1010: check,
    _1005: `Превышен лимит попыток. ${unblock}`,
    _105: `Превышен лимит попыток ${unblock}`,
  });
}
