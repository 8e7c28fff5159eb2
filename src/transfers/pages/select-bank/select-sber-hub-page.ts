import { Component, computed, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { bankAddress } from '@bank/core/requests/bank-address';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { partnerRows } from '../../model/bank-lists';
import { chosenRecipient } from '../../model/banks';
import { BankChoiceBase } from './bank-choice-base';
import { BankRowComponent } from './bank-row';

/** The likely banks of a phone, and the way to all the others. */
@Component({
  selector: 'select-sber-hub-page',
  imports: [BankRowComponent, IonContent, NewHeaderComponent],
  template: `
    <new-header label="Куда" />
    <ion-content>
      <div class="transfer-body">
        @if (rows().own; as own) {
          <h2 class="transfer-body__heading">Внутри банка</h2>
          <div class="transfer-body__panel">
            <bank-row [bank]="own" (choose)="continue(own.Id)" />
          </div>
          <h2 class="transfer-body__heading">
            {{ state().partners?.TitleOther || 'В другой банк' }}
          </h2>
        }
        <div class="transfer-body__panel">
          @for (bank of rows().others; track bank.Id) {
            <bank-row [bank]="bank" (choose)="continue(bank.Id)" />
          }
          <bank-row [bank]="allBanks()" (choose)="openAllBanks()" />
        </div>
      </div>
    </ion-content>
  `,
  styleUrl: '../transfer-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelectSberHubPage extends BankChoiceBase {
  protected readonly rows = computed(() => partnerRows(this.state()));
  protected readonly allBanks = computed(() => ({
    Title: this.state().partners?.TitleSBP || 'Все банки',
    Phone: this.state().partners?.TextSBP || 'Через СБП',
    ImageSrc: bankAddress('resources/BankPayerID/fast-payment-system-rounded.svg'),
  }));

  continue(bankId: string): void {
    const { localRecipients, sberHubEnabled } = this.state();
    const { own, others } = this.rows();
    this.openForm({
      bankId,
      bankList: own ? [own, ...others] : others,
      recipientName: chosenRecipient(localRecipients)?.Properties?.OwnerInfo ?? '',
      sberHubEnabled,
    });
  }

  protected openAllBanks(): void {
    this.open('/cabinet/transfer/select-bank', { ...this.state(), reinitialize: true });
  }
}
