import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { BankCalls, PathOptions } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { RequestService } from '@bank/core/requests/request.service';
import { ContentType } from '@bank/core/requests/request-types';
import { isEmpty } from '@bank/core/utils/values';
import { Verdict } from './model/payment-replies';
import { vendorAddress } from './model/vendor-address';

export const PaymentUnavailableText = 'Платеж временно недоступен. Попробуйте позже';

/** The way to the vendor-payments service. It moves no money: the bank does, by an order of its own. */
@Service()
export class VendorCalls {
  private readonly _bank = inject(BankCalls);
  private readonly _requests = inject(RequestService);

  get CustomerId(): string {
    return this._bank.CustomerId;
  }

  /** Reads from the catalogue; shared with the same question in flight. */
  read<Reply>(path: string, body: object, options?: PathOptions): Observable<Reply> {
    return this._bank.readPath<Reply>(vendorAddress(path), body, options).pipe(map(answered));
  }

  /** Prepares a payment. Never shared: each reply names a payment of its own, also for two equal bills. */
  ask<Reply>(path: string, body: object): Observable<Reply> {
    return this._requests
      .post<Reply>(vendorAddress(path), body, { contentType: ContentType.JSON })
      .pipe(map(({ Data }) => answered(Data)));
  }
}

export function isAccepted(reply: Verdict): boolean {
  return String(reply.Error) === '0';
}

/** The reply, or the service's reason as an error. */
export function accepted<Reply extends Verdict>(reply: Reply): Reply {
  if (isAccepted(reply)) return reply;
  throw HttpError.create(reply.Message || reply.Messages?.join('\n') || EmptyErrorText);
}

/** For replies that are judged by what they bring: a verdict counts only where the list is missing. */
export function notRefused<Reply extends Verdict>(reply: Reply, list: unknown): Reply {
  return reply.Error && isEmpty(list) ? accepted(reply) : reply;
}

function answered<Reply>(reply: Reply): Reply {
  if (typeof reply !== 'object' || isEmpty(reply)) throw HttpError.create(PaymentUnavailableText);
  return reply;
}
