import { Component, inject, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsHint, openModal } from '@bank/core/modal/open-modal';
import { tracked } from '@bank/core/reactive/tracked';

/** Says what an expired passport stands in the way of, and leads to where a new one is handed in. */
@Component({
  selector: 'invalid-passport-modal',
  template: `
    <h2 class="modal__title modal__text-beside-close">{{ title }}</h2>
    <p class="invalid-passport__text">
      {{ text }}, так как данные вашего паспорта недействительны. Обновить данные можно
      <button type="button" class="invalid-passport__link" (click)="toClientInfo()">здесь</button>
    </p>
  `,
  styles: `
    .invalid-passport__text {
      margin: var(--gap-2) 0 var(--gap-4);
      font: var(--type-row);
    }

    .invalid-passport__link {
      padding: 0;
      border: 0;
      background: none;
      color: var(--accent-strong);
      font: inherit;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class InvalidPassportModalComponent extends ModalComponentBase<void> {
  @tracked accessor title = 'Автоплатеж недоступен';
  @tracked accessor text = 'Создание автоплатежа недоступно';

  private readonly _navigation = inject(NavController);

  override initialize(): void {}

  toClientInfo(): void {
    this.cancel.next(undefined);
    void this._navigation.navigateForward('/cabinet/main/settings/client-info/passport');
  }
}

/** Both texts may be replaced. */
export function tellInvalidPassport(modals: ModalService, title?: string, text?: string): void {
  const modal = openModal(modals, InvalidPassportModalComponent, [], AsHint)?.content;
  if (!modal) return;
  modal.title = title ?? modal.title;
  modal.text = text ?? modal.text;
}
