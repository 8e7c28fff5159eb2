/*
 * Runs the secure storage against a store made of a plain map, with the device declared a phone.
 * The cases cover how values are written, what a refusing store or a failed opening leads to, and
 * which sign-out empties it. The queue is tested apart, with subjects that settle on command, so
 * that the start of each task can be seen against the end of the one before.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable, of, Subject } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { DEVICE_NOT_SECURE, SecureKeys, SecureStore } from '@bank/device/secure-store';
import { GlobalEventService, GlobalEventType } from '../events/global-event.service';
import { LockQueue } from './lock-queue';
import { SecureStorageService } from './secure-storage.service';
import { SecureStorageError } from './secure-storage-error';

describe('the secure storage on a phone', () => {
  let values: Map<string, string>;
  let store: SecureKeys;
  let open: ReturnType<typeof vi.fn<() => Promise<SecureKeys>>>;
  let storage: SecureStorageService;

  beforeEach(() => {
    values = new Map();
    store = {
      get: async (key) => values.get(key) ?? null,
      set: async (key, value) => void values.set(key, value),
      remove: async (key) => void values.delete(key),
      keys: async () => [...values.keys()],
      clear: async () => values.clear(),
    };
    // Returns the present store object, whose methods a case may replace, and counts the openings.
    open = vi.fn(async () => store);
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceFacts, useValue: { isPhone: true } },
        { provide: SecureStore, useValue: { open } },
      ],
    });
    storage = TestBed.inject(SecureStorageService);
  });

  const one = <T>(stream: Observable<T>): Promise<T> => firstValueFrom(stream);

  it('opens the store once and keeps values as JSON', async () => {
    // Neither awaited nor subscribed to: a write starts when it is called. Both writes also share
    // one opening, which the last line of this case counts.
    storage.set('PIN', { Pin: '4821' });
    await one(storage.set('plain', 'text'));
    expect(Object.fromEntries(values)).toEqual({ PIN: '{"Pin":"4821"}', plain: '"text"' });
    expect(await one(storage.get('PIN'))).toEqual({ Pin: '4821' });
    // Put in behind the service's back: a text that is no JSON comes back as it is.
    values.set('old', 'no json');
    expect(await one(storage.get('old'))).toBe('no json');
    expect(await one(storage.get('never written'))).toBeNull();
    expect(open).toHaveBeenCalledExactlyOnceWith('secure_store');
  });

  it('reads and writes nothing where the phone refuses a single value', async () => {
    values.set('PIN', '1');
    const refuse = (): Promise<never> => Promise.reject(new Error('keystore is busy'));
    // The list of keys still works and names PIN, so the read gets as far as the refused value and
    // gives null because of the refusal, not because the key is missing.
    Object.assign(store, { get: refuse, set: refuse });
    expect(await one(storage.get('PIN'))).toBeNull();
    expect(await one(storage.set('PIN', 2))).toBeNull();
    // The probe passes the same refusal on, since its purpose is to find out whether writing
    // works.
    await expect(one(storage.isSecurityStorage())).rejects.toThrow('keystore is busy');
  });

  it('says that the phone has no screen lock, and tries again later', async () => {
    // Only the first opening fails. The service forgets it, so the last question of this case
    // opens the store again and succeeds.
    open.mockRejectedValueOnce(new Error(DEVICE_NOT_SECURE));
    const refused = await one(storage.isSecurityStorage()).catch((error: unknown) => error);
    expect(refused).toBeInstanceOf(SecureStorageError);
    expect(refused).toMatchObject({ ErrorCode: '0', ErrorText: 'Device is not secure' });
    expect(await one(storage.isSecurityStorage())).toBe(true);
  });

  it('is emptied by a sign-out that says so, and by no other', async () => {
    const events = TestBed.inject(GlobalEventService);
    await one(storage.set('PIN', 1));
    // Without data the event leaves the store alone; the one below carries true and clears it.
    events.triggerEvent({ type: GlobalEventType.Unauthorization });
    expect(await one(storage.keys())).toEqual(['PIN']);
    events.triggerEvent({ type: GlobalEventType.Unauthorization, data: true });
    // The event handler starts the clearing and hands its stream to nobody, so the case has to ask
    // until the keys are gone.
    await vi.waitFor(async () => expect(await one(storage.keys())).toEqual([]));
  });
});

describe('LockQueue', () => {
  it('starts a task when the one before has settled, however it did', () => {
    const queue = new LockQueue();
    const tasks = [new Subject<number>(), new Subject<number>(), new Subject<number>()];
    const started: number[] = [];
    const run = (index: number) =>
      queue.lock(() => {
        started.push(index);
        return tasks[index];
      });
    // Nobody subscribes to this result, yet the task starts, and at once, because an empty queue
    // has nothing to wait for.
    run(0);
    const failed = vi.fn();
    run(1).subscribe({ error: failed });
    run(2);
    expect(started).toEqual([0]);
    // One value settles a task, although its subject stays open: the queue takes only the first.
    tasks[0].next(1);
    expect(started).toEqual([0, 1]);
    tasks[1].error('no');
    expect(failed).toHaveBeenCalledWith('no');
    expect(started).toEqual([0, 1, 2]);
    // Ending without any value frees the queue too. The task of(4) then runs at once, and its
    // result is replayed to the subscriber who comes after it.
    tasks[2].complete();
    const last = vi.fn();
    queue.lock(() => of(4)).subscribe(last);
    expect(last).toHaveBeenCalledWith(4);
  });
});
