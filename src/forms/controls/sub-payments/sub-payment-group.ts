import { linkedSignal } from '@angular/core';
import { addAmounts } from '@bank/core/money/kopecks';
import { CheckboxControlModel } from '../../model/checkbox-control-model';
import { MultiPaymentType, SubPaymentControlModel } from '../../model/sub-payment-control-model';

/** What the bills need of their payment's header: the account is its first field, the address its second. */
export interface BillsHeader {
  title: string;
  fields: readonly { name: string; value: string }[];
}

/** The box that keeps a bill, or a group of them, in the payment. */
export function acceptBox(isTicked: boolean): CheckboxControlModel {
  return new CheckboxControlModel('Accept', isTicked, {
    showLabel: false,
    showMessage: false,
    hasNoContent: true,
  });
}

/** The bills of one provider. Their `deleted` flags are the truth; the group's box follows and sets them. */
export class SubPaymentGroup {
  readonly adr: string;
  readonly mainAttribute: string;
  readonly isMain: boolean;
  /** A balance to top up can't be left out, and its field is always to be seen. */
  readonly isPrepaid: boolean;
  /** A bill that can't be paid as it stands keeps the whole payment back. Stays true while the client mends it. */
  readonly hadFault = linkedSignal<boolean, boolean>({
    source: () => this.subPayments.some(({ errors }) => errors),
    computation: (hasFault, former) => hasFault || !!former?.value,
  });
  readonly acceptSubPaymentGroupModel = acceptBox(false);

  constructor(
    readonly name: string,
    readonly subPayments: readonly SubPaymentControlModel[],
    header: BillsHeader | null | undefined,
  ) {
    const [first] = subPayments;
    const [account, address] = header?.fields ?? [];
    this.adr = entry(first, 'ADR') ?? line(address?.name, address?.value);
    this.mainAttribute =
      entry(first, 'MainAccName') ?? line(account?.name, entry(first, 'MainAcc') ?? account?.value);
    this.isMain = entry(first, 'isMain') === 'true';
    this.isPrepaid = first.SubPaymentType === MultiPaymentType.PRE_PAY;
    this.acceptSubPaymentGroupModel.ValueChanges.subscribe((isTicked) => {
      for (const model of subPayments) model.deleted = !isTicked;
      this.followBills();
    });
    this.followBills();
  }

  get accepted(): SubPaymentControlModel[] {
    return this.subPayments.filter((model) => !model.deleted);
  }

  get toPay(): number {
    return addAmounts(...this.accepted.map((model) => model.getValue()));
  }

  /** The provider's data may be out of date. */
  get notUpdated(): boolean {
    return this.subPayments.some((model) => entry(model, 'STATUS') === '0');
  }

  get notUpdatedText(): string {
    return this.subPayments.findLast((model) => model.NotUpdatedLabel)?.NotUpdatedLabel ?? '';
  }

  /** Under the middle marker the box keeps its value: a tap takes a group on the way that it was going. */
  followBills(): void {
    const box = this.acceptSubPaymentGroupModel;
    const count = this.accepted.length;
    box.MiddleState = count > 0 && count < this.subPayments.length;
    if (!box.MiddleState) box.setValue(count > 0, false, false);
  }
}

/** By provider, the main service first. A bill of an unknown kind has no field, so it is in no group and is never paid. */
export function groupSubPayments(
  models: readonly SubPaymentControlModel[],
  header: BillsHeader | null | undefined,
): SubPaymentGroup[] {
  const byName = new Map<string, SubPaymentControlModel[]>();
  for (const model of models) {
    if (!Object.values(MultiPaymentType).includes(model.SubPaymentType)) continue;
    const name = entry(model, 'VendorName') ?? header?.title ?? '';
    byName.set(name, [...(byName.get(name) ?? []), model]);
  }
  return [...byName]
    .map(([name, bills]) => new SubPaymentGroup(name, bills, header))
    .sort((first, second) => Number(second.isMain) - Number(first.isMain));
}

function entry(model: SubPaymentControlModel, key: string): string | undefined {
  return model.info.find(({ AddInfoKey }) => AddInfoKey === key)?.Value || undefined;
}

function line(name: string | undefined, value: string | undefined): string {
  return [name, value].filter(Boolean).join(': ');
}
