import { Component, computed, inject, untracked, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { orderGuard } from '@bank/operations/order-guard';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { HouseNameFormModel } from '../../model/house-forms';
import { HouseStepComponent } from './house-step';
import { takePlace } from './take-place';

@Component({
  selector: 'edit-house-name-page',
  imports: [HouseStepComponent, LoadComponent, TextareaControl],
  template: `
    <house-step
      label="Редактировать"
      button="Сохранить"
      [action]="action"
      [hasButton]="!!form()"
      [enabled]="isChanged"
      [busy]="guard.isBusy()"
      (goOn)="save()"
    >
      <tv-load
        page
        shape="fields"
        failed="Не удалось загрузить дом"
        empty="Дом не найден"
        [count]="1"
        [of]="houses"
      >
        @if (form(); as form) {
          <textarea-control
            showClearIcon
            [showSymbolsCount]="false"
            [model]="form.getControl('houseName')"
            [form]="form.Form"
          />
        }
      </tv-load>
    </house-step>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class EditHouseNamePageComponent {
  private readonly _list = inject(HouseListService);
  private readonly _modals = inject(ModalService);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();
  private readonly _id: string = inject(ActivatedRoute).snapshot.params['id'];

  protected readonly action = MyHousePageAction.editHouseNameButtonClick;
  protected readonly guard = orderGuard();
  protected readonly houses = new Load(
    () => this._list.read(),
    (houses) => !houses.some(({ id }) => id === this._id),
  );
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

  protected get isChanged(): boolean {
    const form = this.form();
    return !!form?.hasName && form.getFormValue('houseName') !== this._name();
  }

  protected save(): void {
    if (!this.isChanged) return;
    const name = this.form()?.getFormValue<string>('houseName') ?? '';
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
