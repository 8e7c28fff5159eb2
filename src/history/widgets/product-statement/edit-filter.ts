import { merge, skipWhile } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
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
  const container = modals.showModal(StatementFilterModalComponent);
  const component = container?.InnerComponent;
  if (!component) return;
  const modal = component.instance;
  if (isCreditMode) modal.initialize(filter);
  else modal.initialize(filter, false, false, filter.tokenType !== ProductType.deposit, true);
  const before = modal.previosFilter;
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
  modal.submit.subscribe(() => {
    end(apply);
    container.close();
  });
  container.onClose.subscribe(() => end(undo));
  // Another modal may take its place without a word.
  component.onDestroy(() => end(undo));
  void container.open({ heightModal: 'auto' });
}
