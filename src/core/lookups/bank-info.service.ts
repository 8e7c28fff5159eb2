import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { EndpointConfig } from '../requests/endpoint-config';
import { EmptyErrorText, HttpError } from '../requests/http-error';
import { CacheType, DataService } from '../storage/data.service';

/** How the client reaches the bank, and the hints of the sign-in page. */
export interface BankInfoModel {
  tel: string | null;
  /** The same number as it is shown. */
  formatTel: string | null;
  forgotPassword: { text: string | null; title: string | null; parentText: string | null };
  infoText: string | null;
  loginHint: string | null;
  email: string | null;
}

type BankInfoReply = Partial<Omit<BankInfoModel, 'forgotPassword'>> & {
  forgotPassword?: Partial<BankInfoModel['forgotPassword']>;
};

const GET_BANK_INFO = 'GET_BANK_INFO';

@Service()
export class BankInfoService {
  private readonly _requests = inject(AnonymousRequestService);
  private readonly _cache = inject(DataService);

  /** Fetched once; phones have texts of their own. */
  getBankInfo(mobile = false): Observable<BankInfoModel> {
    const url = mobile ? EndpointConfig.GetBankInfoMobile : EndpointConfig.GetBankInfo;
    return this._cache.runCached(
      { type: CacheType.Public, key: mobile ? GET_BANK_INFO : `${GET_BANK_INFO}_WEB` },
      () => this._requests.get<BankInfoReply | null>(url).pipe(map(({ Data }) => bankInfo(Data))),
    );
  }
}

function bankInfo(reply: BankInfoReply | null): BankInfoModel {
  // Kept, it would leave the client without a contact until the next start.
  if (!reply || !Object.keys(reply).length) throw HttpError.create(EmptyErrorText);
  const { forgotPassword } = reply;
  return {
    tel: reply.tel || null,
    formatTel: reply.formatTel || null,
    forgotPassword: {
      text: forgotPassword?.text || null,
      title: forgotPassword?.title || null,
      parentText: forgotPassword?.parentText || null,
    },
    infoText: reply.infoText || null,
    loginHint: reply.loginHint || null,
    email: reply.email || null,
  };
}
