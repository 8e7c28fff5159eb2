import { signal, untracked, WritableSignal } from '@angular/core';

/**
 * Makes an `accessor` field of a long-lived model visible to the views that read it: reading
 * registers the view, writing redraws just that view. The field is used like a plain one.
 */
// The compiler's contract for accessor decorators leaves the returned descriptor untyped.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export function tracked(_owner: object, _name: string, field: PropertyDescriptor): any {
  const cells = new WeakMap<object, WritableSignal<unknown>>();
  return {
    ...field,
    get(this: object) {
      let cell = cells.get(this);
      if (!cell) {
        // While a base constructor runs, the field has no storage yet: undefined, as a plain field.
        try {
          cell = signal(untracked(() => field.get?.call(this)));
        } catch {
          return undefined;
        }
        cells.set(this, cell);
      }
      return cell();
    },
    set(this: object, value: unknown) {
      const cell = cells.get(this);
      if (cell) {
        cell.set(value);
        return;
      }
      try {
        field.set?.call(this, value);
      } catch {
        // Written by a base constructor before the field exists: its own default follows.
      }
    },
  };
}
