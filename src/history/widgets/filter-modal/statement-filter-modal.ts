/*
 * Offers the statement filter's own controls for editing. `initialize` picks selects and checkbox
 * blocks out of the filter's `ControlsMap` by name, so a choice in the modal changes the opener's
 * filter at once, before anything is applied. That is why it keeps a copy of the starting values,
 * from which `editFilter` undoes a dismissed edit.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { DateRangePickerControl } from '@bank/forms/pickers/date/date-range/date-range-picker-control';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { StatementFilterModel } from '../../model/statement-filter-model';
import { StatementRequestModel } from '../../model/statement-request-model';

interface BoxBlock {
  heading: string;
  boxes: CheckboxControlModel[];
}

/**
 * Edits its opener's filter in place, and submits when the client applies it. The opener closes
 * it then, and after a dismissal puts `previosFilter` back.
 */
@Component({
  selector: 'statement-filter-modal',
  imports: [CheckboxControl, DateRangePickerControl, SelectControl, UiButtonComponent],
  templateUrl: './statement-filter-modal.html',
  styleUrl: './statement-filter-modal.scss',
  host: { class: 'statement-filter' },
  encapsulation: ViewEncapsulation.None,
})
export class StatementFilterModalComponent extends ModalComponentBase<void> {
  @tracked accessor filterModel: StatementFilterModel | undefined;
  /** The filter's values when the modal was opened. */
  previosFilter = new StatementRequestModel();

  protected selects: SelectControlModel[] = [];
  protected blocks: BoxBlock[] = [];

  /**
   * With the filter alone, as `editFilter` passes it in credit mode, the defaults give the balance
   * and transfer selects and no checkbox blocks.
   */
  override initialize(
    filterModel: StatementFilterModel,
    showBalanceType = true,
    showTransferType = true,
    showOperType = false,
    showCashFlowType = false,
  ): void {
    const select = (name: string): SelectControlModel[] => [
      filterModel.ControlsMap.get(name) as SelectControlModel,
    ];
    // A checkbox is found under the list's name joined to the item's value: 'CashFlowType' and a
    // `Value` of 'A' give the key 'CashFlowTypeA'. `ProductStatementComponent.setType` builds its
    // names in the same way.
    const block = (heading: string, list: string, items: SelectItemModel<string>[]): BoxBlock[] => [
      {
        heading,
        boxes: items.map(
          ({ Value }) => filterModel.ControlsMap.get(list + Value) as CheckboxControlModel,
        ),
      },
    ];
    this.selects = [
      ...(filterModel.isCreditCard ? select('CreditStatementType') : []),
      ...(showBalanceType ? select('BalanceType') : []),
      ...(showTransferType ? select('TransferType') : []),
    ];
    this.blocks = [
      ...(showCashFlowType
        ? block('Движение средств', 'CashFlowType', filterModel.CashFlowType)
        : []),
      ...(showOperType ? block('Тип операции', 'OperType', filterModel.OperType) : []),
    ];
    // Has to be set before `initialize` returns, since `editFilter` reads it right after opening
    // the modal.
    this.previosFilter = filterModel.toModel().copy();
    this.filterModel = filterModel;
  }

  /**
   * Hands over no values, since the filter already holds them. The subscriber in `editFilter` ends
   * its watch before it closes the modal, so that closing doesn't undo the edit.
   */
  apply(): void {
    this.submit.next();
  }
}
