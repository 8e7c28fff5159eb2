import { inject, Service } from '@angular/core';
import { EMPTY, Observable, of, switchMap } from 'rxjs';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { ConfirmationManagerService } from '@bank/operations/older-confirmation/confirmation-manager.service';
import { PageLeaving } from '@bank/operations/page-leaving';
import { TransferType } from '@bank/operations/transfer-type';
import { MeToMeService } from './me-to-me.service';
import { MeToMeAliasDto } from './model/me-to-me-records';

const UnknownAdvice = 'Проверьте список банков в настройках СБП, прежде чем повторить.';

/** The client's word that other banks may take money. Each stream ends without a value when the client gives up. */
@Service()
export class MeToMeConsentManagerService {
  private readonly _meToMe = inject(MeToMeService);
  private readonly _confirmations = inject(ConfirmationManagerService);
  private readonly _leaving = inject(PageLeaving);

  /**
   * Switches the requests on for an account, with the code that the bank may ask for. Part of an order,
   * whose `watch` of the page tells that the client has left before that.
   */
  useAccount(dto: MeToMeAliasDto, isCalledOff = this._leaving.watch()): Observable<unknown> {
    return this._meToMe.updateAlias(dto).pipe(
      switchMap((answer): Observable<unknown> => {
        if (!(answer instanceof ConfirmationRequest)) return of(answer);
        return isCalledOff() ? EMPTY : this._confirm(answer, false);
      }),
    );
  }

  /** A plain yes, of which the bank hears nothing. */
  askConsent(question: string): Observable<unknown> {
    const text = { Pid: { Id: 'CustomerConfirmationText' }, Properties: { Value: question } };
    return this._confirm(new ConfirmationRequest(undefined, [text]), true);
  }

  private _confirm(request: ConfirmationRequest, withoutSending: boolean): Observable<unknown> {
    return this._confirmations.confirmOrder(request, {
      transferType: TransferType.Me2Me,
      acceptWithoutSending: withoutSending,
      unknownAdvice: UnknownAdvice,
    });
  }
}
