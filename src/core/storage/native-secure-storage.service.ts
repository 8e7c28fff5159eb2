/*
 * Turns the phone's promise-based store into observables of parsed values. Each operation first
 * waits for the one shared opening and then talks to the store. Reads and the probe begin when
 * somebody subscribes; writing, removing and clearing begin at the call, and their streams only
 * tell the outcome. A sign-out event with a truthy payload empties the store on a phone.
 */
import { inject, Service } from '@angular/core';
import { defer, from, Observable, switchMap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { parseJsonSafe, stringifySafe } from '@bank/core/utils/object-utils';
import { DeviceFacts } from '@bank/device/device-facts';
import { DEVICE_NOT_SECURE, SecureKeys, SecureStore } from '@bank/device/secure-store';
import { LockQueue } from './lock-queue';
import { SecureStorageError } from './secure-storage-error';
import { SECURE_STORAGE_KEY } from './secure-storage-key';

/** Confidential values in the phone's own secure store, as JSON text. */
@Service()
export class NativeSecureStorageService {
  private readonly _store = inject(SecureStore);
  private readonly _name = inject(SECURE_STORAGE_KEY);
  /**
   * Probes write the same key, so they take turns: each starts when the one before has settled.
   */
  private readonly _probes = new LockQueue();
  /** Opened once for everybody; a failed opening is tried again by the next operation. */
  private _opened: Promise<SecureKeys> | undefined;

  constructor() {
    const { isPhone } = inject(DeviceFacts);
    inject(GlobalEventService)
      .listenEvent(GlobalEventType.Unauthorization)
      .subscribe((forgetAll) => {
        // A store that doesn't open holds nothing to clear.
        if (isPhone && forgetAll) this.clear().subscribe({ error: log });
      });
  }

  get<T>(key: string): Observable<T | null> {
    return defer(async () => {
      const store = await this._open();
      // A missing key is answered from the list, without asking the store for its value.
      if (!(await store.keys()).includes(key)) return null;
      // A value that the store refuses to give reads like a missing one. A failed opening is not
      // caught here and reaches the subscriber as an error.
      const text = await store.get(key).catch(() => null);
      return text === null ? null : (parseJsonSafe(text) as T);
    });
  }

  set(key: string, value: unknown): Observable<unknown> {
    return from(this._write(key, value));
  }

  remove(key: string): Observable<unknown> {
    return from(this._open().then((store) => store.remove(key)));
  }

  clear(): Observable<unknown> {
    return from(this._open().then((store) => store.clear()));
  }

  has(key: string): Observable<boolean> {
    return defer(async () => (await (await this._open()).keys()).includes(key));
  }

  keys(): Observable<string[]> {
    return defer(async () => (await this._open()).keys());
  }

  /**
   * Proves by a real write that the store works. Unlike set, it lets the store's refusal through
   * as an error.
   */
  isSecurityStorage(): Observable<boolean> {
    return defer(() => this._open()).pipe(
      switchMap((store) =>
        this._probes.lock(() => from(store.set('isSecurityStorage', 'test').then(() => true))),
      ),
    );
  }

  private async _write(key: string, value: unknown): Promise<unknown> {
    const store = await this._open();
    // A value without JSON text is kept as the text null. A refused write emits null instead of
    // failing, so an error from set comes from before it, such as from the opening.
    return store.set(key, stringifySafe(value) ?? 'null').catch(() => null);
  }

  private _open(): Promise<SecureKeys> {
    // The promise is kept before it settles, so operations that arrive during the opening wait for
    // the same one.
    return (this._opened ??= this._store.open(this._name).catch((error: unknown) => {
      // Without this the rejected promise would stay, and every later operation would fail with
      // it. Those already waiting all get this error.
      this._opened = undefined;
      const message = error instanceof Error ? error.message : String(error);
      // The missing screen lock is known only by its message, so the text must equal the constant
      // exactly; any other failure becomes a general HttpError.
      throw message === DEVICE_NOT_SECURE
        ? new SecureStorageError(message)
        : HttpError.create(message);
    }));
  }
}
