import { debounceTime, distinctUntilChanged, Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';

const QUIET_TIME = 1000;

/** A mark for work that is done again and again: it rises at once the first time, and later follows what has lasted for a second. */
export class LoadingDebouncer {
  @tracked private accessor _isOn = false;
  private readonly _changes = new Subject<boolean>();
  private _isUsed = false;

  constructor() {
    this._changes
      .pipe(distinctUntilChanged(), debounceTime(QUIET_TIME))
      .subscribe((isOn) => (this._isOn = isOn));
  }

  get loading(): boolean {
    return this._isOn;
  }

  set loading(isOn: boolean) {
    if (isOn && !this._isUsed) this._isOn = this._isUsed = true;
    this._changes.next(isOn);
  }
}
