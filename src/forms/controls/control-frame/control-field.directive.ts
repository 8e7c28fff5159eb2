import { Directive, input } from '@angular/core';
import { ControlModel } from '../../model/control-model';
import { ControlSize } from '../../registry/control-component-base';

/**
 * The element inside the frame that the client types or taps in: gives it the look of a field and
 * ties it to label and message.
 */
@Directive({
  selector: '[controlField]',
  host: {
    class: 'text-control-paint',
    '[class]': '"text-control-paint_size-" + size()',
    '[id]': 'controlField().elementId',
    '[attr.aria-invalid]': 'controlField().showErrorMessage || null',
    '[attr.aria-required]': 'controlField().IsRequired || null',
    '[attr.aria-describedby]': 'controlField().elementId + "-message"',
  },
})
export class ControlField {
  readonly controlField = input.required<ControlModel>();
  readonly size = input<ControlSize>('m');
}
