import { tracked } from '@bank/core/reactive/tracked';
import { CountdownTimer } from '@bank/ui-kit/timers/countdown-timer';
import { nameOnCard } from './card-info-items-model';
import { CardInfoViewModel } from './card-info-view-model';

export interface SecretRow {
  text: string;
  title: 'CardNumber' | 'NameOnCard' | 'ExpDate';
  value: string;
}

/** What the page of a card's secrets shows of one card. */
export class CardSecretInfoModel {
  readonly notice = 'Не сообщайте посторонним реквизиты карты, ими могут воспользоваться мошенники';
  /** The hashed number. */
  readonly PAN: string;
  /** Until the next code may be asked for. */
  readonly timer = new CountdownTimer();
  @tracked accessor items: readonly SecretRow[] = [];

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
}

/** The bank names the phone in the third word of its text. */
export function maskedPhoneOf(resultText = ''): string {
  const phone = resultText.split(' ').at(2);
  return phone ? `+7******${phone.slice(-4)}` : '';
}
