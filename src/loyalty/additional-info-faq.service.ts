import { inject, Service } from '@angular/core';
import { catchError, Observable, throwError } from 'rxjs';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { LOYALTY_FAILURE, LOYALTY_PROGRAM, LoyaltyCalls } from './loyalty-calls';

export interface LoyaltyPolicyInfo {
  /** Markup. */
  title?: string;
  /** Of the document with the programme's rules. */
  url?: string;
  video_instruction_title?: string;
  video_url?: string;
}

/** The help texts of the loyalty programme, kept for the session. Its calls fail with a plain text. */
@Service()
export class AdditionalInfoFaqService {
  private readonly _calls = inject(LoyaltyCalls);
  private readonly _policy = fetchOnce(
    () =>
      this._calls.read<LoyaltyPolicyInfo>('cashback_faq', 'get_policy_info', {
        program_id: LOYALTY_PROGRAM,
      }),
    (reply) => {
      if (!reply) throw new Error('The reply holds no rules');
      return reply;
    },
  );

  getPolicyInfo(refresh = false): Observable<LoyaltyPolicyInfo> {
    if (refresh) this._policy.expire();
    return this._policy.read().pipe(catchError(() => throwError(() => LOYALTY_FAILURE)));
  }
}
