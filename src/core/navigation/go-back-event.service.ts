import { inject } from '@angular/core';
import { Subject } from 'rxjs';
import { Layers } from './layers';

/** Going back, for the device's button, header arrows and screens alike. */
export abstract class GoBackEventService {
  /** Tells which page became active. */
  readonly onActivPage = new Subject<unknown>();
  private readonly _layers = inject(Layers);
  private _isDisabled = false;

  disableGoingBack(): void {
    this._isDisabled = true;
  }

  enableGoingBack(): void {
    this._isDisabled = false;
  }

  /** Closes what lies over the page, one layer a call; only then the page itself steps back. */
  goBack(): void {
    if (this._layers.goBack()) return;
    if (!this._isDisabled) this.toBack();
  }

  /**
   * For a page that finds nothing to show: it steps back unasked, beneath whatever lies over it. The
   * message about an order that a reload has cut off may have come first, and has to be read.
   */
  leave(): void {
    this.toBack();
  }

  protected abstract toBack(): void;
}
