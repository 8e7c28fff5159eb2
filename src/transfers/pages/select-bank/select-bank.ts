import { Component, computed, linkedSignal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { allBankRows } from '../../model/bank-lists';
import { FastPaymentsLogo } from '../../model/transfer-result-rows';
import { BankChoiceBase } from './bank-choice-base';
import { BankRowComponent } from './bank-row';

/** Every member of the Faster Payments System. What is chosen here never goes through the partner's hub. */
@Component({
  selector: 'transfer-select-bank',
  imports: [BankRowComponent, IonContent, NewHeaderComponent, SvgComponent],
  template: `
    <new-header label="Куда" />
    <div class="transfer-search" role="search">
      <label class="transfer-search__field">
        <tv-svg iconPath="sprite.svg#search" />
        <input
          #field
          maxlength="20"
          autocomplete="off"
          placeholder="Введите название банка"
          aria-label="Название банка"
          [value]="search()"
          (input)="search.set(field.value)"
        />
      </label>
    </div>
    <ion-content>
      <div class="transfer-body">
        <h2 class="transfer-body__heading">
          В другой банк через СБП <tv-svg iconPath="sprite.svg#fast-payment-system" />
        </h2>
        <div class="transfer-body__panel">
          @for (bank of shown(); track bank.Id) {
            <bank-row [bank]="bank" (choose)="continue(bank.Id)" />
          }
        </div>
        <div class="transfer-body__note">
          @if (!shown().length) {
            <p role="status">Банк не найден</p>
          }
          <img class="transfer-body__logo" [src]="logo.src" [alt]="logo.alt" />
        </div>
      </div>
    </ion-content>
  `,
  styleUrl: '../transfer-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TransferSelectBankComponent extends BankChoiceBase {
  private readonly _banks = computed(() => allBankRows(this.state()));

  protected readonly logo = FastPaymentsLogo;
  protected readonly search = linkedSignal({ source: this.state, computation: () => '' });
  protected readonly shown = computed(() => {
    const sought = normalizeForSearch(this.search()).trim();
    return this._banks().filter(({ Title }) => Title && normalizeForSearch(Title).includes(sought));
  });

  continue(bankId: string): void {
    this.openForm({ bankId, bankList: this._banks(), recipientName: '', sberHubEnabled: false });
  }
}
