import { formatPhone } from '@bank/core/money/text-format-utils';
import { CheckedSums } from '../check/check-footer';
import { TransferType } from '../transfer-type';
import { ConfirmDataItem } from './protocol';

export interface SummaryRow {
  Title: string;
  Value: string;
}

/** What a confirmation shows of an operation that goes through a payment system. */
export interface TransferSummary {
  /** The address of the system's mark. */
  Icon: string;
  /** Absent for a setting, which has only its picture. */
  transfer?: { Title: string; rows: SummaryRow[]; sums?: CheckedSums };
}

const fastPaymentsIcon = 'static/defaultImg/fast_payment_system.svg';
const visaIcon = '/static/defaultImg/visa.svg';

/** The sums stand below the rows. */
const noRows = [
  'Amount',
  'IssuerFee',
  'CustomerConfirmationState',
  'AliasType',
  'PayeeBankId',
  'AcquirerFee',
  'AcquirerFeeCurrency',
  'IssuerFeeCurrency',
  'Currency',
];

export function transferSummary(
  items: readonly ConfirmDataItem[],
  transferType: string | null | undefined,
): TransferSummary | undefined {
  if (transferType === 'FastPaymentSystemSetting') return { Icon: fastPaymentsIcon };
  if (!items.some(({ Pid }) => Pid.Id === 'PayeeBankId')) return undefined;
  const sums = sumsOf(items);
  if (transferType === TransferType.FastPaymentSystem) {
    const rows = items
      .slice(items[0].Pid.Id === 'CustomerConfirmationText' ? 1 : 0)
      .filter(({ Pid }) => !noRows.includes(Pid.Id))
      .filter(({ Properties }) => Properties?.FieldLabel !== 'Описание')
      .map(rowOf);
    const transfer = { Title: 'Перевод по номеру телефона', rows, sums };
    return { Icon: fastPaymentsIcon, transfer };
  }
  if (transferType === TransferType.TransferVisa) {
    const rows = items.filter(({ Pid }) => ['Alias', 'PayeeName'].includes(Pid.Id)).map(rowOf);
    return { Icon: visaIcon, transfer: { Title: 'Перевод через Visa', rows, sums } };
  }
  return undefined;
}

function sumsOf(items: readonly ConfirmDataItem[]): CheckedSums | undefined {
  const sumIn = (id: string) => items.find(({ Pid }) => Pid.Id === id)?.Properties?.Value;
  const Sum = sumIn('Amount');
  return Sum ? { Sum, Fee: sumIn('IssuerFee') } : undefined;
}

function rowOf({ Pid, Properties }: ConfirmDataItem): SummaryRow {
  const { FieldLabel, Value } = Properties ?? {};
  const text = Pid.Id === 'Alias' ? formatPhone(Value) : Value;
  // The bank writes null for a name that there is none of.
  return { Title: FieldLabel ?? '', Value: text || '-' };
}
