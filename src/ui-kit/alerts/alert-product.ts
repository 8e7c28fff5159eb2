import { booleanAttribute, Component, input, signal, ViewEncapsulation } from '@angular/core';
import { PartsDirective } from '@bank/core/modal/parts.directive';
import { SvgComponent } from '../icon/svg';
import { alertType } from './alert-type';

const readType = alertType('alert-product', [
  'default',
  'error',
  'success',
  'attention',
  'loading',
  'temporary-blocked',
  'blocked',
]);

/** A notice about a product: payments due, fines, a blocked state. `alert-product-aside` marks the line under it. */
@Component({
  selector: 'alert-product',
  imports: [SvgComponent],
  templateUrl: './alert-product.html',
  styleUrl: './alert-product.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AlertProductComponent extends PartsDirective {
  readonly type = input(readType('default'), { transform: readType });
  readonly withIcon = input(false, { transform: booleanAttribute });
  readonly withClose = input(false, { transform: booleanAttribute });
  readonly withColumn = input(false, { transform: booleanAttribute });
  readonly isFirst = input(false, { transform: booleanAttribute });
  /** Every alert after the first keeps a distance to the one above. */
  readonly isEveryNext = input(false, { transform: booleanAttribute });

  protected readonly HideAlertProduct = signal(false);

  hideAlertProduct(): void {
    this.HideAlertProduct.set(true);
  }
}
