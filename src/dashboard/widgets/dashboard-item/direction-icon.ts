import { CreditDirection } from '@bank/loans/model/credit-program-model';

const icons: Partial<Record<string, string>> = {
  [CreditDirection.Card]: 'card',
  [CreditDirection.Hypothec]: 'mortgage',
  [CreditDirection.Car]: 'car',
  [CreditDirection.Consumer]: 'personal',
  [CreditDirection.Empty]: 'refinance',
  ' ': 'refinance',
};

/** The classes of the badge's picture for a credit direction; none for an unknown one. */
export function directionIcon(direction: string | number | null | undefined): string {
  const icon = icons[String(direction)];
  return icon ? `icon-svg icon-svg--${icon}` : '';
}
