import { Tab, TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { countPayoutKinds, kindWords, PartnerPayoutFilter } from './partner-payout';

const { All, Cashback, Discount, Promo } = PartnerPayoutFilter;

interface KindTab extends Tab {
  action: PartnerPayoutFilter;
}

/** The tabs by kind of reward, the first one active. Kinds without offers lose theirs, and never get it back. */
export class KindTabsModel extends TabListModel<KindTab> {
  constructor(private readonly _withAll = true) {
    const kinds = [...(_withAll ? [All] : []), Cashback, Discount, Promo];
    super(kinds.map((action) => ({ action, title: kindWords[action] })));
  }

  filterNotNullTabs(offers: Parameters<typeof countPayoutKinds>[0]): void {
    const counts = { ...countPayoutKinds(offers), [All]: 1 };
    this.list = this.list.filter(({ action }) => counts[action] > 0);
    if (this._withAll && this.list.length === 2) {
      this.list = this.list.filter(({ action }) => action !== All);
    }
  }
}
