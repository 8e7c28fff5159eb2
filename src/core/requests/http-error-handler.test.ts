/*
 * Drives the handler of failed requests through bursts, retries, cancellation and the end of a
 * session, with a fake clock and a dialog that the test itself operates. `fail` hands the handler
 * a failure together with a way to send the request again; `sent` records what a retry sends, and
 * `seen` what each caller is told. A dialog stays open until its `end` emits, so a test decides
 * whether later failures join the open dialog or lead to a new one.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject, throwError } from 'rxjs';
import { SessionEnds } from '../reactive/session-end';
import { HttpError } from './http-error';
import { HttpErrorHandlerService } from './http-error-handler.service';
import { GenericResponse } from './request-types';

/**
 * Stands in for the real dialog: it records what it was given and does nothing until a test calls
 * `replay` or `cancel`.
 */
class Handler extends HttpErrorHandlerService {
  dialogs: { replay: () => Observable<unknown>; cancel: () => void; end: Subject<void> }[] = [];

  protected onHttpError(replay: () => Observable<unknown>, cancel: () => void): Observable<void> {
    const end = new Subject<void>();
    // Subscribing to `end` is what the handler does next, and `httpHandlerRunning` stays true
    // until it emits. Neither `replay` nor `cancel` closes the dialog.
    this.dialogs.push({ replay, cancel, end });
    return end;
  }
}

/**
 * Each call makes a new object, which matters because the handler recognises the failure of an
 * optional request by identity.
 */
function lost(status = -6): HttpError {
  const error = new HttpError();
  error.StatusCode = status;
  return error;
}

describe('calls without a connection', () => {
  let handler: Handler;
  let sent: string[];
  let seen: string[];
  let answers: Record<string, () => Observable<GenericResponse>>;

  const fail = (name: string, error = lost(), isOptional = false): void => {
    const send = () => {
      sent.push(name);
      // `answers` is read when the request is sent, not when it fails, so a test can change the
      // outcome between two retries. A name without an entry succeeds at once.
      return answers[name]?.() ?? of({ Data: `${name}!` });
    };
    handler.handleError(error, send, isOptional).subscribe({
      next: ({ Data }) => seen.push(String(Data)),
      error: ({ StatusCode }: HttpError) => seen.push(`${name} failed ${StatusCode}`),
      complete: () => seen.push(`${name} ended`),
    });
  };

  beforeEach(() => {
    vi.useFakeTimers();
    handler = TestBed.runInInjectionContext(() => new Handler());
    sent = [];
    seen = [];
    answers = {};
  });
  afterEach(() => vi.useRealTimers());

  it('wait behind one dialog, and one retry answers each caller', () => {
    fail('cards');
    vi.advanceTimersByTime(99);
    fail('accounts', lost(-3));
    // The second failure restarted the 100 ms at 99, so at 198 the dialog is still 1 ms away.
    vi.advanceTimersByTime(99);
    expect(handler.dialogs).toHaveLength(0);
    vi.advanceTimersByTime(1);
    // This one fails while the dialog is open: it's parked without a timer and goes out with the
    // same retry.
    fail('loans', lost(-2));
    vi.advanceTimersByTime(200);
    expect(handler.dialogs).toHaveLength(1);

    const retried = vi.fn();
    handler.dialogs[0].replay().subscribe(retried);
    expect(sent).toEqual(['cards', 'accounts', 'loans']);
    // The callers' "ended" lines stand between the answers, hence the filter.
    expect(seen.filter((line) => line.endsWith('!'))).toEqual(['cards!', 'accounts!', 'loans!']);
    expect(retried).toHaveBeenCalledOnce();
  });

  it('open no dialog by themselves when the client can do without them, but come with a retry', () => {
    fail('offers', lost(), true);
    vi.advanceTimersByTime(100);
    expect([seen, handler.dialogs.length]).toEqual([['offers failed -6'], 0]);

    fail('offers', lost(), true);
    fail('cards');
    vi.advanceTimersByTime(100);
    handler.dialogs[0].replay().subscribe();
    expect(seen).toContain('offers!');
  });

  it('wait on when the retry fails for the same reason', () => {
    answers['cards'] = () => throwError(() => lost());
    fail('cards');
    vi.advanceTimersByTime(100);
    const failed = vi.fn();
    handler.dialogs[0].replay().subscribe({ error: failed });
    vi.advanceTimersByTime(200);
    // The failed retry has parked the request again before `replay` reports the error, so the same
    // dialog can send it once more.
    expect(failed).toHaveBeenCalledOnce();
    expect(seen).toEqual([]);
    expect(handler.dialogs).toHaveLength(1);

    answers = {};
    handler.dialogs[0].replay().subscribe();
    expect(seen).toEqual(['cards!', 'cards ended']);
  });

  it('keep the dialog for seconds only when a retry gets no answer, and ask anew if it fails', () => {
    const silent = new Subject<GenericResponse>();
    answers['rates'] = () => silent;
    fail('rates');
    fail('cards');
    vi.advanceTimersByTime(100);
    const { replay, end } = handler.dialogs[0];
    replay().subscribe(() => end.next());
    // After 5000 ms `replay` delivers without the silent request, which closes the dialog; the
    // caller of 'rates' goes on waiting for its own answer.
    vi.advanceTimersByTime(5000);
    expect([seen, handler.httpHandlerRunning]).toEqual([['cards!', 'cards ended'], false]);
    silent.error(lost());
    vi.advanceTimersByTime(100);
    expect(handler.dialogs).toHaveLength(2);
  });

  it.each([
    ['the dialog is given up', () => handler.dialogs[0].cancel()],
    ['the session ends', () => TestBed.inject(SessionEnds).end('session')],
  ])('are never sent again once %s', (_, end) => {
    fail('transfer');
    vi.advanceTimersByTime(100);
    end();
    // The parked list is empty by now, so closing the dialog starts no new timer.
    handler.dialogs[0].end.next();
    fail('cards');
    vi.advanceTimersByTime(100);
    handler.dialogs[1].replay().subscribe();
    expect(sent).toEqual(['cards']);
    expect(seen).toEqual(['transfer ended', 'cards!', 'cards ended']);
  });

  it('ask once more for those that failed while the others were sent again', () => {
    fail('cards');
    vi.advanceTimersByTime(100);
    handler.dialogs[0].replay().subscribe();
    // Parked while the dialog is still open, so its timer starts when `end` emits.
    fail('loans');
    handler.dialogs[0].end.next();
    vi.advanceTimersByTime(100);
    expect(handler.dialogs).toHaveLength(2);
  });

  // These statuses aren't among the connection failures, so the error reaches the caller at once
  // and nothing is parked.
  it.each([0, -4, 401, 500])('are told apart from status %d', (status) => {
    fail('cards', lost(status));
    vi.advanceTimersByTime(200);
    expect(seen).toEqual([`cards failed ${status}`]);
    expect(handler.dialogs).toHaveLength(0);
  });
});
