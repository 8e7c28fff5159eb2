import {
  Component,
  computed,
  DestroyRef,
  inject,
  model,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { EMPTY } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { HttpError } from '@bank/core/requests/http-error';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { PinChangeFormModel } from '../../model/pin-change-form-model';
import { pinFailure, PinOrder } from './pin-failure';

/** Gives a card a new PIN. It tells the client of every outcome itself; its opener only closes it on `submit`. */
@Component({
  selector: 'product-chng-modal',
  imports: [AlertComponent, LoaderComponent, TextControl, UiButtonComponent],
  template: `
    <h2 class="modal__title modal__title--pin">Сменить PIN-код</h2>
    <div class="modal__content product-change-pin">
      <tv-alert type="attention" withIcon [disabledParts]="['Header', 'Aside']">{{
        textAlert
      }}</tv-alert>
      @for (control of model.Controls; track control.Name) {
        <text-control [model]="control" [form]="model.Form" (keydown.enter)="editAlias()" />
      }
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" [enabled]="model.Valid" (onClick)="editAlias()"
        >Сменить PIN-код</tv-ui-button
      >
    </div>
    <loader typeBg="transparent" [loading]="loading()" />
  `,
  styles: `
    .product-change-pin {
      tv-alert {
        display: block;
        margin-bottom: var(--gap-4);
      }

      input {
        -webkit-text-security: disc;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ProductChangePinModalComponent extends ModalComponentBase<boolean> {
  /** For a page that places the component itself: false once the PIN is changed. */
  readonly visible = model(true);

  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _guards = inject(OrderGuards);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _pan = signal('');

  protected readonly model = new PinChangeFormModel();
  protected readonly loading = computed(() => this._guards.of('pin', this._pan()).isBusy());
  protected readonly textAlert =
    'Установите новый PIN-код.Затем совершите любую операцию в банкомате Банка с вводом нового PIN-кода для его сохранения в системе';

  override initialize(card: { PAN?: string }): void {
    this._pan.set(card.PAN ?? '');
  }

  editAlias(): void {
    const pan = this._pan();
    if (!pan || !this.model.Valid) return;
    const { NewPin } = this.model.toModel();
    this._guards
      .of('pin', pan)
      .send(() => this._user.setUserPin(pan, NewPin) ?? EMPTY, PinOrder)
      .subscribe({
        next: () => {
          this._modals.showSuccess('PIN-код успешно изменен');
          this.model.reset();
          this._end(true);
        },
        error: (error: HttpError) => {
          this._modals.showError(pinFailure(error));
          this._end(false);
        },
      });
  }

  /** A modal that was closed meanwhile says nothing: its opener would close whatever has taken its place. */
  private _end(isChanged: boolean): void {
    if (this._destroyed.destroyed) return;
    if (isChanged) this.visible.set(false);
    this.submit.next(isChanged);
  }
}
