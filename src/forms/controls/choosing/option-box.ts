import { Component, input, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The box of a row that is ticked as a whole; the row itself tells its state to screen readers. */
@Component({
  selector: 'option-box',
  imports: [SvgComponent],
  template: `<tv-svg
    [iconPath]="ticked() ? 'sprite.svg#checkbox-checked' : 'sprite.svg#checkbox-unchecked'"
  />`,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'option-row__box' },
})
export class OptionBox {
  readonly ticked = input.required<boolean>();
}
