import { randomUUID } from 'node:crypto';

export interface Session {
  readonly id: string;
  /** Login of the client, once the sign-in is complete. */
  client?: string;
  /** The client has no password of their own and may set one without naming the old one. */
  maySetPassword?: boolean;
  lastCall: Date;
  /** By how many minutes the phone's clock is ahead of UTC; the bank's own until it has told. */
  offset: number;
}

/** Sessions end when nothing was heard of them for a while. */
export class Sessions {
  /** Seconds of silence after which a session ends; the application is told. */
  readonly lifetime = 600;
  private readonly _open = new Map<string, Session>();

  open(now: Date): Session {
    const session = { id: randomUUID(), lastCall: now, offset: -now.getTimezoneOffset() };
    this._open.set(session.id, session);
    return session;
  }

  /** The session, its time counted anew; nothing when it is unknown or over. */
  find(id: string | undefined, now: Date): Session | undefined {
    const session = this._open.get(id ?? '');
    if (!session) return undefined;
    if (now.getTime() - session.lastCall.getTime() > this.lifetime * 1000) {
      this._open.delete(session.id);
      return undefined;
    }
    session.lastCall = now;
    return session;
  }

  close(session: Session): void {
    this._open.delete(session.id);
  }
}
