import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NamedValue } from '../model/card-product-detail-model';
import { CardFactsComponent } from './card-facts';

export interface CardIssueSummary {
  cardType: string;
  issueTarif: string;
  serviceTarif: string;
  currency: string;
  account: string;
  /** Empty for a pupil whom the bank doesn't know yet. */
  fio: string;
  designPrice: string;
}

/** Sums the order of a school card up. "Подтвердить" submits it, and then closes the modal as a cancel does. */
@Component({
  selector: 'card-issue-confirm-modal',
  imports: [CardFactsComponent, UiButtonComponent],
  template: `
    <h2 class="modal__title">Подтверждение выпуска карты</h2>
    <div class="modal__content"><card-facts [items]="rows()" /></div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="confirm()">Подтвердить</tv-ui-button>
      <tv-ui-button class="modal__controls" type="link" (onClick)="cancel.next(true)"
        >Отменить</tv-ui-button
      >
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardIssueConfirmModalComponent extends ModalComponentBase<void> {
  protected readonly rows = signal<NamedValue[]>([]);

  override initialize(order: CardIssueSummary): void {
    const optional = [
      { name: 'ФИО учащегося', value: order.fio },
      { name: 'Стоимость дизайна карты', value: order.designPrice },
    ];
    this.rows.set([
      { name: 'Тип карты', value: order.cardType },
      { name: 'Стоимость выпуска', value: order.issueTarif },
      { name: 'Стоимость обслуживания', value: order.serviceTarif },
      { name: 'Валюта', value: order.currency },
      { name: 'Счет', value: order.account },
      ...optional.filter(({ value }) => value),
    ]);
  }

  confirm(): void {
    this.submit.next();
    this.cancel.next(true);
  }
}
