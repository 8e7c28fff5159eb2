import {
  Component,
  computed,
  contentChild,
  effect,
  inject,
  Injector,
  input,
  runInInjectionContext,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { ValidationErrors } from '@angular/forms';
import { map, merge } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { CheckboxControlModel } from '../../model/checkbox-control-model';
import { ControlModel } from '../../model/control-model';
import { HintPosition } from '../../model/control-model-options';
import { observed } from '../../model/observed-control';
import { ToggleControlModel } from '../../model/toggle-control-model';
import { ControlSize } from '../../registry/control-component-base';
import { ControlMessages } from '../../validation/control-messages';
import { ControlField } from './control-field.directive';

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
  imports: [ControlMessages, HintComponent],
  templateUrl: './control-frame.html',
  styleUrl: './control-frame.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[attr.data-name]': 'model()?.Name', '(keydown.enter)': 'keepKey($event)' },
})
export class ControlFrame {
  readonly model = input<FramedModel | null>();
  /** The control's own: the frame looks the same around all of them. */
  readonly size = input<ControlSize>('m');
  /** `bare`: the control writes the label by itself. */
  readonly type = input<'field' | 'bare'>('field');
  /** The box takes the width of its content. */
  readonly autoWidth = input(false);

  protected readonly focused = signal(false);
  protected readonly shown = computed(() => {
    const model = this.model();
    return model?.Visible ? model : null;
  });
  private readonly _field = contentChild(ControlField);
  protected readonly fieldId = computed(() => this._field()?.id() ?? this.model()?.elementId);
  /** How messages and the detail call the field: a checkbox's label may hold markup. */
  protected readonly labelName = computed(
    () => this.model()?.Label.replace(/<\/?[a-z][^>]*>/gi, '') ?? '',
  );
  protected readonly isTransparent = computed(() => this.model()?.styleType === 'transparent');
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
    () => this.isInputLowered() || (this.isTransparent() && !!this.model()?.TvMask?.printMask),
  );

  private readonly _injector = inject(Injector);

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

  protected hintAt(position: HintPosition): boolean {
    const model = this.model();
    if (!model?.Hint) return false;
    const isAtLabel = model.HintPosition === 'top' || model.HintPosition === 'after-label';
    // Inside of an empty field it would take the taps that are meant for that.
    const isBeside = isAtLabel && (this.type() === 'bare' || this.isTransparent());
    return position === (isBeside ? 'right' : model.HintPosition);
  }

  /** Forms listen around their fields, and go on by an Enter in one that is typed in: by no other. */
  protected keepKey(event: Event): void {
    const isTypedIn = (event.target as Element).matches(
      'textarea, input:not([readonly], [type=checkbox], [type=radio])',
    );
    if (!isTypedIn) event.stopPropagation();
  }

  /** Opens the field's longer text. A consent that waits to be read is given by its "Ок". */
  protected async showDetail(): Promise<void> {
    const model = this.model();
    if (!model?.Detail) return;
    // Asked here, so that forms without such texts do without modals.
    const modals = this._injector.get(ModalService);
    const isOnDisplay = runInInjectionContext(this._injector, onDisplay);
    const file = await import('@bank/ui-kit/dialogs/detail-modal').catch((error: unknown) => {
      modals.showError(error);
    });
    if (!file || !isOnDisplay()) return;
    const given: [string, string] = [model.Detail, this.labelName()];
    const detail = openModal(modals, file.DetailModalComponent, given);
    detail?.content.submit.subscribe(() => {
      const isConsent =
        model instanceof CheckboxControlModel || model instanceof ToggleControlModel;
      if (isConsent && model.Readonly && model.ValidationReadonly) {
        model.setReadonly(false);
        model.setValue(true);
      }
      detail.close();
    });
  }
}
