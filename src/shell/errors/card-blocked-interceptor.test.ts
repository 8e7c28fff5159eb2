/*
 * Runs the interceptor on a failed reply and compares the body that comes out. The code changes
 * only when a refused sign-in and a restricted card's reason come together; either one alone
 * leaves the body as it was.
 */
import { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { firstValueFrom, throwError } from 'rxjs';
import { cardBlockedInterceptor } from './card-blocked-interceptor';

/**
 * Goes on after the phrase with the start of a card number, because the interceptor searches
 * within the reason and does not compare it whole.
 */
const RESTRICTED = "Response for card status 'Restricted' in authorization scheme #1. Card 2200";

it.each([
  ['AbonentListEmpty', RESTRICTED, 'AuthenticationErrorByBlockingUser'],
  ['AuthenticationError', RESTRICTED, 'AuthenticationErrorByBlockingUser'],
  ['AbonentListEmpty', 'No such client', 'AbonentListEmpty'],
  ['AuthenticationError', undefined, 'AuthenticationError'],
  ['LimitExceeded', RESTRICTED, 'LimitExceeded'],
])('a refusal %s for the reason "%s" goes on as %s', async (code, Reason, expected) => {
  // Puts one name in both places that carry the code, so the comparison fails if just one of them
  // is rewritten.
  const body = (name: string) => ({
    code: name,
    data: {
      response: {
        mcp: { Body: { Fault: { faultcode: name, detail: { HostFault: { Reason } } } } },
      },
    },
  });
  const failure = new HttpErrorResponse({ status: 400, error: body(code) });
  const reply = cardBlockedInterceptor(new HttpRequest('GET', '/'), () =>
    throwError(() => failure),
  );
  await expect(firstValueFrom(reply)).rejects.toMatchObject({ error: body(expected) });
});
