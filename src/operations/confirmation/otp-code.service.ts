import { inject, Service } from '@angular/core';
import { defer, filter, finalize, map, merge, Observable, tap } from 'rxjs';
import { IncomingSms } from '@bank/device/incoming-sms';
import { PushMessages } from '@bank/device/push-messages';

export interface ReceivedCode {
  code: string;
  from: 'sms' | 'push';
}

/** A card's last digits, a date and a sum, which may stand before the code. */
const otherNumbers = /[*•]\d+|\d\d\.\d\d\.\d{4}|\d+(?:[.,]\d\d?)?\s?(?:₽|руб|rub|rur)/gi;

/**
 * What announces a code, with the number that begins the message and leads to it: "5566 — ваш код".
 * The "промокод" of an advertisement announces none.
 */
const announcement = /(?:^\d+[^.\d]*)?(?:^|[^а-яё])(?:код|парол)/i;

/** Finds one-time codes in the messages that reach the phone. */
@Service()
export class OtpCodeService {
  private readonly _sms = inject(IncomingSms);
  private readonly _push = inject(PushMessages);
  /** The length of each code that a dialog waits for now. */
  private readonly _awaited: number[] = [];

  /** The first so many digits in a row, after the word that announces a code where there is one; "" without them. */
  parseMessage(text: string | null | undefined, length = 4): string {
    const rest = (text ?? '').replace(otherNumbers, ' ');
    const digits = new RegExp(`\\d{${length}}`);
    const announced = rest.slice(Math.max(0, rest.search(announcement)));
    return (digits.exec(announced) ?? digits.exec(rest))?.[0] ?? '';
  }

  /**
   * The codes that arrive while somebody listens; none in a browser. Any digits may be one, until a
   * message has announced its own.
   */
  getCode(length = 4): Observable<ReceivedCode> {
    const read = (from: ReceivedCode['from'], text: string) => ({
      from,
      code: this.parseMessage(text, length),
      isAnnounced: announcement.test(text),
    });
    const codes$ = merge(
      this._sms.text$.pipe(map((text) => read('sms', text))),
      this._push.message$.pipe(map(({ message }) => read('push', message))),
    ).pipe(filter(({ code }) => !!code));
    return defer(() => {
      let wasAnnounced = false;
      this._awaited.push(length);
      return codes$.pipe(
        filter(({ isAnnounced }) => isAnnounced || !wasAnnounced),
        tap(({ isAnnounced }) => (wasAnnounced ||= isAnnounced)),
        finalize(() => this._awaited.splice(this._awaited.indexOf(length), 1)),
      );
    });
  }

  /** Whether a dialog that waits now takes its code from this message. */
  isAwaited(message: string): boolean {
    return this._awaited.some((length) => !!this.parseMessage(message, length));
  }
}
