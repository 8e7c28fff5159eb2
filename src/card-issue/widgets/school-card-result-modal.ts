import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { CardResultComponent, CardResultType } from './card-result';

/** What became of the order of a school card. Its opener leads to the main page. */
@Component({
  selector: 'school-card-result-modal',
  imports: [CardResultComponent],
  template: `
    <card-result
      [type]="type()"
      [heading]="title()"
      [message]="message()"
      [addition]="additionalMes()"
      (toMain)="toMainPage()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SchoolCardResultModalComponent extends ModalComponentBase<void> {
  protected readonly type = signal<CardResultType | undefined>(undefined);
  protected readonly title = signal<string | undefined>(undefined);
  protected readonly message = signal<string | undefined>(undefined);
  protected readonly additionalMes = signal<string | undefined>(undefined);

  override initialize(
    type?: CardResultType,
    title?: string,
    message?: string,
    additionalMes?: string,
  ): void {
    this.type.set(type);
    this.title.set(title);
    this.message.set(message);
    this.additionalMes.set(additionalMes);
  }

  toMainPage(): void {
    this.submit.next();
  }
}
