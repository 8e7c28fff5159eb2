import { merge, skipWhile } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { ProductType } from '@bank/core/products/product-enums';
import { isSamePeriod, StatementFilterModel } from '../../model/statement-filter-model';
import { StatementFilterModalComponent } from '../filter-modal/statement-filter-modal';

/** Lets the client change the filter: `apply` is called, or every control goes back to what it was. */
export function editFilter(
  modals: ModalService,
  filter: StatementFilterModel,
  isCreditMode: boolean,
  apply: () => void,
): void {
  const modal = openModal(
    modals,
    StatementFilterModalComponent,
    isCreditMode
      ? [filter]
      : [filter, false, false, filter.tokenType !== ProductType.deposit, true],
    AsSheet,
  );
  if (!modal) return;
  const before = modal.content.previosFilter;
  filter.IsSelect = false;

  let hasChosen = false;
  const choices = filter.Controls.filter((control) => control !== filter.periodControl);
  // A select announces the value that it starts with, too.
  const changes = choices.map((control) => {
    const start: unknown = control.getValue();
    return control.ValueChanges.pipe(skipWhile((value) => value === start));
  });
  const watch = merge(...changes).subscribe(() => (filter.IsSelect = hasChosen = true));
  watch.add(
    // The starting period can be applied too, when the list shows another one.
    filter.periodControl.ValueChanges.subscribe((period) => {
      const isUnchanged =
        isSamePeriod(period, filter.dateRange) && isSamePeriod(before.DateRange, filter.dateRange);
      filter.IsSelect = hasChosen || !isUnchanged;
    }),
  );

  const end = (how: () => void): void => {
    if (watch.closed) return;
    watch.unsubscribe();
    how();
    filter.IsSelect = false;
  };
  const undo = (): void => {
    filter.fromModel(before);
    // These two are not among what `fromModel` puts back.
    filter.setFormValue('BalanceType', before.BalanceType);
    filter.setFormValue('CreditStatementType', before.CreditStatmentType);
  };
  modal.content.submit.subscribe(() => {
    end(apply);
    modal.close();
  });
  modal.end$.subscribe(() => end(undo));
}
