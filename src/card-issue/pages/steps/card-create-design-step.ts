/*
 * Lets the client choose among the designs of the ordered product and keeps the chosen one in the
 * order service. Nothing is requested, since the product already brings its designs; the choice
 * model stays on the step.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { Observable, of } from 'rxjs';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { CardChoiceModel, chosenOf, designModel } from '../../model/card-choices';
import { CardCreateStep, CardCreateStepUrl } from '../../model/card-create-step';
import { CardOrderProduct } from '../../model/card-order-product';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardCreateStepBase } from './card-create-step-base';

/** The look of a plastic card. */
@Component({
  imports: [CardCreateStepHostComponent, RadioButtonControl],
  template: `
    <card-create-step-host
      header="Дизайн карты"
      [load]="load"
      [enabled]="!!load.value()?.CurrentValue"
      (next)="submit()"
    >
      @if (load.value(); as model) {
        <radio-button-control [model]="model" />
      }
    </card-create-step-host>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateDesignStepComponent extends CardCreateStepBase<CardChoiceModel> {
  protected readonly url = CardCreateStepUrl.design;

  protected submit(): void {
    // The designs are taken from the service's present product, not from the one that was read. If
    // the choice isn't found among them, nothing is stored and the step stays open.
    const designs = this.service.currentCardProduct?.DESIGNS;
    const design = chosenOf(designs, this.load.value());
    if (!design) return;
    this.service.designCard = design;
    this.toNextStep();
  }

  protected read(product: CardOrderProduct, step: CardCreateStep): Observable<CardChoiceModel> {
    // Built when the step has no model yet. On a later visit the same model comes back with the
    // choice made in it.
    return of((step.model ??= designModel(product.DESIGNS)));
  }
}
