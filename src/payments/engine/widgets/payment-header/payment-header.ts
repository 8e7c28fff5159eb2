import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { PaymentHeaderModel } from '../../model/payment-header-model';
import { PaymentPictureComponent } from '../payment-picture';

/** By the kind of a payment order's recipient. */
const icons: Partial<Record<string, string>> = {
  LEGAL: 'sprite.svg#legal',
  INDIVIDUAL_ENTREPRENEUR: 'sprite.svg#legal',
  INDIVIDUAL: 'sprite.svg#user',
  GOVERNANCE: 'sprite.svg#gerb',
  GOVERNANCE2: 'sprite.svg#gerb',
  TAX_CUSTOM: 'sprite.svg#gerb',
};

/** Whom a payment goes to, and what the client has entered on the steps before. */
@Component({
  selector: 'payment-header',
  imports: [PaymentPictureComponent, SvgComponent],
  template: `
    @if (model(); as model) {
      <payment-picture [image]="model.icon" [icon]="icons[model.type]" />
      <div class="payment-header__words">
        <p class="payment-header__title">{{ model.title }}</p>
        @for (field of model.fields; track $index) {
          <p class="payment-header__field">
            {{ field.name }}: {{ field.description || field.value }}
          </p>
        }
      </div>
    }
    @if (showInfoIcon()) {
      <button
        type="button"
        class="payment-header__info"
        aria-label="Реквизиты получателя"
        (click)="infoClick.emit()"
      >
        <tv-svg iconPath="sprite.svg#info" />
      </button>
    }
  `,
  styleUrl: './payment-header.scss',
  host: { class: 'payment-header', '[style.background-color]': 'model()?.color' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentHeaderComponent {
  readonly model = input<PaymentHeaderModel | null>();
  readonly showInfoIcon = input(false);
  readonly infoClick = output();

  protected readonly icons = icons;
}
