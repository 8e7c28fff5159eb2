import { Component, inject, ViewEncapsulation } from '@angular/core';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { StatmentArrestsFilterModel } from '../../model/statment-arrests-filter-model';
import { StatmentService } from '../../statment.service';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentPageBase } from './statment-page-base';

const LABEL = 'Об арестах и взысканиях';

/** Whether the client's accounts are or were under arrest. */
@Component({
  imports: [RadioButtonControl, StatmentFormComponent],
  template: `
    <statment-form
      [label]="label"
      [enabled]="filter.Valid"
      [busy]="subLoad()"
      (create)="getStatment()"
    >
      <radio-button-control [model]="filter.restrictType" [form]="filter.Form" />
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentArrestsPageComponent extends StatmentPageBase {
  private readonly _statments = inject(StatmentService);
  protected readonly label = LABEL;
  protected readonly filter = new StatmentArrestsFilterModel();

  protected getStatment(): void {
    const { CurrentValue: type } = this.filter.restrictType;
    if (type) this.showCertificate(this._statments.getStatmentArrests(type.restrictId), LABEL);
  }
}
