import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { BankItemComponent } from '@bank/ui-kit/accordion/bank-item';
import { BankOption } from '../../model/banks';

@Component({
  selector: 'bank-row',
  imports: [BankItemComponent],
  template: `
    <button type="button" class="transfer-body__row" (click)="choose.emit()">
      <bank-item
        [icon]="bank().ImageSrc"
        [title]="bank().Title"
        [phone]="bank().Phone"
        [isDefault]="!!bank().isDefault"
        [displayFpsIcon]="!!bank().showFpsIcon"
      />
    </button>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class BankRowComponent {
  readonly bank = input.required<Omit<BankOption, 'Id' | 'GroupName'>>();
  readonly choose = output();
}
