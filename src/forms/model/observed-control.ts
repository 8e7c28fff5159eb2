import { signal, WritableSignal } from '@angular/core';
import { AbstractControl } from '@angular/forms';

const states = new WeakMap<AbstractControl, WritableSignal<number>>();

function stateOf(control: AbstractControl): WritableSignal<number> {
  let state = states.get(control);
  if (!state) {
    state = signal(0);
    states.set(control, state);
    control.events.subscribe(() => controlChanged(control));
  }
  return state;
}

/**
 * The control for a getter or template that reads its value, errors or marks: a reactive control's
 * own state is no signal, so reading it through here registers the view.
 */
export function observed<Control extends AbstractControl>(control: Control): Control {
  stateOf(control)();
  return control;
}

/** Tells the views after a change that the control did not announce. */
export function controlChanged(control: AbstractControl): void {
  stateOf(control).update((count) => count + 1);
}
