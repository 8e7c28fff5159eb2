import { tracked } from '@bank/core/reactive/tracked';
import { CountdownTimer } from '@bank/ui-kit/timers/countdown-timer';
import { nameOnCard } from './card-info-items-model';
import { CardInfoViewModel } from './card-info-view-model';

export interface SecretRow {
  text: string;
  title: 'CardNumber' | 'NameOnCard' | 'ExpDate';
  value: string;
}

const ALERT_TIME = 3000;

const alertTexts = {
  CVV: 'CVV-код отправлен на номер телефона ',
  CardNumber: 'Номер карты скопирован',
  NameOnCard: 'Держатель карты скопирован',
  ExpDate: 'Срок действия скопирован',
  notCopied: 'Не удалось скопировать',
};

/** What the page of a card's secrets shows of one card. */
export class CardSecretInfoModel {
  readonly notice = 'Не сообщайте посторонним реквизиты карты, ими могут воспользоваться мошенники';
  /** The hashed number. */
  readonly PAN: string;
  /** Until the next code may be asked for. */
  readonly timer = new CountdownTimer();
  @tracked accessor items: readonly SecretRow[] = [];
  /** Empty without an alert. */
  @tracked accessor alertText = '';
  private _alertTimeoutId?: ReturnType<typeof setTimeout>;

  constructor(card: CardInfoViewModel) {
    this.PAN = card.Id;
    const rows: SecretRow[] = [
      { text: 'Номер карты', title: 'CardNumber', value: card.MaskedPAN ?? '' },
      { text: 'Держатель карты', title: 'NameOnCard', value: nameOnCard(card) },
      { text: 'Срок действия', title: 'ExpDate', value: card.ExpDateShort },
    ];
    this.items = rows.filter(({ value }) => value);
  }

  get showTimer(): boolean {
    return this.timer.IsLive;
  }

  /** In groups of four, as on the card. */
  revealNumber(number: string): void {
    const value = number.replace(/\d{4}(?=\d)/g, '$& ');
    this.items = this.items.map((row) => (row.title === 'CardNumber' ? { ...row, value } : row));
  }

  setAlertText(kind: keyof typeof alertTexts, phone = ''): void {
    this.alertText = alertTexts[kind] + phone;
    clearTimeout(this._alertTimeoutId);
    this._alertTimeoutId = setTimeout(() => (this.alertText = ''), ALERT_TIME);
  }

  stop(): void {
    this.timer.stop();
    clearTimeout(this._alertTimeoutId);
  }
}

/** The bank names the phone in the third word of its text. */
export function maskedPhoneOf(resultText = ''): string {
  const phone = resultText.split(' ').at(2);
  return phone ? `+7******${phone.slice(-4)}` : '';
}
