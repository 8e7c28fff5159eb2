/*
 * Takes the house that was found out of the payment state, offers its name for editing and sends
 * both to be saved. Each entry sets `_house`, the form is computed from it, and field and button
 * exist only while there is a form. Saving runs through the order guard, whose busy state the
 * button shows. Success leads to the page of the saved house; a failure is shown and leaves the
 * form as it was.
 */
import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { orderGuard } from '@bank/operations/order-guard';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { FoundHouse } from '../../../engine/model/house-entry';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { HouseNameFormModel } from '../../model/house-forms';
import { HouseStepComponent } from './house-step';
import { takePlace } from './take-place';

/** Gives the house that has been found its name, and saves it. */
@Component({
  selector: 'save-house-page',
  imports: [HouseStepComponent, TextareaControl],
  template: `
    <house-step
      label="Добавить дом"
      [action]="action"
      [hasButton]="!!form()"
      [enabled]="!!form()?.hasName"
      [busy]="guard.isBusy()"
      (goOn)="save()"
    >
      @if (form(); as form) {
        <textarea-control
          showClearIcon
          [showSymbolsCount]="false"
          [model]="form.getControl('houseName')"
          [form]="form.Form"
        />
      }
    </house-step>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SaveHousePageComponent {
  private readonly _list = inject(HouseListService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _modals = inject(ModalService);
  private readonly _back = inject(GoBackEventService);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();
  private readonly _house = signal<FoundHouse | undefined>(undefined);

  protected readonly action = MyHousePageAction.saveHouseButtonClick;
  protected readonly guard = orderGuard();
  /**
   * Signals compare objects by identity, so re-entry with the same object keeps the form and what
   * was typed, while another object brings a new form. `untracked` keeps signals read in the
   * form's constructor from becoming dependencies that would rebuild it.
   */
  protected readonly form = computed(() => {
    const house = this._house();
    return house && untracked(() => new HouseNameFormModel(house.houseName));
  });

  /** The page may have lived on beside the stack, and be opened for another house now. */
  ionViewWillEnter(): void {
    this._house.set(this._state.peek(PaymentStateKey.checkElsInfo));
    // Without a house there is no form, and the page would be an empty frame.
    if (!this._house()) this._back.leave();
  }

  protected save(): void {
    const [house, form] = [this._house(), this.form()];
    if (!house || !form?.hasName) return;
    const houseName = form.getFormValue<string>('houseName') ?? '';
    // The list service takes several houses, hence the array of one. The spread copies the house
    // and lays the typed name over the old one, so the object in the signal stays unchanged.
    this.guard
      .send(() => this._list.save([{ ...house, houseName }]), HouseOrder)
      .subscribe({
        next: ({ info, data }) => {
          this._modals.showSuccess(info ?? '');
          // Asked when the reply arrives: a client who has moved on meanwhile still gets the
          // message, but isn't pulled to another page.
          if (this._isOnDisplay())
            this._open(`/cabinet/template/my-house/${rowsOf(data).at(0)?.HouseID}`);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
