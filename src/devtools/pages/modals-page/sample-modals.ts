/*
 * Holds two modals that can stand one over the other. The first takes its title through initialize
 * and opens a list of banks above itself; the list sends the chosen bank through submit, and the
 * opener closes the list on that event. The list can also raise an error message while it is open.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

/** A list as form controls open it, over the modal that holds the control. */
@Component({
  selector: 'sample-picker',
  imports: [UiButtonComponent],
  template: `
    <h2 class="modal__title">Банк получателя</h2>
    <tv-ui-button type="link" (onClick)="fail()">Вызвать ошибку</tv-ui-button>
    @for (bank of banks; track bank) {
      <button type="button" class="actions-button-modal" (click)="submit.next(bank)">
        <span class="actions-button-modal__title">{{ bank }}</span>
      </button>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SamplePickerComponent extends ModalComponentBase<string> {
  private readonly _modals = inject(ModalService);
  /**
   * Index 0 becomes № 1 and index 23 becomes № 24. The names differ, which the template needs
   * because it tracks rows by name.
   */
  protected readonly banks = Array.from(
    { length: 24 },
    (_, index) => `Северный банк № ${index + 1}`,
  );

  protected fail(): void {
    this._modals.showError('Список банков не обновлён');
  }
}

/** A modal with a field, from which everything else can be opened. */
@Component({
  selector: 'sample-modal',
  imports: [UiButtonComponent],
  template: `
    <h2 class="modal__title">{{ title }}</h2>
    <div class="modal__content">
      <p class="modal__text">
        Введите код из СМС, отправленный на&nbsp;номер +7&nbsp;(913)&nbsp;***&#8209;12&#8209;34
      </p>
      <label class="modal__text modals-page__field">
        Код
        <input inputmode="numeric" autocomplete="one-time-code" />
      </label>
    </div>
    <div class="modal__footer">
      <div class="modal__controls">
        <tv-ui-button (onClick)="openPicker()">Открыть список</tv-ui-button>
      </div>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SampleModalComponent extends ModalComponentBase<void> {
  protected title = 'Подтверждение';
  private readonly _modals = inject(ModalService);

  /**
   * Replaces the default title, which stays if this is not called. Typed openers check their
   * arguments against this signature, so a change here reaches them.
   */
  override initialize(title: string): void {
    this.title = title;
  }

  protected openPicker(): void {
    const container = this._modals.showControlModal(SamplePickerComponent);
    // Subscribes before open, so the handler is in place by the time a bank can be chosen. The
    // choice only closes the list: its value is dropped and the code field stays as it was.
    container?.InnerComponent?.instance.submit.subscribe(() => container.close());
    void container?.open({ heightModal: 'auto' });
  }
}
