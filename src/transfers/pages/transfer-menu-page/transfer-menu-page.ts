import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PaymentOptions } from '@bank/core/settings/payment-options';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TransferKindsCatalogue } from '../../model/transfer-kinds-catalogue';
import { TransferLinkComponent } from '../../widgets/transfer-link/transfer-link';

/** The kinds of transfer that a client can start. */
@Component({
  selector: 'transfer-menu-page',
  imports: [IonContent, NewHeaderComponent, TransferLinkComponent],
  template: `
    <new-header label="Переводы" />
    <ion-content>
      <div class="transfer-body">
        <h2 class="transfer-body__heading">Перевести деньги</h2>
        <div class="transfer-body__panel">
          @if (isEntered()) {
            @for (kind of kinds; track kind.title) {
              <transfer-link [model]="kind" (navigate)="open($event)" />
            }
          } @else {
            @for (place of [1, 2, 3, 4]; track place) {
              <div class="transfer-body__awaited-row" aria-hidden="true"></div>
            }
          }
        </div>
      </div>
    </ion-content>
  `,
  styleUrl: '../transfer-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TransferMenuPageComponent {
  protected readonly kinds = shownKinds();
  protected readonly isEntered = signal(false);
  private readonly _router = inject(Router);

  ionViewDidEnter(): void {
    this.isEntered.set(true);
  }

  /** Not when it begins to leave: after a swipe back that is let go no entry follows. */
  ionViewDidLeave(): void {
    this.isEntered.set(false);
  }

  protected open(route: string): void {
    // A form that has lived on takes an entry without a state for a return to its transfer.
    const state = { isNew: true };
    void this._router.navigate([route], { queryParamsHandling: 'preserve', state });
  }
}

function shownKinds() {
  const all = TransferKindsCatalogue();
  const abroad = PaymentOptions.Instance.isKgzTransferEnable ? [all.kgzTransfer] : [];
  return [
    all.fastPaymentSystem,
    all.internalBank,
    all.externalBank,
    all.myAccount,
    all.paymentOrder,
    ...abroad,
  ];
}
