import { Subject } from 'rxjs';

/** Going back, for the device's button, header arrows and screens alike. */
export abstract class GoBackEventService {
  /** Tells which page became active. */
  readonly onActivPage = new Subject<unknown>();
  private _isDisabled = false;

  disableGoingBack(): void {
    this._isDisabled = true;
  }

  enableGoingBack(): void {
    this._isDisabled = false;
  }

  goBack(): void {
    if (!this._isDisabled) this.toBack();
  }

  protected abstract toBack(): void;
}
