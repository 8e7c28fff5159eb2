import { Service } from '@angular/core';
import { onSessionEnd } from '../reactive/session-end';
import { EndpointConfig } from '../requests/endpoint-config';

const SITE = '1';

/** The bank's statistics server, reached without any script of its own. */
@Service()
export class Tracker {
  /** The page that the client sees, by its pattern: an address may hold an account's number or a card's hash. */
  page = '/';
  private _userId?: string;

  constructor() {
    onSessionEnd(() => (this._userId = undefined), 'client');
  }

  /** Whatever is told from now on counts for this client. */
  setUserId(id: string): void {
    this._userId = id;
  }

  trackEvent(
    category: string,
    action: string,
    name?: string | null,
    value?: number | boolean,
  ): void {
    this._send({ e_c: category, e_a: action, e_n: name, e_v: value });
  }

  trackPageView(path: string, title: string): void {
    this._send({ url: location.origin + path, action_name: title });
  }

  /** A link that leads out of the application. */
  trackLink(address: string): void {
    this._send({ link: address });
  }

  private _send(facts: Record<string, string | number | boolean | null | undefined>): void {
    const query = new URLSearchParams({
      idsite: SITE,
      rec: '1',
      apiv: '1',
      url: location.origin + this.page,
    });
    for (const [name, value] of Object.entries({ uid: this._userId, ...facts })) {
      if (value !== null && value !== undefined) query.set(name, String(value));
    }
    // Statistics must never disturb the client: nobody waits for them or hears of their failures.
    fetch(`${EndpointConfig.Metric}matomo.php?${query}`, {
      mode: 'no-cors',
      credentials: 'omit',
      keepalive: true,
    }).catch(() => undefined);
  }
}
