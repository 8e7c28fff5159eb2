/*
 * Shows the chosen account in a closed field and opens the list of accounts in a sheet when the
 * field is activated. The base class closes the sheet on a choice and passes on the option or its
 * `Value`, as `resultValue` says.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ChoiceField } from '../../../controls/choosing/choice-field';
import { ProductSelectBase } from '../product-select-base';
import { CardAccount } from './card-account';
import { SelectCardCreateList } from './select-card-create-list';

/** Chooses the account that a new card is to be linked to. */
@Component({
  selector: 'tv-select-create-card',
  imports: [CardAccount, ChoiceField],
  template: `
    <choice-field
      [class.select-control__title_with-description]="showDescription() && selected()?.Description"
      [size]="size()"
      [locked]="!canEdit()"
      [expanded]="sheet.isOpen()"
      [placeholder]="placeholder()"
      (activate)="show()"
    >
      @if (selected(); as option) {
        <card-account [option]="option" />
      } @else {
        <span class="choice-field__placeholder">{{ placeholder() }}</span>
      }
    </choice-field>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectCreateCard, multi: true }],
})
export class SelectCreateCard extends ProductSelectBase {
  /**
   * `openList` gives undefined when the field is locked or has no options. It has already
   * subscribed to `submit`, so only the data is left to hand over.
   */
  show(): void {
    this.openList(SelectCardCreateList)?.initialize(this.getOptions(), this.selected());
  }
}
