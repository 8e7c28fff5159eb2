import { defer, Observable, of, ReplaySubject, Subscription, take } from 'rxjs';
import { GIVE_UP_AFTER } from './patience';
import { onSessionEnd } from './session-end';

export interface FetchOnce<Model> {
  /** The models kept for this session; asks the bank only when no reply is kept. `force` builds the models anew from the kept reply. */
  read(force?: boolean): Observable<Model>;
  /** Asks the bank although a reply is kept. That one stays when the bank gives no new one. */
  renew(): Observable<Model>;
  /**
   * Lets go of the reply: the next read asks the bank. For orders that change the list and for
   * pull-to-refresh. Whoever waits for an answer at that moment gets the new one.
   */
  forget(): void;
  /** Lets go of the reply too, but an answer that is on its way counts as fresh. */
  expire(): void;
  /** What the end of a session does: the reply goes, and whoever waits ends without a value. */
  drop(): void;
}

interface Fetching {
  readers: ReplaySubject<unknown>;
  request: Subscription;
  askedAt: number;
}

/**
 * One request for many readers. The fetch lives apart from its first reader, and each of its ends
 * (a value, an error, an end without either) reaches everybody who waits. The reply is kept until
 * it is forgotten or the session ends; an answer still on its way then reaches nobody. After a long
 * silence the next reader has the bank asked anew.
 */
export function fetchOnce<Reply>(fetch: () => Observable<Reply>): FetchOnce<Reply>;
export function fetchOnce<Reply, Model>(
  fetch: () => Observable<Reply>,
  build: (reply: Reply) => Model,
): FetchOnce<Model>;
export function fetchOnce<Reply>(
  fetch: () => Observable<Reply>,
  build: (reply: Reply) => unknown = (reply) => reply,
): FetchOnce<unknown> {
  let kept: { reply: Reply; model: unknown } | undefined;
  let running: Fetching | undefined;

  const ask = (fetching: Fetching): void => {
    const { readers } = fetching;
    const request = new Subscription();
    fetching.request = request;
    fetching.askedAt = Date.now();
    const atRest = (): void => {
      if (running === fetching) running = undefined;
    };
    request.add(
      defer(fetch)
        .pipe(take(1))
        .subscribe({
          next: (reply) => {
            try {
              const model = build(reply);
              kept = { reply, model };
              // Before the readers hear of it: one of them may forget the reply at once.
              atRest();
              readers.next(model);
            } catch (error) {
              atRest();
              readers.error(error);
            }
          },
          error: (error: unknown) => {
            atRest();
            readers.error(error);
          },
          complete: () => {
            atRest();
            readers.complete();
          },
        }),
    );
  };

  const start = (): Observable<unknown> => {
    const readers = new ReplaySubject<unknown>(1);
    running = { readers, request: new Subscription(), askedAt: 0 };
    ask(running);
    return readers;
  };

  const askAnew = (fetching: Fetching): void => {
    fetching.request.unsubscribe();
    ask(fetching);
  };

  /** On a connection that has died, whoever tries again would only wait for the same silence. */
  const join = (fetching: Fetching): Observable<unknown> => {
    if (Date.now() - fetching.askedAt >= GIVE_UP_AFTER) askAnew(fetching);
    return fetching.readers;
  };

  const drop = (): void => {
    kept = undefined;
    const fetching = running;
    running = undefined;
    fetching?.request.unsubscribe();
    fetching?.readers.complete();
  };
  onSessionEnd(drop);

  return {
    drop,
    expire: () => {
      kept = undefined;
    },
    forget: () => {
      kept = undefined;
      if (running) askAnew(running);
    },
    read: (force = false) =>
      defer(() => {
        if (running) return join(running);
        if (!kept) return start();
        if (force) kept = { reply: kept.reply, model: build(kept.reply) };
        return of(kept.model);
      }),
    renew: () => defer(() => (running ? join(running) : start())),
  };
}
