import { Component, input, ViewEncapsulation } from '@angular/core';
import { bankAddress } from '@bank/core/requests/bank-address';
import { MeterWidget } from '../../model/meter-records';
import { colourOf } from './server-colour';

/** Which meter it is. */
@Component({
  selector: 'meter-widget',
  template: `
    @if (widget().Picture; as picture) {
      <img class="meter-widget__picture" alt="" [src]="addressOf(picture)" />
    }
    <div class="meter-widget__text">
      @if (widget().Name) {
        <h2 class="meter-widget__name">{{ widget().Name }}</h2>
      }
      @if (widget().Title1) {
        <p class="meter-widget__note">{{ widget().Title1 }}</p>
      }
      @if (widget().Title2 && !isShort()) {
        <p class="meter-widget__note" [style.color]="colourOf(widget().ColorTitle2)">
          {{ widget().Title2 }}
        </p>
      }
    </div>
  `,
  styles: `
    .meter-widget {
      display: flex;
      align-items: center;
      gap: var(--gap-3);

      &__picture {
        flex: none;
        width: 56px;
        height: 56px;
        object-fit: contain;
      }

      &__text {
        min-width: 0;
        overflow-wrap: break-word;
      }

      &__name {
        margin: 0;
        color: var(--title);
        font: var(--type-h3);
      }

      &__note {
        margin: 2px 0 0;
        color: var(--text-soft);
        font: var(--type-body);
      }
    }
  `,
  host: { class: 'meter-widget' },
  encapsulation: ViewEncapsulation.None,
})
export class MeterWidgetComponent {
  readonly widget = input.required<MeterWidget>();
  /** Without the second line under the name. */
  readonly isShort = input(false);

  protected readonly addressOf = bankAddress;
  protected readonly colourOf = colourOf;
}
