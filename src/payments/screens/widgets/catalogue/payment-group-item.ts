import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { PaymentGroupItemModel } from '../../../engine/model/payment-list-models';
import { PaymentPictureComponent } from '../../../engine/widgets/payment-picture';

/** A row of the catalogue, a group or a vendor. Its host hears the tap. */
@Component({
  selector: 'payment-group-item, payment-target-item',
  imports: [PaymentPictureComponent, SvgComponent],
  template: `
    <button type="button" class="catalogue-row" [class.catalogue-row_small]="useSmallIcon()">
      <payment-picture [image]="model().Image" />
      <span class="catalogue-row__words">
        <span class="catalogue-row__name">
          {{ model().Name }}
          @if (labelNew()) {
            <span class="catalogue-row__label">Без комиссии</span>
          }
        </span>
        <tv-svg without-hover iconPath="sprite.svg#chevron_right" />
      </span>
    </button>
  `,
  styleUrl: './payment-group-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentGroupItemComponent {
  readonly model = input.required<PaymentGroupItemModel>();
  readonly useSmallIcon = input(false, { transform: booleanAttribute });
  readonly labelNew = input(false, { transform: booleanAttribute });
}
