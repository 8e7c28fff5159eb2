/*
 * Offers the bank's branches for collecting the card and keeps the chosen one in the order
 * service. The branches are requested at reading and remembered beside the choice model, which
 * stays on the step; submitting finds the record that belongs to the model's choice and leads on.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { map, Observable } from 'rxjs';
import { BranchRecord } from '@bank/cards/model/card-records';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { branchModel, CardChoiceModel, chosenOf } from '../../model/card-choices';
import { CardCreateStep, CardCreateStepUrl } from '../../model/card-create-step';
import { CardOrderProduct } from '../../model/card-order-product';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardCreateStepBase } from './card-create-step-base';

/** The office that hands out a plastic card. */
@Component({
  imports: [CardCreateStepHostComponent, RadioButtonControl],
  template: `
    <card-create-step-host
      header="Отделение"
      failed="Не удалось загрузить отделения"
      empty="Сейчас нет отделений, где можно получить карту"
      [load]="load"
      [enabled]="!!load.value()?.CurrentValue"
      (next)="submit()"
    >
      @if (load.value(); as model) {
        <radio-button-control class="card-step__tall" [model]="model" />
      }
    </card-create-step-host>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateBranchStepComponent extends CardCreateStepBase<CardChoiceModel> {
  protected readonly url = CardCreateStepUrl.branch;
  private _branches: readonly BranchRecord[] = [];

  protected override isEmpty({ Items }: CardChoiceModel): boolean {
    // A reply without branches still yields a model, so emptiness has to be told by its items. The
    // base class passes this check to the load.
    return !Items.length;
  }

  protected submit(): void {
    const branch = chosenOf(this._branches, this.load.value());
    // With nothing chosen, or a choice that is not found among the branches, the order stays as it
    // is and the step stays open.
    if (!branch) return;
    this.service.bankBranch = branch;
    this.toNextStep();
  }

  protected read(_product: CardOrderProduct, step: CardCreateStep): Observable<CardChoiceModel> {
    return this.service.getBankBranches().pipe(
      map((branches) => {
        // Replaced even when the step already has a model, so that the choice is looked up in the
        // latest reply.
        this._branches = branches;
        return (step.model ??= branchModel(branches));
      }),
    );
  }
}
