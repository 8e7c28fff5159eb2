import { parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { OperationFact } from '@bank/operations/check/operation-facts';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { FeeAnswer } from '@bank/transfers/ask-fee';
import {
  feeInRoubles,
  TransferConfirmationModel,
} from '@bank/transfers/model/transfer-confirmation-model';

const directions: Partial<Record<string, string>> = {
  INDIVIDUAL: 'Платеж физическому лицу',
  INDIVIDUAL_ENTREPRENEUR: 'Платеж индивидуальному предпринимателю',
  LEGAL: 'Платеж юридическому лицу',
  GOVERNANCE2: 'Платеж в бюджетную организацию',
  TAX_CUSTOM: 'Платеж в налоговую или таможню',
  INTRABANK_TRANSFERS: 'Внутрибанковский перевод',
};

export interface OrderCheckOptions {
  Title?: string;
  /** Of a template. */
  name?: string;
  amountName?: string;
  /** The rows of its schedule. */
  schedule?: OperationFact[];
}

/** What the client checks before an order is sent: what goes to the bank, field for field, and its fee. */
export function paymentOrderCheck(
  request: PaymentOrderRequestModel,
  { IssuerFee }: FeeAnswer,
  options: OrderCheckOptions = {},
): TransferConfirmationModel {
  const { Title = 'Новое платёжное поручение', amountName = 'Сумма перевода' } = options;
  const sent = request.toDto() as Record<string, string | undefined>;
  // A type stands only before a semicolon.
  const [documentNumber, documentType] = (sent['FIELD_108'] ?? '').split(';').reverse();
  const amount = formatMoneyText(parseAmount(sent['Amount']), sent['Currency'] || '810');
  const rows: [name: string, value: string | undefined][] = [
    ['Имя шаблона', options.name],
    ['Направление платежа', directions[sent['PAYMENT_DIRECTION'] ?? '']],
    ['Получатель', sent['FIELD_16']],
    ['Счёт получателя платежа', sent['FIELD_17']],
    ['ИНН получателя платежа', sent['FIELD_61']],
    ['КПП получателя платежа', sent['FIELD_103']],
    ['Название банка', sent['FIELD_13']],
    ['БИК', sent['FIELD_14']],
    ['Корреспондентский счет', sent['FIELD_15']],
    ['Назначение платежа', sent['FIELD_24']],
    ['НДС', `${sent['NDS_PERCENTAGE'] || 0}%`],
    ['Код бюджетной классификации', sent['FIELD_104']],
    ['Код УИН', sent['FIELD_22']],
    ['Код ОКТМО', sent['FIELD_105']],
    ['Статус плательщика', sent['FIELD_101']],
    ['Показатель основания платежа', sent['FIELD_106']],
    ['Дата', sent['FIELD_107']],
    ['Тип документа', documentType],
    ['Номер документа', documentNumber],
    ['Дата документа', sent['FIELD_109']],
    ['Источник списания', sent['SourceAccount']],
    [amountName, amount],
    ['Комиссия', feeInRoubles(parseAmount(IssuerFee))],
  ];
  return {
    Title,
    IsShowAlertReserveCommission: true,
    Data: [...rows.map(([Name, Value]) => ({ Name, Value })), ...(options.schedule ?? [])],
  };
}
