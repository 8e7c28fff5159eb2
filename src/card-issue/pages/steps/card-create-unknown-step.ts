import { Component, ViewEncapsulation } from '@angular/core';
import { EMPTY } from 'rxjs';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardCreateStepBase } from './card-create-step-base';

/** An address that names no step: it leads to the first one. */
@Component({
  imports: [CardCreateStepHostComponent],
  template: '<card-create-step-host [load]="load" />',
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateUnknownStepComponent extends CardCreateStepBase<never> {
  protected readonly url = this.route.snapshot.paramMap.get('step') ?? '';

  protected submit(): void {
    // There is nothing to choose.
  }

  protected read(): typeof EMPTY {
    return EMPTY;
  }
}
