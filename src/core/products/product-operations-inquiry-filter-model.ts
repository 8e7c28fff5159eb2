import { DateRange } from '../dates/date-range';

/** What a client orders a product's statement by. */
export class ProductOperationsInquiryFilterModel {
  StatementType?: 'short' | 'full';
  DateRange?: DateRange;

  get IsStateTypeShort(): boolean {
    return this.StatementType === 'short';
  }

  set IsStateTypeShort(isShort: boolean) {
    this.StatementType = isShort ? 'short' : 'full';
  }
}
