import { Component, Directive, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { HouseNoticeComponent } from './house-notice';

@Directive()
abstract class HouseNoticeModal extends ModalComponentBase<void> {
  protected readonly messageText = signal('');
  protected readonly textButton = signal('');
  protected readonly Action = MyHousePageAction;

  override initialize(messageText = '', textButton = ''): void {
    this.messageText.set(messageText);
    this.textButton.set(textButton);
  }
}

/** The house of this account has been added before. */
@Component({
  selector: 'exist-house-modal',
  imports: [HouseNoticeComponent],
  template: `<house-notice
    heading="Дом уже добавлен"
    [text]="messageText()"
    [button]="textButton()"
    (agree)="submit.next()"
  />`,
  encapsulation: ViewEncapsulation.None,
})
export class ExistHouseModalComponent extends HouseNoticeModal {}

/** No house is billed under this account; a single service may be. */
@Component({
  selector: 'not-found-house-modal',
  imports: [HouseNoticeComponent],
  template: `<house-notice
    heading="Дом не найден"
    [text]="messageText()"
    [button]="textButton()"
    [action]="Action.notFoundHouseButtonClick"
    (agree)="submit.next()"
  />`,
  encapsulation: ViewEncapsulation.None,
})
export class NotFoundHouseModalComponent extends HouseNoticeModal {}

/** Asks before only some of the readings are sent. */
@Component({
  selector: 'meter-readings-info-modal',
  imports: [HouseNoticeComponent],
  template: `<house-notice
    heading="Передача показаний"
    [text]="messageText()"
    [button]="textButton()"
    [action]="Action.bannerButtonClick"
    (agree)="submit.next()"
  />`,
  encapsulation: ViewEncapsulation.None,
})
export class MeterReadingsInfoModalComponent extends HouseNoticeModal {}

@Component({
  selector: 'delete-house-modal',
  imports: [HouseNoticeComponent],
  template: `<house-notice
    heading="Вы уверены, что хотите удалить дом?"
    button="Да"
    [action]="Action.deleteHouseButtonClick"
    (agree)="submit.next()"
  />`,
  encapsulation: ViewEncapsulation.None,
})
export class DeleteHouseModalComponent extends ModalComponentBase<void> {
  protected readonly Action = MyHousePageAction;

  override initialize(): void {}
}
