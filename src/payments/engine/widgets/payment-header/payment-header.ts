/*
 * Shows a recipient's picture, title and entered fields on the recipient's own background colour,
 * with an optional button that tells the parent when it is tapped. The picture comes from the
 * model's icon, with the sprite icon of its type handed on beside it. The text colour follows from
 * the background, so a new model changes both together.
 */
import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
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
  host: {
    class: 'payment-header',
    '[style.background-color]': 'model()?.color',
    '[style.color]': 'ink()',
  },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentHeaderComponent {
  /**
   * With no model the picture and words vanish, but the information button stays if it is asked
   * for, since it stands outside that condition.
   */
  readonly model = input<PaymentHeaderModel | null>();
  readonly showInfoIcon = input(false);
  readonly infoClick = output();

  protected readonly icons = icons;
  protected readonly ink = computed(() => inkOn(this.model()?.color));
}

/** Black or white, whichever can be read on a colour such as "#0077bd". */
function inkOn(color = ''): string | undefined {
  // Takes six digits after the "#" and nothing else; "#fff", a colour name or no colour leaves
  // `parts` empty, and the undefined result sets no text colour.
  const [, ...parts] = /^#(..)(..)(..)$/.exec(color) ?? [];
  if (!parts.length) return undefined;
  // For "#0077bd" the parts come to about 0, 0.187 and 0.517, which weigh 0.171 together; that is
  // not above 0.179, so the text is white.
  const [red, green, blue] = parts.map((part) => (parseInt(part, 16) / 255) ** 2.2);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > 0.179 ? '#000' : '#fff';
}
