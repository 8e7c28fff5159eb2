import { formatPhone } from '@bank/core/money/text-format-utils';
import { OperationFact } from '../check/operation-facts';
import { TransferType } from '../transfer-type';
import { ConfirmDataItem } from './protocol';

/** A payment system's mark. */
export interface ConfirmationIcon {
  src: string;
  width: number;
  height: number;
}

/** What a confirmation shows of an operation that goes through a payment system. */
export interface TransferSummary {
  Icon: ConfirmationIcon;
  /** Absent for a setting, which has only its picture. */
  transfer?: { Title: string; rows: OperationFact[] };
}

const fastPaymentsIcon = {
  src: 'static/defaultImg/fast_payment_system.svg',
  width: 168,
  height: 100,
};
const visaIcon = { src: '/static/defaultImg/visa.svg', width: 120, height: 39 };

const neverShown = [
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
  const rowsOf = (shown: readonly ConfirmDataItem[]): OperationFact[] => [
    { Name: 'Источник списания', Value: sourceAccount },
    ...shown.map(rowOf),
  ];
  if (transferType === TransferType.FastPaymentSystem) {
    const shown = items
      .slice(items[0].Pid.Id === 'CustomerConfirmationText' ? 1 : 0)
      .filter(({ Pid }) => !neverShown.includes(Pid.Id))
      .filter((item) => isSum(item) || item.Properties?.FieldLabel !== 'Описание');
    const transfer = { Title: 'Перевод по номеру телефона', rows: rowsOf(shown) };
    return { Icon: fastPaymentsIcon, transfer };
  }
  if (transferType === TransferType.TransferVisa) {
    const named = items.filter(({ Pid }) => ['Alias', 'PayeeName', 'Amount'].includes(Pid.Id));
    const fee = items.filter(({ Pid, Properties }) => Pid.Id === 'IssuerFee' && Properties?.Value);
    const transfer = { Title: 'Перевод через Visa', rows: rowsOf([...named, ...fee]) };
    return { Icon: visaIcon, transfer };
  }
  return undefined;
}

function isSum({ Pid }: ConfirmDataItem): boolean {
  return Pid.Id === 'Amount' || Pid.Id === 'IssuerFee';
}

function rowOf(item: ConfirmDataItem): OperationFact {
  const { FieldLabel = '', Value } = item.Properties ?? {};
  const text = item.Pid.Id === 'Alias' ? formatPhone(Value) : Value;
  return {
    Name: item.Pid.Id === 'IssuerFee' ? 'Комиссия' : FieldLabel,
    // The bank writes null for a fee or a name that there is none of.
    Value: !text ? '-' : isSum(item) ? `${text} руб` : text,
  };
}
