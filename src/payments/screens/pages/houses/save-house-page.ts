import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { orderGuard } from '@bank/operations/order-guard';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { FoundHouse } from '../../../engine/model/house-entry';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { onDisplay } from '../../../engine/widgets/on-display';
import { HouseNameFormModel } from '../../model/house-forms';
import { HousePageCss } from './house-page-css';
import { takePlace } from './take-place';

/** Gives the house that has been found its name, and saves it. */
@Component({
  selector: 'save-house-page',
  imports: [
    EventTrackerDirective,
    HousePageCss,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    TextareaControl,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Добавить дом" headerBGColor="lightgrey" />
    <ion-content>
      @if (form(); as form) {
        <div class="house-page" house-page-css>
          <textarea-control
            showClearIcon
            [showSymbolsCount]="false"
            [model]="form.getControl('houseName')"
            [form]="form.Form"
          />
          <div class="house-page__footer">
            <tv-ui-button
              eventTracker="click"
              [eventCategory]="category"
              [eventAction]="action"
              [enabled]="form.hasName && !guard.isBusy()"
              (onClick)="save(form)"
              >Продолжить</tv-ui-button
            >
          </div>
        </div>
      }
    </ion-content>
    <loader [loading]="guard.isBusy()" />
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

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
  protected readonly action = MyHousePageAction.saveHouseButtonClick;
  protected readonly guard = orderGuard();
  protected readonly form = computed(() => {
    const house = this._house();
    return house && untracked(() => new HouseNameFormModel(house.houseName));
  });

  /** The page may have lived on beside the stack, and be opened for another house now. */
  ionViewWillEnter(): void {
    this._house.set(this._state.peek(PaymentStateKey.checkElsInfo));
    if (!this._house()) this._back.goBack();
  }

  protected save(form: HouseNameFormModel): void {
    const house = this._house();
    if (!house || !form.hasName) return;
    const houseName = form.getFormValue<string>('houseName') ?? '';
    this.guard
      .send(() => this._list.save([{ ...house, houseName }]), HouseOrder)
      .subscribe({
        next: ({ info, data }) => {
          this._modals.showSuccess(info ?? '');
          if (this._isOnDisplay()) this._open(`/cabinet/template/my-house/${data?.[0].HouseID}`);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
