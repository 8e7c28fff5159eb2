/*
 * Switches the device's background mode on at start and after each return, and off once the
 * application is active in the background with nothing in flight. Activation starts a repeating
 * check that reads the transport's signal and ends itself. In a browser the constructor returns
 * before it subscribes to anything.
 */
import { inject, Service } from '@angular/core';
import { AppLife } from '@bank/device/app-life';
import { BackgroundMode } from '@bank/device/background-mode';
import { DeviceFacts } from '@bank/device/device-facts';
import { HttpTransport } from './http-transport';

/** Keeps the application working in the background until the last request has its answer. */
@Service()
export class AppBackgroundService {
  readonly backgroundDeactivateTimeout = 5000;

  private readonly _mode = inject(BackgroundMode);
  private readonly _requests = inject(HttpTransport);
  private _timer?: ReturnType<typeof setInterval>;

  constructor() {
    const { isPhone, platform } = inject(DeviceFacts);
    if (!isPhone) return;
    const isAndroid = platform === 'android';
    inject(AppLife).resume$.subscribe(() => {
      if (!this._mode.isEnabled) this._mode.enable();
    });
    if (isAndroid) this._mode.setSilent();
    this._mode.activate$.subscribe(() => {
      if (isAndroid) this._mode.disableWebViewOptimizations();
      this.enableDeactivateTimeout();
    });
    this._mode.enable();
  }

  /** Whether the phone's screen is off: the client has put it away. */
  isScreenOff(): Promise<boolean> {
    return this._mode.isScreenOff();
  }

  enableDeactivateTimeout(): void {
    // A further activation keeps the running interval, so there is only one to clear. That is why
    // `stopTimer` must also empty the field: otherwise no later activation could start a new one.
    this._timer ??= setInterval(() => this._check(), this.backgroundDeactivateTimeout);
  }

  stopTimer(): void {
    clearInterval(this._timer);
    this._timer = undefined;
  }

  private _check(): void {
    // A request that ends 7 s after activation is noticed at the 10 s check. If the mode is no
    // longer active, the timer stops but the mode stays enabled.
    if (this._mode.isActive && this._requests.inFlight()) return;
    this.stopTimer();
    if (this._mode.isActive) this._mode.disable();
  }
}
