import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { PaymentDirection } from './payment-order-fields-model';
import { vatAmount } from './vat';

/* The way of a payment by bank details from its fields to the request, and back from a past order. */

const budget: string[] = [
  PaymentDirection.Governance2,
  PaymentDirection.TaxCustom,
  PaymentDirection.Governance,
];
const companies: string[] = [
  PaymentDirection.IndividualEntrepreneur,
  PaymentDirection.Legal,
  PaymentDirection.Intrabank,
];

/** The bank's name and account follow its BIK. */
const savedIn: Partial<Record<string, keyof PaymentOrderRequestModel>> = {
  Amount: 'Amount',
  Bik: 'FIELD_14',
  Addressee: 'FIELD_16',
  BeneficiaryAccNumber: 'FIELD_17',
  Uin: 'FIELD_22',
  Comment: 'FIELD_24',
  Inn: 'FIELD_60',
  InnRecipient: 'FIELD_61',
  PayerStatus: 'FIELD_101',
  Kpp: 'FIELD_103',
  Kbk: 'FIELD_104',
  Oktmo: 'FIELD_105',
  Ground: 'FIELD_106',
  taxPeriod: 'FIELD_107',
  taxDocDate: 'FIELD_109',
  Currency: 'Currency',
  Description: 'Comment',
};

export interface OrderSource {
  /** The text of a field, empty where it has none. */
  read: (name: string) => string;
  direction: string;
  amount: number;
  /** The money goes to another account of the client. */
  isOwn: boolean;
  /** A payment to a company without a fee. */
  isFree: boolean;
  clientInn?: string;
}

export const isToBudget = (direction: string): boolean => budget.includes(direction);

const isToPerson = (direction: string | null | undefined): boolean =>
  direction === (PaymentDirection.Individual as string);

export function writeRequisites(request: PaymentOrderRequestModel, source: OrderSource): void {
  const { direction, isOwn, isFree, clientInn = '', amount } = source;
  const read = (name: string): string | undefined => source.read(name) || undefined;
  if (isToPerson(direction)) request.RECIPIENT_TYPE = 'physical';
  else if (companies.includes(direction)) request.RECIPIENT_TYPE = 'legal';

  request.FIELD_13 = read('BankName');
  request.FIELD_14 = read('Bik');
  request.FIELD_15 = read('CorrAccNumber');
  request.FIELD_16 = read('Addressee');
  request.FIELD_17 = read('BeneficiaryAccNumber');
  request.FIELD_22 = read('Uin');
  request.FIELD_24 = read('Comment');
  request.FIELD_60 = read('Inn') || '0';
  request.FIELD_61 = read('InnRecipient');
  request.FIELD_103 = read('Kpp');
  request.FIELD_482 = isOwn || isFree ? '1' : '0';
  if (isToPerson(direction) && isOwn) request.FIELD_60 = request.FIELD_61 = clientInn || '0';
  else if (request.RECIPIENT_TYPE === 'legal' && isFree) request.FIELD_60 = clientInn || '0';

  request.PAYMENT_DIRECTION = direction;
  const rate = read('Nds');
  if (rate) {
    request.NDS_AMOUNT = vatAmount(amount, rate);
    request.NDS_PERCENTAGE = rate;
  }
  if (isToBudget(direction) && direction !== (PaymentDirection.Governance as string)) {
    writeBudgetFields(request, source.read);
  }
}

/** What a past order or a template has for a field, but for its source. */
export function savedValue(request: PaymentOrderRequestModel, name: string): unknown {
  const document = request.FIELD_108?.split(';') ?? [];
  const rate = request.NDS_PERCENTAGE ?? '0';
  const hasVat = vatAmount(1, rate) !== '0';
  switch (name) {
    case 'taxDocType':
      return document.length > 1 && document[0];
    case 'taxDocNumber':
      return document.at(-1);
    case 'WithNds':
      return hasVat;
    case 'Nds':
      return hasVat && rate;
    case 'Me2Me':
      // With a company the same flag says that the payment was free.
      return isToPerson(request.PAYMENT_DIRECTION) && request.FIELD_482 === '1';
    default:
      return savedIn[name] && request[savedIn[name]];
  }
}

function writeBudgetFields(request: PaymentOrderRequestModel, read: OrderSource['read']): void {
  const period = read('taxPeriod');
  const [type, number] = [read('taxDocType'), read('taxDocNumber')];
  const isPeriod = /^..\...\.\d{4}$/.test(period);
  const isNothing = !period || period === '0';
  const isTax = isPeriod || (isNothing && !read('Kbk').startsWith('153'));
  request.IS_BUDGET_PAYMENT = true;
  request.FIELD_101 = read('PayerStatus');
  request.FIELD_104 = read('Kbk');
  request.FIELD_105 = read('Oktmo');
  request.FIELD_106 = read('Ground');
  request.FIELD_107 = period;
  request.FIELD_107_ROLE = isTax ? 'TAX_PERIOD' : 'CUSTOMS_OFFICE_CODE';
  request.FIELD_108 = type ? `${type};${number}` : number;
  request.FIELD_108_ROLE = isTax ? 'TAX_DOC_NUM' : 'CUSTOMS_DOC_NUM';
  request.FIELD_109 = read('taxDocDate');
}
