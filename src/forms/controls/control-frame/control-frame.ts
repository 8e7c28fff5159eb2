import { Component, computed, effect, input, signal, ViewEncapsulation } from '@angular/core';
import { ValidationErrors } from '@angular/forms';
import { merge, map } from 'rxjs';
import { ControlModel } from '../../model/control-model';
import { observed } from '../../model/observed-control';
import { ControlSize } from '../../registry/control-component-base';
import { ControlMessages } from '../../validation/control-messages';

/** What the frame reads of models that have it. */
type FramedModel = ControlModel & {
  styleType?: string;
  MessageWithoutLabel?: boolean;
  ignoredEnableErrors?: ValidationErrors | null;
  TvMask?: { printMask?: string } | null;
};

/**
 * Draws label, hints, detail link and validation message around a control's own input, which goes
 * into its `form-control` slot.
 */
@Component({
  selector: 'tv-form-control-container',
  imports: [ControlMessages],
  templateUrl: './control-frame.html',
  styleUrl: './control-frame.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[attr.data-name]': 'model()?.Name' },
})
export class ControlFrame {
  readonly model = input<FramedModel | null>();
  readonly size = input<ControlSize>('m');
  /** `field`: a box with its label inside. `plain`: anything else, with the label above it. */
  readonly type = input<'field' | 'plain'>('field');
  /** The box takes the width of its content. */
  readonly autoWidth = input(false);
  /** Keeps the label out of the way of a control that shows something even without a value. */
  readonly raised = input(false);

  protected readonly focused = signal(false);
  protected readonly shown = computed(() => {
    const model = this.model();
    return model?.Visible ? model : null;
  });
  protected readonly isTransparent = computed(() => this.model()?.styleType === 'transparent');
  protected readonly isLabelInside = computed(
    () => this.type() === 'field' && !['s', 'xs'].includes(this.size()),
  );
  private readonly _isFilled = computed(() => {
    const model = this.model();
    const value: unknown = model && observed(model.Control).value;
    return value !== null && value !== undefined && (value as { length?: number }).length !== 0;
  });
  /** The typed text stands under the raised label. */
  protected readonly isInputLowered = computed(
    () => this.isTransparent() && (this.focused() || this._isFilled()),
  );
  protected readonly isLabelRaised = computed(
    () => this.raised() || this.focused() || this._isFilled() || !!this.model()?.TvMask?.printMask,
  );

  constructor() {
    effect((onCleanup) => {
      const model = this.model();
      if (!model) return;
      const focus = merge(
        model.Focus.pipe(map(() => true)),
        model.OnBlur.pipe(map(() => false)),
      ).subscribe((focused) => this.focused.set(focused));
      onCleanup(() => focus.unsubscribe());
    });
  }
}
