import { inject, Service, signal } from '@angular/core';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { RequestService } from '@bank/core/requests/request.service';
import { StorageService, StorageType } from '@bank/core/storage/storage.service';

/** One record a phone: that of another client is replaced. */
interface HidingRecord {
  /** True: amounts are hidden. */
  status: boolean;
  user: string;
}

const KEY = 'hide_balance';

/** Whether the client hides amounts from onlookers. The choice outlasts sign-out and a restart. */
@Service()
export class BalanceViewService {
  private readonly _requests = inject(RequestService);
  private readonly _events = inject(GlobalEventService);
  private readonly _storage = new StorageService(StorageType.Local);
  /** Kept beside the record, so that hiding works also where nothing can be stored. */
  private readonly _isHidden = signal(this._stored()?.status === true);

  constructor() {
    // It names the client, and the chat asks for no more: it stays only with a choice to keep.
    onSessionEnd(() => this._isHidden() || this._storage.reset(KEY));
  }

  /** Takes up the signed-in client's choice; a client who is new to this phone sees amounts. */
  initService(): void {
    const record = this._stored();
    this._keep(record?.user === this._requests.CustomerId && record.status === true);
  }

  /** True while amounts are hidden. A view that reads it follows it. */
  getCurrentShowStatus(): boolean {
    return this._isHidden();
  }

  toggleShowStatus(): void {
    this._keep(!this._isHidden());
    this._events.triggerEvent({ type: GlobalEventType.HideBalance });
  }

  private _stored(): Partial<HidingRecord> | null {
    return this._storage.getValue(KEY);
  }

  private _keep(status: boolean): void {
    this._storage.setValue(KEY, { status, user: this._requests.CustomerId } satisfies HidingRecord);
    this._isHidden.set(status);
  }
}
