/*
 * Lets every request through and looks only at failures. When a refusal's body gives a restricted
 * card as the reason, its code is rewritten in place, and tap then passes the same error object
 * on, so handlers further out read the new code.
 */
import { HttpErrorResponse, HttpInterceptorFn } from '@angular/common/http';
import { tap } from 'rxjs';

interface HostFailure {
  code?: string;
  data?: {
    response?: {
      mcp?: {
        Body?: { Fault?: { faultcode?: string; detail?: { HostFault?: { Reason?: unknown } } } };
      };
    };
  };
}

const REFUSALS = ['AuthenticationError', 'AbonentListEmpty'];
const RESTRICTED_CARD = "Response for card status 'Restricted' in authorization scheme #1. Card";

/** Gives the refused sign-in of a client with a blocked card a code of its own. */
export const cardBlockedInterceptor: HttpInterceptorFn = (request, next) =>
  next(request).pipe(
    tap({
      error: (failure: unknown) => {
        if (failure instanceof HttpErrorResponse) markBlockedCard(failure.error as HostFailure);
      },
    }),
  );

function markBlockedCard(body: HostFailure | null): void {
  const fault = body?.data?.response?.mcp?.Body?.Fault;
  const reason = fault?.detail?.HostFault?.Reason;
  // Bodies that are null or shaped otherwise end here, as does any other refusal: 'LimitExceeded'
  // keeps its code even with a restricted card.
  if (!body || !fault || !REFUSALS.includes(body.code ?? '')) return;
  if (typeof reason !== 'string' || !reason.includes(RESTRICTED_CARD)) return;
  // Both fields change together, so a reader of either one sees the same code.
  body.code = fault.faultcode = 'AuthenticationErrorByBlockingUser';
}
