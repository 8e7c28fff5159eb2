/*
 * Lets the client choose a branch and passes it to `SchoolCardManagerService`, which takes the
 * order on from there. `read` checks that the earlier steps have left their results in the shared
 * order and in `CardService`, and loads the branches. The busy state belongs to the manager; the
 * page only reflects it.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { Load } from '@bank/ui-kit/load/load';
import { CardOrderRequestsService } from '../../card-order-requests.service';
import { branchModel } from '../../model/card-choices';
import { SchoolCardManagerService } from '../../school-card-manager.service';
import { ChosenPupil } from '../../school-card-order.service';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { SchoolCardPageBase } from './school-card-page-base';

/** Where the school card is handed over; from here it is ordered. */
@Component({
  imports: [CardCreateStepHostComponent, RadioButtonControl],
  template: `
    <card-create-step-host
      header="Отделение"
      failed="Не удалось загрузить отделения"
      empty="Сейчас нет отделений, где можно получить карту"
      [load]="load"
      [enabled]="!!load.value()?.CurrentValue"
      [busy]="isBusy()"
      (next)="next()"
    >
      @if (load.value(); as model) {
        <radio-button-control [model]="model" />
      }
    </card-create-step-host>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SchoolCardBranchPageComponent extends SchoolCardPageBase {
  private readonly _requests = inject(CardOrderRequestsService);
  private readonly _manager = inject(SchoolCardManagerService);
  private readonly _cards = inject(CardService);
  private _pupil?: ChosenPupil;

  protected readonly isBusy = this._manager.isBusy;
  /**
   * The loaded value is a model and not a list, so the second function tells when it counts as
   * empty.
   */
  protected readonly load = new Load(
    () => this._requests.getBankBranches().pipe(map(branchModel)),
    ({ Items }) => !Items.length,
  );

  constructor() {
    super();
    // The hook answers false for as long as the manager is busy with an order.
    onBack(() => !this.isBusy());
  }

  protected read(): boolean {
    const { pupil, designCard, hasDesigns } = this.order;
    // A design is required only if the order has designs; otherwise the pupil and the filled form
    // are enough.
    const isReady = !!pupil && !!this._cards.schoolCardModel && (!!designCard || !hasDesigns);
    // Must come before the pupil is stored below. With the same pupil nothing is reloaded, so the
    // branch already chosen stays.
    if (isReady && pupil !== this._pupil) this.load.loadAnew();
    this._pupil = pupil;
    return isReady;
  }

  protected next(): void {
    const branch = this.load.value()?.CurrentValue;
    if (branch) this._manager.confirm(branch);
  }
}
