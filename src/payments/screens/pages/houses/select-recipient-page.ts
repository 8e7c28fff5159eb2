/*
 * Shows the homes behind an account as checkboxes and saves the ticked ones together. Entry puts
 * the recipients from the payment state into a signal, and the header, text, button caption and
 * form follow from it. `save` asks the form for the ticked homes and sends them through the order
 * guard, which also tells the button when it is busy. After success the page gives way to the
 * my-house page; after a failure it stays, ticks included.
 */
import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { orderGuard } from '@bank/operations/order-guard';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { ElsRecipientList } from '../../../engine/model/house-entry';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { HouseRecipientSelectFormModel } from '../../model/house-forms';
import { HouseStepComponent } from './house-step';
import { takePlace } from './take-place';

/** An account stands for several homes: the client ticks those to add. */
@Component({
  selector: 'select-recipient-page',
  imports: [CheckboxControl, HouseStepComponent],
  template: `
    <house-step
      [label]="recipients()?.header"
      [isNewLineLabel]="!!recipients()?.header"
      [button]="recipients()?.textButton || 'Продолжить'"
      [action]="action"
      [hasButton]="!!form()"
      [enabled]="!!form()?.Valid && !!form()?.isSelected"
      [busy]="guard.isBusy()"
      (goOn)="save()"
    >
      @if (form(); as form) {
        @if (recipients()?.messageText; as text) {
          <p class="house-page__text">{{ text }}</p>
        }
        <div class="house-page__card select-recipient">
          @for (box of form.Controls; track box.Name) {
            <checkbox-control
              disable-margin
              [model]="form.getControl(box.Name)"
              [form]="form.Form"
            />
          }
        </div>
      }
    </house-step>
  `,
  styles: `
    .select-recipient {
      padding: var(--gap-1) var(--gap-4);

      > checkbox-control {
        display: block;
        padding-block: var(--gap-2);

        + checkbox-control {
          border-top: 1px solid var(--line);
        }
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectRecipientPageComponent {
  private readonly _list = inject(HouseListService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _modals = inject(ModalService);
  private readonly _back = inject(GoBackEventService);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();

  protected readonly action = MyHousePageAction.saveHouseButtonClick;
  protected readonly guard = orderGuard();
  protected readonly recipients = signal<ElsRecipientList | undefined>(undefined);
  /**
   * The ticks live in the form, so a new recipients object brings a fresh form without them, and
   * the same object leaves form and ticks alone. `untracked` limits the dependencies to
   * `recipients`; a signal read inside the form's constructor could otherwise rebuild it in the
   * middle of the choice.
   */
  protected readonly form = computed(() => {
    const houses = this.recipients()?.houseList;
    return houses && untracked(() => new HouseRecipientSelectFormModel(houses));
  });

  /** The page may have lived on beside the stack, and be opened for another account now. */
  ionViewWillEnter(): void {
    // Set even when the state holds nothing, so that the boxes of an earlier account don't stay on
    // the page.
    this.recipients.set(this._state.peek(PaymentStateKey.checkElsMultiRecipients));
    if (!this.recipients()) this._back.leave();
  }

  protected save(): void {
    const houses = this.form()?.selected;
    // Covers a missing form as well as a form without ticks. Two homes ticked out of three send an
    // array of two; none ticked sends nothing, and the guard isn't troubled.
    if (!houses?.length) return;
    this.guard
      .send(() => this._list.save(houses), HouseOrder)
      .subscribe({
        // Several homes may have been saved at once, so no single one is opened from the reply's
        // rows, and `info` is all that is read.
        next: ({ info }) => {
          this._modals.showSuccess(info ?? '');
          if (this._isOnDisplay()) this._open('/cabinet/template/my-house');
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
