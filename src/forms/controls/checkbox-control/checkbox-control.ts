import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { newGuid } from '@bank/core/utils/values';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CheckboxControlModel } from '../../model/checkbox-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlFrame } from '../control-frame/control-frame';

/** What a card may be wanted for, by the model's `CssClass`, and its icon. */
const purposes: Readonly<Record<string, string>> = {
  'budget-pay': 'gerb',
  'online-shop': 'marketplace',
  salary: 'wallet-with-coins',
};

/**
 * A tick box with its texts and links; without a label it shows the content put into it.
 * `data-layout-whole-line`, `no-message-margin`, `control-height`, `small-text` and
 * `disable-margin` on the element choose variants.
 */
@Component({
  selector: 'checkbox-control',
  imports: [ControlFrame, SanitizeHtmlPipe, SvgComponent],
  templateUrl: './checkbox-control.html',
  styleUrl: './checkbox-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CheckboxControl extends FormControlComponentBase<CheckboxControlModel> {
  /** Names a box that stands without a text for screen readers. */
  readonly boxName = input<string>();

  protected readonly checkboxesId = newGuid();
  protected readonly marker = computed(() => {
    const model = this.model();
    if (model?.MiddleState) return 'middle';
    return model?.CurrentValue ? 'checked' : 'unchecked';
  });
  protected readonly purposeIcon = computed(() => purposes[this.model()?.CssClass ?? '']);
  private readonly _browser = inject(InAppBrowser);

  protected toggle(box: HTMLInputElement): void {
    this.choose(!this.model()?.CurrentValue);
    // A listener may have refused the change, and the browser has ticked its box already.
    box.checked = !!this.model()?.CurrentValue;
    box.indeterminate = !!this.model()?.MiddleState;
  }

  /** No tap reaches the row around the control, and every link opens outside the application. */
  protected click(event: Event): void {
    event.stopPropagation();
    const address = (event.target as Element).closest('a')?.getAttribute('href');
    if (!address) return;
    event.preventDefault();
    this._browser.open(address, '_system');
  }

  /** A consent that waits for its document to be read is given by opening it. */
  protected checkReadonly(): void {
    const model = this.model();
    if (!model?.Readonly || !model.ValidationReadonly) return;
    model.setReadonly(false);
    this.choose(true);
  }

  protected onCaptionLink(): void {
    const model = this.model();
    if (model && !model.NotChangeCheckedAfterClick) this.choose(!model.CurrentValue);
  }
}
