import {
  afterNextRender,
  Component,
  computed,
  effect,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { ToggleControlModel } from '../../model/toggle-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';

/** An on/off switch before its label; `reverse-position` on the element puts it at the line's end. */
@Component({
  selector: 'switch-toggle-control',
  imports: [HintComponent, IonToggle],
  templateUrl: './switch-toggle-control.html',
  styleUrl: './switch-toggle-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SwitchToggleControl extends FormControlComponentBase<ToggleControlModel> {
  /** The last word stands apart: the hint never goes to a new line without it. */
  protected readonly label = computed(() => {
    const text = this.model()?.Label ?? '';
    const cut = text.lastIndexOf(' ') + 1;
    return { start: text.slice(0, cut), last: text.slice(cut) };
  });
  protected readonly isStill = computed(() => {
    const model = this.model();
    return !!(model?.isLocked || model?.ActivateDisabledCss);
  });
  /** A switch that comes with its page stands there at once; one that comes later slides in. */
  protected readonly entrance = signal('');
  private readonly _toggle = viewChild(IonToggle);

  constructor() {
    super();
    afterNextRender(() => this.entrance.set('soft-height-enter'));
    // A change that is taken back before the next frame never reaches the binding.
    effect(() => {
      const [toggle, isOn] = [this._toggle(), !!this.model()?.CurrentValue];
      if (toggle) toggle.checked = isOn;
    });
  }

  protected onSwitch(toggle: IonToggle): void {
    this._flip();
    // A listener may have refused the change, and the switch has moved already.
    toggle.checked = !!this.model()?.CurrentValue;
  }

  protected onLabel(): void {
    if (!this.model()?.LabelNotClickable) this._flip();
  }

  private _flip(): void {
    if (!this.isStill()) this.choose(!this.model()?.CurrentValue);
  }
}
