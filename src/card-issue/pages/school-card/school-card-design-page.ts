/*
 * Lets the client pick a look for a school card from the designs of the card selected in the
 * shared order. The order is reread at every entering, and the picked design is stored back in it
 * before the choice of a bank branch opens.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { CardChoiceModel, chosenOf, designModel } from '../../model/card-choices';
import { ChosenPupil } from '../../school-card-order.service';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { SchoolCardPageBase } from './school-card-page-base';

@Component({
  imports: [CardCreateStepHostComponent, RadioButtonControl],
  template: `
    <card-create-step-host
      header="Дизайн карты"
      [enabled]="!!model()?.CurrentValue"
      (next)="next()"
    >
      @if (model(); as model) {
        <radio-button-control class="card-step__tall" [model]="model" />
      }
    </card-create-step-host>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SchoolCardDesignPageComponent extends SchoolCardPageBase {
  protected readonly model = signal<CardChoiceModel | undefined>(undefined);
  private _pupil?: ChosenPupil;

  protected read(): boolean {
    const { pupil, selectedCard } = this.order;
    // Pupils are compared by reference. The same object keeps the model and whatever was ticked in
    // it, while another pupil gets a fresh model with nothing carried over.
    if (pupil !== this._pupil) this.model.set(designModel(selectedCard?.DESIGNS));
    this._pupil = pupil;
    return !!pupil;
  }

  protected next(): void {
    const design = chosenOf(this.order.selectedCard?.DESIGNS, this.model());
    if (!design) return;
    this.order.designCard = design;
    this.open('choose-bank-branch');
  }
}
