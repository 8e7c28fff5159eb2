import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { CardResultComponent } from './card-result';

/** Tells that a card is ordered; the main page comes up behind it. */
@Component({
  selector: 'card-create-result-modal',
  imports: [CardResultComponent],
  template: `
    <card-result
      type="success"
      [heading]="modalTitle()"
      [message]="modalText()"
      (toMain)="close()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateResultModalComponent extends ModalComponentBase<void> {
  protected readonly modalTitle = signal('');
  protected readonly modalText = signal('');
  private readonly _navigation = inject(NavController);

  override initialize(title: string, text = ''): void {
    this.modalTitle.set(title);
    this.modalText.set(text);
  }

  close(): void {
    this.cancel.next(true);
    void this._navigation.navigateRoot('/cabinet', { replaceUrl: true });
  }
}
