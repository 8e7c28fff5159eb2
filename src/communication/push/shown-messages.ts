import { inject, Service, signal } from '@angular/core';
import { log } from '@bank/core/diagnostics/log';
import { PushMessages } from '@bank/device/push-messages';

/** The push messages that the phone's notification area still shows: the client has not read them. */
@Service()
export class ShownMessages {
  private readonly _phone = inject(PushMessages);
  private readonly _ids = signal<readonly string[]>([]);

  readonly ids = this._ids.asReadonly();

  update(): void {
    this._phone.shown().then((ids) => this._ids.set(ids), log);
  }

  remove(ids: readonly string[]): Promise<void> {
    return this._phone.removeShown(ids).catch(log);
  }

  async removeAll(): Promise<void> {
    this._ids.set([]);
    await this.remove(await this._phone.shown());
  }
}
