import { log } from '@bank/core/diagnostics/log';
import { checkLink } from '@bank/core/links/check-link';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import type { SberPayInfo } from '@bank/transfers/sber-pay-bank-list.service';

export interface LeaveAppSheetTexts {
  header: string;
  textBeforeLink: string;
  /** The address that is shown; the one that is opened is always the link itself. */
  link: string;
  textAfterLink: string;
  isAllowLeave: boolean;
}

/** A link of the multi-bank service has texts of its own, and can be followed only on a phone. */
export function leaveAppTexts(
  link: string,
  entries: readonly SberPayInfo[],
  isPhone: boolean,
): LeaveAppSheetTexts {
  const service = SettingsLoader.Instance.multiBankQrLink ?? '';
  const isMultiBank = entries.length > 0 && checkLink(link)?.isUnder(service);
  const multiBank = isPhone
    ? { id: 'sber', link: service, isAllowLeave: true }
    : { id: 'sber-adaptive', link: '', isAllowLeave: false };
  const { id, ...way } = isMultiBank ? multiBank : { id: 'other', link, isAllowLeave: true };

  const entry = entries.find((one) => one.id === id);
  if (entry) {
    const [textBeforeLink, textAfterLink = ''] = entry.text.split('[link]');
    return { ...way, header: entry.title, textBeforeLink, textAfterLink };
  }
  log(
    'Отсутствует информация для модалки в ответе на запрос к SberPay.json. Используются значения по умолчанию',
  );
  return {
    ...way,
    header: 'Переход по внешней ссылке',
    textBeforeLink: 'Перейдя по ссылке ',
    textAfterLink: ' вы покинете приложение',
  };
}
