import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { ProductType } from '@bank/core/products/product-enums';
import { StatementProduct } from './statement-request-model';

type Words = Partial<Record<string, string>>;

const subjects: Words = {
  [ProductType.account]: 'счету',
  [ProductType.card]: 'карте',
  [ProductType.deposit]: 'вкладу',
  [ProductType.credit]: 'кредиту',
  [ProductType.creditCard]: 'кредитному договору',
};

const cardKinds: Words = { debit: 'дебетовой ', credit: 'кредитной ' };

/** The viewer's heading over a statement of this kind of product. */
export function statementLabel(kind: string | undefined): string {
  return `Выписка по ${subjects[kind ?? ''] ?? subjects[ProductType.account]}`;
}

export function periodLine(period: DateRange | null | undefined): string {
  return `${formatDateDots(period?.From)} — ${formatDateDots(period?.To)}`;
}

/** The name of a statement's file, without its extension. */
export function getProductTitlePdf(product: StatementProduct): string {
  const kind = product.GroupName === ProductType.card ? cardKinds[product.Type ?? ''] : '';
  const subject = `${kind ?? ''}${subjects[product.GroupName ?? ''] ?? ''}`;
  return `Выписка по ${subject} ${numberOf(product)} от ${new Date().toLocaleDateString()}`;
}

function numberOf(product: StatementProduct): string {
  const { Id = '', Number: number = '' } = product;
  switch (product.GroupName) {
    case ProductType.deposit:
      return number;
    case ProductType.card:
      return `...${number.slice(-4)}`;
    case ProductType.account:
      return `№ ${(product.AccountRequisites ?? product.Requisites)?.PersonalAccount ?? number}`;
    case ProductType.creditCard:
      // An identifier stands in addresses, where it spells its plus out.
      return `№ ${Id.replace('plus', '+')}`;
    default:
      return `№ ${Id}`;
  }
}
