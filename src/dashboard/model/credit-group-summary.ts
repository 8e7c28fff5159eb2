import { addAmounts } from '@bank/core/money/kopecks';
import { Money } from '@bank/core/money/money';
import { ProductGroup } from '@bank/core/products/product-enums';
import { groupConsecutive } from '@bank/core/utils/lists';
import { CreditModel } from '@bank/loans/model/credit-model';
import { ProductGroupSummary } from '@bank/products/model/product-group-summary';

type SummedCredit = Pick<CreditModel, 'Currency' | 'CurrentDebt' | 'NextPaymentAmount'>;

/** The client's loans together. Its `Balances` are the principal owed, currencies in the order of the list. */
export class CreditGroupSummary extends ProductGroupSummary<SummedCredit> {
  /** The next payments in roubles, as a plain number: "350.5". */
  readonly NextCreditsPaymentAmount: string;

  constructor(credits: SummedCredit[]) {
    super(credits, ProductGroup.credit);
    const inRoubles = credits.filter(({ Currency }) => Currency === '810');
    this.NextCreditsPaymentAmount = String(
      addAmounts(...inRoubles.map((credit) => credit.NextPaymentAmount)),
    );
  }

  override calculate(): Money[] {
    return groupConsecutive(this.Items, (credit) => credit.Currency).flatMap(({ Key, Values }) => {
      const debt = addAmounts(...Values.map((credit) => credit.CurrentDebt));
      return debt ? [new Money(debt, Key)] : [];
    });
  }
}
