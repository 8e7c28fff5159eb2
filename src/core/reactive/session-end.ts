import { DestroyRef, inject, Service } from '@angular/core';

/**
 * How far an end goes. `session`: the session was lost or locked, the client is expected back.
 * `client`: sign-out or a password sign-in, nothing of the former client may stay.
 */
export type SessionEndKind = 'session' | 'client';

let ended = 0;

/** How many sessions have ended so far, for operators, which have no injector at hand. */
export const endedSessions = (): number => ended;

/** Whoever keeps something about a client leaves word here how it is forgotten. */
@Service()
export class SessionEnds {
  private readonly _forget: Record<SessionEndKind, Set<() => void>> = {
    session: new Set(),
    client: new Set(),
  };

  register(kind: SessionEndKind, forget: () => void): () => void {
    this._forget[kind].add(forget);
    return () => this._forget[kind].delete(forget);
  }

  /** Runs every listener of this end; the end of a client is also the end of the session. */
  end(kind: SessionEndKind): void {
    ended++;
    const listeners = [...this._forget.session, ...(kind === 'client' ? this._forget.client : [])];
    const failures: unknown[] = [];
    for (const forget of listeners) {
      try {
        forget();
      } catch (error) {
        // One failing listener must not leave the others' data behind.
        failures.push(error);
      }
    }
    if (failures.length) {
      throw new AggregateError(failures, 'Not everything could be forgotten');
    }
  }
}

/** Registers, from an injection context, how something is forgotten; the registration ends with its owner. */
export function onSessionEnd(forget: () => void, kind: SessionEndKind = 'session'): void {
  inject(DestroyRef).onDestroy(inject(SessionEnds).register(kind, forget));
}
