import { booleanAttribute, Directive, input } from '@angular/core';
import { PartsDirective } from '@bank/core/modal/parts.directive';
import { alertType } from './alert-type';

const readType = alertType('alert', ['default', 'error', 'success', 'attention', 'loading']);

/** What the notice and the folding notice share. Their parts are "Header" and "Aside". */
@Directive()
export abstract class AlertBase extends PartsDirective {
  readonly type = input(readType('default'), { transform: readType });
  readonly withIcon = input(false, { transform: booleanAttribute });
  /** A solid fill with white text. */
  readonly inversion = input(false, { transform: booleanAttribute });
  readonly withPointer = input(false, { transform: booleanAttribute });
}
