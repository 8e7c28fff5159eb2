import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { LOYALTY_PROGRAM, LoyaltyCalls, readKept } from './loyalty-calls';
import {
  byOrder,
  ExtraInfoLoyaltyModel,
  ExtraInfoRecord,
  FaqLoyaltyModel,
  FaqRecord,
} from './model/help-topics';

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
  private readonly _policy = fetchOnce(() =>
    this._calls.read<LoyaltyPolicyInfo>('cashback_faq', 'get_policy_info', {
      program_id: LOYALTY_PROGRAM,
    }),
  );
  private readonly _faq = fetchOnce(
    () => this._calls.read<{ faq_info?: Rows<FaqRecord> }>('cashback_faq', 'get_faq_info'),
    (reply) => topics(reply.faq_info, FaqLoyaltyModel),
  );
  private readonly _extraInfo = fetchOnce(
    () =>
      this._calls.read<{ extra_info?: Rows<ExtraInfoRecord> }>('cashback_faq', 'get_extra_info'),
    (reply) => topics(reply.extra_info, ExtraInfoLoyaltyModel),
  );

  getPolicyInfo(refresh = false): Observable<LoyaltyPolicyInfo> {
    return readKept(this._policy, refresh);
  }

  /** Questions about the programme, in their order. */
  getFaqLoyaltyList(refresh = false): Observable<FaqLoyaltyModel[]> {
    return readKept(this._faq, refresh);
  }

  /** Ways to more bonuses, in their order. */
  getExtraInfoLoyaltyList(refresh = false): Observable<ExtraInfoLoyaltyModel[]> {
    return readKept(this._extraInfo, refresh);
  }

  eraseStorage(): void {
    for (const store of [this._policy, this._faq, this._extraInfo]) store.expire();
  }
}

/** The programme always has topics: a list without any is a failure. */
function topics<Record extends object, Topic extends { orderNo: number }>(
  list: Rows<Record>,
  Model: new (record: Record) => Topic,
): Topic[] {
  const records = rowsOf(list);
  if (!records.length) throw new Error('The reply holds no topics');
  return byOrder(
    records.map((record) => new Model(record)),
    ({ orderNo }) => orderNo,
  );
}
