import { Component, computed, inject, untracked, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { HttpError } from '@bank/core/requests/http-error';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { orderGuard } from '@bank/operations/order-guard';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { onDisplay } from '../../../engine/widgets/on-display';
import { HouseNameFormModel } from '../../model/house-forms';
import { HousePageCss } from './house-page-css';
import { takePlace } from './take-place';

@Component({
  selector: 'edit-house-name-page',
  imports: [
    EventTrackerDirective,
    HousePageCss,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    TextareaControl,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Редактировать" headerBGColor="lightgrey" />
    <ion-content>
      <div class="house-page" house-page-css>
        <tv-load page shape="fields" failed="Не удалось загрузить дом" [count]="1" [of]="houses">
          @if (form(); as form) {
            <textarea-control
              showClearIcon
              [showSymbolsCount]="false"
              [model]="form.getControl('houseName')"
              [form]="form.Form"
            />
          }
        </tv-load>
        @if (form(); as form) {
          <div class="house-page__footer">
            <tv-ui-button
              eventTracker="click"
              [eventCategory]="category"
              [eventAction]="action"
              [enabled]="isChanged(form) && !guard.isBusy()"
              (onClick)="save(form)"
              >Сохранить</tv-ui-button
            >
          </div>
        }
      </div>
    </ion-content>
    <loader [loading]="guard.isBusy()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class EditHouseNamePageComponent {
  private readonly _list = inject(HouseListService);
  private readonly _modals = inject(ModalService);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();
  private readonly _id: string = inject(ActivatedRoute).snapshot.params['id'];

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
  protected readonly action = MyHousePageAction.editHouseNameButtonClick;
  protected readonly guard = orderGuard();
  protected readonly houses = new Load(() => this._list.read());
  private readonly _name = computed(
    () => this.houses.items().find(({ id }) => id === this._id)?.houseName,
  );
  protected readonly form = computed(() => {
    const name = this._name();
    return name === undefined ? undefined : untracked(() => new HouseNameFormModel(name));
  });

  constructor() {
    this.houses.load();
  }

  protected isChanged(form: HouseNameFormModel): boolean {
    return form.hasName && form.getFormValue('houseName') !== this._name();
  }

  protected save(form: HouseNameFormModel): void {
    if (!this.isChanged(form)) return;
    const name = form.getFormValue<string>('houseName') ?? '';
    this.guard
      .send(() => this._list.rename(this._id, name), HouseOrder)
      .subscribe({
        next: ({ info }) => {
          this._modals.showSuccess(info ?? '');
          this._toProfile();
        },
        error: (error: HttpError) => {
          this._modals.showError(error);
          if (!error.OutcomeUnknown) this._toProfile();
        },
      });
  }

  private _toProfile(): void {
    if (this._isOnDisplay()) this._open(`/cabinet/template/my-house/${this._id}`);
  }
}
