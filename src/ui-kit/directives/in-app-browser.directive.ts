import { Directive, inject, input } from '@angular/core';
import { InAppBrowser } from '@bank/device/in-app-browser';

/** Opens a link outside the application: that of the tapped anchor, or its own address with "pureUrl". */
@Directive({ selector: '[inAppBrowser]', host: { '(click)': 'open($event)' } })
export class InAppBrowserDirective {
  readonly inAppBrowser = input<string | null>();
  /** "_system" is the client's own browser. */
  readonly target = input('_system');
  readonly regime = input<'stringWithUrl' | 'pureUrl'>('stringWithUrl');
  private readonly _browser = inject(InAppBrowser);

  protected open(event: Event): void {
    event.preventDefault();
    const address = this.regime() === 'stringWithUrl' ? anchorAddress(event) : this.inAppBrowser();
    if (address) this._browser.open(address, this.target());
  }
}

function anchorAddress({ target }: Event): string | null {
  return target instanceof HTMLAnchorElement ? target.href : null;
}
