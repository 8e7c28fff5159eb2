import { formatPhone } from '@bank/core/money/text-format-utils';
import { OperationFact } from '../check/operation-facts';
import { feeText, OperationSums } from '../check/operation-sums';
import { TransferType } from '../transfer-type';
import { ConfirmDataItem } from './protocol';

/** What a confirmation shows of an operation that goes through a payment system. */
export interface TransferSummary {
  /** The address of the system's mark. */
  Icon: string;
  /** Absent for a setting, which has only its picture. */
  transfer?: { Title: string; rows: OperationFact[]; sums?: OperationSums };
}

const fastPaymentsIcon = 'static/defaultImg/fast_payment_system.svg';
const visaIcon = '/static/defaultImg/visa.svg';

const noRows = [
  // It has a place of its own.
  'Amount',
  'CustomerConfirmationState',
  'AliasType',
  'PayeeBankId',
  'AcquirerFee',
  'AcquirerFeeCurrency',
  'IssuerFeeCurrency',
  'Currency',
];

/** Of the bank's rows, after the account that pays, for which it sends none. */
export function transferSummary(
  items: readonly ConfirmDataItem[],
  transferType: string | null | undefined,
  sourceAccount?: string,
): TransferSummary | undefined {
  if (transferType === 'FastPaymentSystemSetting') return { Icon: fastPaymentsIcon };
  if (!items.some(({ Pid }) => Pid.Id === 'PayeeBankId')) return undefined;
  const sums = sumsOf(items);
  const rowsOf = (named: readonly ConfirmDataItem[]): OperationFact[] => [
    { Name: 'Источник списания', Value: sourceAccount },
    ...named.map(rowOf),
  ];
  if (transferType === TransferType.FastPaymentSystem) {
    const named = items
      .slice(items[0].Pid.Id === 'CustomerConfirmationText' ? 1 : 0)
      .filter(({ Pid }) => !noRows.includes(Pid.Id))
      .filter(({ Properties }) => Properties?.FieldLabel !== 'Описание');
    const transfer = { Title: 'Перевод по номеру телефона', rows: rowsOf(named), sums };
    return { Icon: fastPaymentsIcon, transfer };
  }
  if (transferType === TransferType.TransferVisa) {
    const named = items.filter(({ Pid }) => ['Alias', 'PayeeName', 'IssuerFee'].includes(Pid.Id));
    return { Icon: visaIcon, transfer: { Title: 'Перевод через Visa', rows: rowsOf(named), sums } };
  }
  return undefined;
}

function sumsOf(items: readonly ConfirmDataItem[]): OperationSums | undefined {
  const sumIn = (id: string) => items.find(({ Pid }) => Pid.Id === id)?.Properties?.Value;
  const Sum = sumIn('Amount');
  return Sum ? { Sum, Fee: sumIn('IssuerFee') } : undefined;
}

function rowOf({ Pid, Properties }: ConfirmDataItem): OperationFact {
  const { FieldLabel = '', Value } = Properties ?? {};
  if (Pid.Id === 'IssuerFee') return { Name: 'Комиссия', Value: feeText({ Fee: Value }) };
  return { Name: FieldLabel, Value: Pid.Id === 'Alias' ? formatPhone(Value) : Value };
}
