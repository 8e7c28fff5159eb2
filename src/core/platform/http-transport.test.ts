/*
 * Runs Angular's real `HttpClient` over the transport, with a stub in place of the phone's HTTP
 * client. Each test sets what the stub answers, sends a request and looks at what the caller
 * receives or what the stub was handed. Together they cover the request's form, the reading of
 * JSON, the choice between the two clients and cancelling.
 */
import { HttpClient, HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { ConnectionFailure, NativeHttp, NativeReply } from '@bank/device/native-http';
import { HttpTransport, provideHttpTransport } from './http-transport';

const ADDRESS = 'https://bank.example/api/';

describe('HttpTransport', () => {
  let http: HttpClient;
  let phone: { serves: (url: string) => boolean; send: ReturnType<typeof vi.fn> };

  beforeEach(() => {
    // Only absolute https addresses go to the phone; a relative one such as `/settings/some.json`
    // falls to the web view.
    phone = { serves: (url) => url.startsWith('https:'), send: vi.fn() };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpTransport(),
        { provide: NativeHttp, useValue: phone },
      ],
    });
    http = TestBed.inject(HttpClient);
  });

  const answer = (reply: Partial<NativeReply>): void => {
    phone.send.mockResolvedValue({ status: 200, url: ADDRESS, headers: {}, body: null, ...reply });
  };
  // Turns the outcome round: resolves with the error and rejects on success. Both handlers sit in
  // one `then`, so the rejection made by the first is not caught by the second.
  const failure = (): Promise<HttpErrorResponse> =>
    firstValueFrom(http.get(ADDRESS)).then(
      () => Promise.reject(new Error('It succeeded')),
      (error: HttpErrorResponse) => error,
    );

  it('hands the phone a complete request', async () => {
    answer({ body: '{"a":1}' });
    const reply = http.post(ADDRESS, 'data=1', {
      params: { b: 2 },
      headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    });
    expect(await firstValueFrom(reply)).toEqual({ a: 1 });
    // A partial match, since the transport also adds an `Accept` header when the caller gives
    // none.
    expect(phone.send.mock.calls[0][0]).toMatchObject({
      url: `${ADDRESS}?b=2`,
      method: 'POST',
      body: 'data=1',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    });
  });

  // The first three fail by a status outside 200–299, and a string body is then parsed:
  // `{"code":"5"}` arrives as an object, while an object or null passes unchanged. The last has
  // status 200 and fails only in parsing, so its error keeps the raw text.
  it.each<[string, Partial<NativeReply>, unknown]>([
    ['an error with a JSON body', { status: 400, body: '{"code":"5"}' }, { code: '5' }],
    ['an error that is already read', { status: 500, body: { code: '7' } }, { code: '7' }],
    ['no network', { status: ConnectionFailure.NoNetwork }, null],
    ['a reply that is no JSON', { body: '<a/>' }, expect.objectContaining({ text: '<a/>' })],
  ])('fails with the status on %s', async (_, reply, error) => {
    answer(reply);
    expect(await failure()).toMatchObject({ status: reply.status ?? 200, error });
  });

  it("leaves the application's own files to the web view", async () => {
    const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{"own":true}'));
    expect(await firstValueFrom(http.get('/settings/some.json'))).toEqual({ own: true });
    expect(phone.send).not.toHaveBeenCalled();
    fetched.mockRestore();
  });

  it('gives a call up with its caller, and knows what is on its way', () => {
    // A promise that never settles keeps the request open, so only the unsubscribing below can end
    // it.
    phone.send.mockReturnValue(new Promise(() => undefined));
    const { inFlight } = TestBed.inject(HttpTransport);
    const waiting = http.get(ADDRESS).subscribe();
    expect(inFlight()).toBe(true);
    waiting.unsubscribe();
    expect(inFlight()).toBe(false);
    // The second argument of `send` is the abort signal, which the teardown of the subscription
    // fires.
    expect((phone.send.mock.calls[0][1] as AbortSignal).aborted).toBe(true);
  });
});
