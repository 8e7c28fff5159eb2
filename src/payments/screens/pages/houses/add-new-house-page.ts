/*
 * Takes an account number, has the house service check it, and picks the next step from the reply.
 * A single house goes to the page that saves it, several recipients to a page of choice, and the
 * remaining outcomes to a modal window or an error. What the next page needs is put into the
 * shared state before the page is left.
 */
import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { busy } from '@bank/core/reactive/busy';
import { bankAddress } from '@bank/core/requests/bank-address';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { FoundHouses, HouseReply, HouseService } from '../../../engine/house.service';
import { foundHouse, recipientsIn } from '../../../engine/model/house-entry';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { ElsFormModel } from '../../model/house-forms';
import { ExistHouseModalComponent, NotFoundHouseModalComponent } from './house-notice-modals';
import { HouseStepComponent } from './house-step';
import { takePlace } from './take-place';

/** Asks for the account under which a house is billed, and finds the house. */
@Component({
  selector: 'add-new-house-page',
  imports: [HouseStepComponent, TextControl],
  template: `
    <house-step
      label="Добавить дом"
      [action]="action"
      [enabled]="form.Valid"
      [busy]="isChecking()"
      (goOn)="checkEls()"
    >
      <img class="house-page__picture add-new-house__hint" alt="ELS" [src]="hint" />
      <text-control
        [model]="form.getControl('els')"
        [form]="form.Form"
        (keydown.enter)="checkEls()"
      />
    </house-step>
  `,
  styles: `
    .add-new-house__hint {
      aspect-ratio: 358 / 152;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AddNewHousePageComponent {
  private readonly _houses = inject(HouseService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();

  protected readonly hint = bankAddress('resources/MyHouse/hintELS.svg');
  protected readonly action = MyHousePageAction.checkElsButtonClick;
  protected readonly form = new ElsFormModel();
  protected readonly isChecking = busy();

  protected checkEls(): void {
    // Enter in the field calls this directly, whatever the state of the button, so validity and a
    // check still running are tested here as well.
    if (!this.form.Valid || this.isChecking()) return;
    // `takeUntilDestroyed` is given the `DestroyRef` because this runs on a user's event, outside
    // an injection context.
    this._houses
      .checkELS(this.form.getFormValue<string>('els') ?? '')
      .pipe(this.isChecking.during(), takeUntilDestroyed(this._destroyed))
      .subscribe({
        // A reply that comes once the page is no longer on display is dropped, or it would pull
        // the client away from where they are now. An error is shown regardless.
        next: (reply) => this._isOnDisplay() && this._follow(reply),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** What is in `error` decides before the code. */
  private _follow({ code, error, info, data }: HouseReply<FoundHouses>): void {
    const found = rowsOf(data?.HouseList).at(0);
    // A number and its text are treated alike, so 1 and '1' both lead to the choice; 0, null and a
    // missing value become an empty text and fall through to the checks below.
    switch (String(error || '')) {
      case '1':
        this._state.put(
          PaymentStateKey.checkElsMultiRecipients,
          recipientsIn(data, data?.MessageText),
        );
        this._leaveFor('select-recipient');
        return;
      case '-1':
        // The client stays here, with the field emptied for another account.
        this._tell(ExistHouseModalComponent, data, () => this.form.reset());
        return;
      case '-2':
        this._tell(NotFoundHouseModalComponent, data, () => this._leaveFor('check-service-ls'));
        return;
    }
    // Catches every other `error`, even beside a code of '0', and also a success whose list is
    // empty. From here on `found` is certain to exist.
    if (error || code !== '0' || !found) {
      this._modals.showError(info);
      return;
    }
    this._state.put(PaymentStateKey.checkElsInfo, foundHouse(found));
    this._leaveFor('save-house');
  }

  /**
   * `next` runs when the modal window's answer arrives, and not at all if the page is destroyed
   * before that.
   */
  private _tell(
    type: typeof ExistHouseModalComponent,
    data: FoundHouses | undefined,
    next: () => void,
  ): void {
    askInModal(this._modals, type, [data?.MessageText, data?.textButton])
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe(next);
  }

  private _leaveFor(page: string): void {
    // Emptied on leaving, so that coming back to this page doesn't show the account already dealt
    // with.
    this.form.reset();
    this._open(`/cabinet/template/${page}`);
  }
}
