import { Directive, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MaskAccessor } from './mask-accessor';
import { MaskOptions } from './mask-options';

/** A mask for dates and other texts of a fixed form. */
@Directive({
  selector: '[tvMask]',
  exportAs: 'tvMask',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: TvMask, multi: true }],
})
export class TvMask extends MaskAccessor {
  readonly tvMask = input<MaskOptions | null>();
  protected readonly options = this.tvMask;
}
