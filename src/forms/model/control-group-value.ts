/*
 * Joins several control models into one record under their `Name`s and one validity flag,
 * recomputed on announced changes; a silent write waits for the next of them.
 */
import { merge, startWith, Subject, Subscription } from 'rxjs';
import { ControlModel } from './control-model';

/** The combined value of several controls, for those who look at them together. */
export class ControlGroupValue {
  CurrentValue: Record<string, unknown> = {};
  Valid = true;
  readonly ValueChanges = new Subject<Record<string, unknown>>();
  private _changes?: Subscription;

  constructor(models?: readonly (ControlModel | null | undefined)[]) {
    this.initialize(models);
  }

  initialize(models?: readonly (ControlModel | null | undefined)[]): void {
    // An empty list keeps the former subscription and value.
    if (!models?.length) return;
    const present = models.filter((model) => !!model);
    this._changes?.unsubscribe();
    // `startWith` fills the fields at once, before a control changes.
    this._changes = merge(...present.map((model) => model.ValueChanges))
      .pipe(startWith(null))
      .subscribe(() => {
        // A disabled control isn't valid in Angular, so it makes this false.
        this.Valid = present.every((model) => model.Control.valid);
        this.CurrentValue = Object.fromEntries(
          present.map((model) => [model.Name, model.CurrentValue]),
        );
        this.ValueChanges.next(this.CurrentValue);
      });
  }
}
