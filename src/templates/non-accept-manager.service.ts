import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { isEmpty } from '@bank/core/utils/values';
import { orderGuard } from '@bank/operations/order-guard';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { UnknownTemplateAdvice } from '@bank/operations/unknown-template-advice';
import { NonAcceptModel } from './model/non-accept-model';
import { NonAcceptService } from './non-accept.service';

const WRONG_CODE = -20759;

/** Ends a standing authorisation by a code. */
@Service()
export class NonAcceptManagerService {
  private readonly _nonAccepts = inject(NonAcceptService);
  private readonly _signing = inject(CodeSigning);
  private readonly _guard = orderGuard();

  /** Delivers the bank's answer when the authorisation has ended; ends without one when the client gives up. */
  revoke<Answer extends object>({
    PERSONAL_ACCOUNT: account,
    RECIPIENT_CODE: recipient,
  }: NonAcceptModel): Observable<Answer> {
    const revocation = () =>
      this._signing.sign<Answer>({
        send: () =>
          this._nonAccepts
            .sendNonAcceptSms(account, recipient)
            .pipe(map((sent) => ({ ATTEMPTNO: sent?.TRYING, ATTEMPTLEFT: sent?.ATTEMPTLEFT }))),
        check: (code, { trying }) =>
          this._nonAccepts
            .checkNonAcceptSms<Answer>(account, recipient, trying, code)
            // A good reply with an empty value is a wrong code, too.
            .pipe(map((answer) => (isEmpty(answer) ? null : answer))),
        firstTrying: 'bank',
        wrongCodes: [WRONG_CODE],
      });
    return this._guard.send(revocation, {
      movesMoney: false,
      unknownAdvice: UnknownTemplateAdvice,
    });
  }
}
