import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { orderGuard } from '@bank/operations/order-guard';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { ElsRecipientList } from '../../../engine/model/house-entry';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { onDisplay } from '../../../engine/widgets/on-display';
import { HouseRecipientSelectFormModel } from '../../model/house-forms';
import { HousePageCss } from './house-page-css';
import { takePlace } from './take-place';

/** An account stands for several homes: the client ticks those to add. */
@Component({
  selector: 'select-recipient-page',
  imports: [
    CheckboxControl,
    EventTrackerDirective,
    HousePageCss,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    UiButtonComponent,
  ],
  template: `
    <new-header
      headerBGColor="lightgrey"
      [label]="recipients()?.header"
      [isNewLineLabel]="!!recipients()?.header"
    />
    <ion-content>
      @if (form(); as form) {
        <div class="house-page" house-page-css>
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
          <div class="house-page__footer">
            <tv-ui-button
              eventTracker="click"
              [eventCategory]="category"
              [eventAction]="action"
              [enabled]="form.Valid && form.isSelected && !guard.isBusy()"
              (onClick)="save(form)"
              >{{ recipients()?.textButton || 'Продолжить' }}</tv-ui-button
            >
          </div>
        </div>
      }
    </ion-content>
    <loader [loading]="guard.isBusy()" />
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

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
  protected readonly action = MyHousePageAction.saveHouseButtonClick;
  protected readonly guard = orderGuard();
  protected readonly recipients = signal<ElsRecipientList | undefined>(undefined);
  protected readonly form = computed(() => {
    const houses = this.recipients()?.houseList;
    return houses && untracked(() => new HouseRecipientSelectFormModel(houses));
  });

  /** The page may have lived on beside the stack, and be opened for another account now. */
  ionViewWillEnter(): void {
    this.recipients.set(this._state.peek(PaymentStateKey.checkElsMultiRecipients));
    if (!this.recipients()) this._back.goBack();
  }

  protected save(form: HouseRecipientSelectFormModel): void {
    const houses = form.selected;
    if (!houses.length) return;
    this.guard
      .send(() => this._list.save(houses), HouseOrder)
      .subscribe({
        next: ({ info }) => {
          this._modals.showSuccess(info ?? '');
          if (this._isOnDisplay()) this._open('/cabinet/template/my-house');
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
