import { Directive, ElementRef, viewChildren } from '@angular/core';
import { newGuid } from '@bank/core/utils/values';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
} from '../../model/radio-button-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';

/** One choice among a model's items. The template marks each item's input as `#radio`. */
@Directive()
export abstract class RadioGroupBase extends FormControlComponentBase<RadioButtonControlModel> {
  /** Keeps groups apart that have one name or share their items. */
  protected readonly groupId = newGuid();
  private readonly _radios = viewChildren<ElementRef<HTMLInputElement>>('radio');

  protected idOf(item: RadioButtonItemModel): string {
    return `${item.Guid}-${this.groupId}`;
  }

  /** By identity: an equal copy of an item's value is none of the items. */
  protected isChosen(item: RadioButtonItemModel): boolean {
    return item.Model === this.model()?.CurrentValue;
  }

  protected isDisabled(item: RadioButtonItemModel): boolean {
    return !!(item.Disabled || this.model()?.isLocked);
  }

  protected pick(item: RadioButtonItemModel): void {
    if (!this.isDisabled(item) && !this.isChosen(item)) this.choose(item.Model);
    // A listener may have refused the change, and the browser has moved its mark already.
    const chosen = this.model()?.Items.find((each) => this.isChosen(each));
    for (const { nativeElement: radio } of this._radios()) {
      radio.checked = !!chosen && radio.id === this.idOf(chosen);
    }
  }
}
