import {
  computed,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  WritableSignal,
} from '@angular/core';
import { NgControl } from '@angular/forms';
import { ControlModel } from '../../model/control-model';
import { ControlSize } from '../../registry/control-component-base';

const fields = new WeakMap<ControlModel, WritableSignal<ControlField[]>>();

/** The fields that draw a model now: mostly one. */
function fieldsOf(model: ControlModel): WritableSignal<ControlField[]> {
  const known = fields.get(model) ?? signal<ControlField[]>([]);
  fields.set(model, known);
  return known;
}

/**
 * The element inside the frame that the client types or taps in: gives it the look of a field and
 * ties it to label and message. Fields of one model show one text.
 */
@Directive({
  selector: '[controlField]',
  host: {
    class: 'text-control-paint',
    '[class]': '"text-control-paint_size-" + size()',
    '[id]': 'id()',
    '[attr.aria-label]': 'hiddenName()',
    '[attr.aria-invalid]': 'controlField().showErrorMessage || null',
    '[attr.aria-required]': '(!isButton && controlField().IsRequired) || null',
    '[attr.aria-describedby]': 'id() + "-message"',
    '(input)': 'tellOtherFields()',
  },
})
export class ControlField {
  readonly controlField = input.required<ControlModel>();
  readonly size = input<ControlSize>('m');

  readonly id = computed(() => {
    const model = this.controlField();
    const place = fieldsOf(model)().indexOf(this);
    return place > 0 ? `${model.elementId}-${place}` : model.elementId;
  });

  /** What a screen reader calls a field that shows no label. */
  protected readonly hiddenName = computed(() => {
    const { Label, ShowLabel, Placeholder } = this.controlField();
    return Label && ShowLabel ? null : Label || Placeholder || null;
  });

  /** A plain button holds no value that could be required. */
  protected readonly isButton =
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.matches('button:not([role])');
  private readonly _binding = inject(NgControl, { self: true, optional: true });

  constructor() {
    effect((onCleanup) => {
      const all = fieldsOf(this.controlField());
      all.update((list) => [...list, this]);
      onCleanup(() => all.update((list) => list.filter((field) => field !== this)));
    });
  }

  /** A reactive control doesn't write what was typed back into any field. */
  protected tellOtherFields(): void {
    const model = this.controlField();
    for (const field of fieldsOf(model)()) {
      if (field === this) continue;
      queueMicrotask(() => field._binding?.valueAccessor?.writeValue(model.Control.value));
    }
  }
}
