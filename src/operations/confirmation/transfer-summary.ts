import { TransferType } from '../transfer-type';
import { ConfirmDataItem } from './protocol';

export interface SummaryRow {
  Title: string;
  Value: string;
}

export interface ConfirmationIcon {
  src: string;
  width: string;
  height: string;
}

/** What a confirmation shows of an operation that goes through a payment system. */
export interface TransferSummary {
  Icon: ConfirmationIcon;
  /** Absent for a setting, which has only its picture. */
  transfer?: { Title: string; rows: SummaryRow[] };
}

const fastPaymentsIcon = {
  src: 'static/defaultImg/fast_payment_system.svg',
  width: '168',
  height: '100',
};
const visaIcon = { src: '/static/defaultImg/visa.svg', width: '120', height: '39' };

const neverShown = [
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
  if (transferType === TransferType.FastPaymentSystem) {
    const rows = items
      .slice(items[0].Pid.Id === 'CustomerConfirmationText' ? 1 : 0)
      .filter(({ Pid }) => !neverShown.includes(Pid.Id))
      .filter((item) => isSum(item) || item.Properties?.FieldLabel !== 'Описание')
      .map(rowOf);
    return { Icon: fastPaymentsIcon, transfer: { Title: 'Перевод по номеру телефона', rows } };
  }
  if (transferType === TransferType.TransferVisa) {
    const rows = items
      .filter(({ Pid }) => ['Alias', 'PayeeName', 'Amount'].includes(Pid.Id))
      .map(rowOf);
    return { Icon: visaIcon, transfer: { Title: 'Перевод через Visa', rows } };
  }
  return undefined;
}

function isSum({ Pid }: ConfirmDataItem): boolean {
  return Pid.Id === 'Amount' || Pid.Id === 'IssuerFee';
}

function rowOf(item: ConfirmDataItem): SummaryRow {
  const { FieldLabel, Value } = item.Properties ?? {};
  // The bank writes null for a fee or a name that there is none of.
  const text = Value ?? '';
  return {
    Title: item.Pid.Id === 'IssuerFee' ? 'Комиссия' : (FieldLabel ?? ''),
    Value: text === '' ? '-' : isSum(item) ? `${text} руб` : text,
  };
}
