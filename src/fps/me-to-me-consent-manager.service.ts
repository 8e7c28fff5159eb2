import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { ConfirmationManagerService } from '@bank/operations/older-confirmation/confirmation-manager.service';
import { TransferType } from '@bank/operations/transfer-type';
import { MeToMeService } from './me-to-me.service';
import { MeToMeAliasDto } from './model/me-to-me-records';

const options = {
  transferType: TransferType.Me2Me,
  unknownAdvice: 'Проверьте список банков в настройках СБП, прежде чем повторить.',
};

/** The client's word that other banks may take money. Each stream ends without a value when the client gives up. */
@Service()
export class MeToMeConsentManagerService {
  private readonly _meToMe = inject(MeToMeService);
  private readonly _confirmations = inject(ConfirmationManagerService);

  /**
   * Switches the requests on for an account, with the code that the bank may ask for. Part of an order,
   * whose `watch` of the page tells that the client has left before that.
   */
  useAccount(dto: MeToMeAliasDto, isCalledOff?: () => boolean): Observable<unknown> {
    return this._confirmations.follow(this._meToMe.updateAlias(dto), options, isCalledOff);
  }

  /** A plain yes, of which the bank hears nothing. */
  askConsent(question: string): Observable<unknown> {
    const text = { Pid: { Id: 'CustomerConfirmationText' }, Properties: { Value: question } };
    const request = new ConfirmationRequest(undefined, [text]);
    return this._confirmations.confirmOrder(request, { ...options, acceptWithoutSending: true });
  }
}
