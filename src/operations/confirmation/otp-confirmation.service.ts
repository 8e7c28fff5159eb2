import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiModule } from '@bank/core/requests/api-names';
import { ActionReply } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { RequestService } from '@bank/core/requests/request.service';
import { ContentType } from '@bank/core/requests/request-types';
import { OperationAnswer, Refinement } from './protocol';

/** A confirmation request that the client has filled in. */
export interface AnsweredRequest {
  readonly ThisTranId: string | undefined;
  toDto(): Refinement;
}

interface RefinementReply {
  data?: { response?: ActionReply<OperationAnswer> };
}

/** Sends the client's answer about a pending operation. It may move money, so it is an order. */
@Service()
export class OtpConfirmationService {
  private readonly _requests = inject(RequestService);

  /** A further question of the bank arrives as a value: an `HttpError` without a code. */
  sendOtpConfirmation(request: AnsweredRequest): Observable<OperationAnswer | undefined> {
    const data = JSON.stringify({
      isRefinement: true,
      module: ApiModule.Refinements,
      action: 'server/processRefinement',
      sessionId: this._requests.SessionId,
      language: CoreConstants.Localization,
      dataType: CoreConstants.DataType,
      data: { thisTranId: request.ThisTranId, refinements: request.toDto() },
    });
    const options = { contentType: ContentType.FormUrlEncoded, isOrder: true };
    return this._requests
      .postWithCatch<RefinementReply | null>(EndpointConfig.BasePath, { data }, options)
      .pipe(
        map((reply) =>
          reply instanceof HttpError
            ? reply
            : reply.Data?.data?.response?.mcp?.Body?.ActionRs?.ActionResult,
        ),
      );
  }
}
