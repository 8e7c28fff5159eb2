import { Service } from '@angular/core';
import { EndpointConfig } from '../requests/endpoint-config';
import { Environment } from '../settings/environment';

/** Keeps a shop's link for the next showing of the main page. */
@Service()
export class QrLinkStore {
  private _link = '';

  /** A release is opened at the very link; elsewhere it is put together from the code. */
  setQrLink(code: string, suffix = ''): void {
    this._link = Environment.production
      ? location.href
      : `${EndpointConfig.BasePathWithoutJson}mobile/${code}${suffix}`;
  }

  getQrLink(): string {
    return this._link;
  }

  clear(): void {
    this._link = '';
  }
}
