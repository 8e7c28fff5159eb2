import { Component, output, ViewEncapsulation } from '@angular/core';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

/** Stands in place of the accounts of a client who has none. */
@Component({
  selector: 'account-card-open-new',
  imports: [UiButtonComponent],
  template: `
    <div class="product-notice__text">
      <p class="product-notice__title">На данный момент у вас нет счетов</p>
      <tv-ui-button class="product-notice__button" type="secondary" (onClick)="toOpenAccount()">
        Открыть счет
      </tv-ui-button>
    </div>
    <img class="product-notice__picture" src="/static/products/new-account.svg" alt="" />
  `,
  styleUrl: './product-notice.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'product-notice product-notice_offer' },
})
export class AccountCardOpenNewComponent {
  readonly emitCreateAccount = output();

  protected toOpenAccount(): void {
    this.emitCreateAccount.emit();
  }
}
