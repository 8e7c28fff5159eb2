import { Directive, model, signal } from '@angular/core';
import { ControlModel } from '../model/control-model';
import { ControlComponentBase } from './control-component-base';

/**
 * The base of a control with an input of its own. Its template binds the input's focus to
 * `onfocus` and its blur to `onblur`.
 */
@Directive()
export abstract class FormControlComponentBase<
  Model extends ControlModel = ControlModel,
> extends ControlComponentBase<Model> {
  readonly ShowHint = model(false);
  readonly Focused = signal(false);

  toggleShowHint(): void {
    this.ShowHint.update((shown) => !shown);
  }

  switchShowHint(shown: boolean): void {
    this.ShowHint.set(shown);
  }

  /** The client has picked a value; a locked field keeps its own. */
  protected choose(value: Model['CurrentValue']): void {
    const model = this.model();
    if (!model || model.isLocked) return;
    model.Control.markAsDirty();
    model.setValue(value);
  }

  protected onfocus(_event?: Event): void {
    this.ShowHint.set(true);
    this.Focused.set(true);
    this.model()?.Focus.next();
  }

  protected override onblur(event?: Event): void {
    super.onblur(event);
    this.ShowHint.set(false);
    this.Focused.set(false);
  }
}
