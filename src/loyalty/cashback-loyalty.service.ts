import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { catchError, concat, map, Observable, of, switchMap, tap, timer } from 'rxjs';
import { FetchOnce, fetchOnce } from '@bank/core/reactive/fetch-once';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { afterOrder } from '@bank/core/requests/after-order';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { Environment } from '@bank/core/settings/environment';
import { AdditionalInfoFaqService } from './additional-info-faq.service';
import {
  CashbackResultStatus,
  inPlainWords,
  LOYALTY_FAILURE,
  LOYALTY_PROGRAM,
  LoyaltyCalls,
  readKept,
} from './loyalty-calls';
import {
  BonusFlow,
  BonusHistoryEntryModel,
  BonusHistoryEntryRecord,
  BonusHistoryPage,
  BonusIconRecord,
} from './model/bonus-history-entry-model';
import { BonusInfoModel, BonusInfoRecord } from './model/bonus-info-model';
import { BonusOperationModel, BonusOperationRecord } from './model/bonus-operation-model';
import {
  CardCashbackDetailModel,
  CardCashbackDetailRecord,
} from './model/card-cashback-detail-model';
import {
  CardCashbackOptionModel,
  CardCashbackOptionRecord,
} from './model/card-cashback-option-model';
import { CashbackCategoryModel, CashbackCategoryRecord } from './model/cashback-category-model';
import {
  CashbackClientInfoModel,
  CashbackClientInfoRecord,
  readStanding,
  UnavailableStanding,
} from './model/cashback-client-info-model';
import { ConvertRateInfo, ConvertRateModel, ConvertRateRecord } from './model/convert-rate-model';

/** Names an account's cashback, or that of one card on it. */
export interface CashbackAccountKey {
  account: string;
  segment: string;
  hashPan?: string;
}

export interface ConvertBonusDto {
  /** Of the account to credit. */
  ACCTNO: string;
  BONUS: number;
  /** In roubles. */
  SUM: number;
}

export interface BonusHistoryQuery {
  /** YYYY-MM-DD */
  dateRange: { from: string; to: string };
  bonusFlowType: BonusFlow;
  /** The place of the first entry wanted, from 1; none for the first page. */
  nextPages?: number;
}

export interface BonusStatementQuery {
  /** Of a card: its account. */
  accountNo?: string;
  /** Left out for an account. */
  hashPan?: string;
  /** YYYY-MM-DD */
  dateFrom: string;
  dateTo: string;
}

/** A message of the programme; its texts are markup. */
export interface PromoNotifyRecord {
  title?: string;
  text_value?: string;
  /** A data address. */
  logo_base64?: string;
}

/**
 * The cashback side of the loyalty service. What changes rarely is kept for the session; `refresh`
 * asks the bank again and, when that fails, leaves what is kept. Its reads fail with a plain text.
 */
@Service()
export class CashbackLoyaltyService {
  readonly ERROR_MESSAGE = LOYALTY_FAILURE;

  private readonly _calls = inject(LoyaltyCalls);
  private readonly _bank = inject(BankCalls);
  private readonly _helpTexts = inject(AdditionalInfoFaqService);
  private readonly _injector = inject(Injector);
  private _lastStanding?: CashbackClientInfoModel;
  private readonly _standing = fetchOnce(
    () =>
      concat(
        this._calls.read<CashbackClientInfoRecord>('client', 'get_client_info', {
          program_id: LOYALTY_PROGRAM,
          app_version: Environment.appVersion,
        }),
        // No answer is a failure, too. On the next turn, since the end of a session cuts requests first.
        timer(0).pipe(map(() => undefined)),
      ),
    readStanding,
  );
  private readonly _bonusInfo = fetchOnce(
    () => this._calls.read<BonusInfoRecord>('convert', 'get_bonus'),
    (record) => new BonusInfoModel(record),
  );
  private readonly _cardOptions = fetchOnce(
    () =>
      this._calls.read<{ card_options?: Rows<CardCashbackOptionRecord> }>(
        'card',
        'get_card_option',
      ),
    (reply) => CardCashbackOptionModel.prepareData(reply.card_options),
  );
  private readonly _icons = fetchOnce(
    () => this._calls.read<{ logos?: Rows<BonusIconRecord> }>('bonus_history', 'get_logos'),
    (reply) => rowsOf(reply.logos),
  );
  private readonly _details = new Map<string, FetchOnce<CardCashbackDetailModel>>();

  constructor() {
    onSessionEnd(() => {
      this._lastStanding = undefined;
      this._details.clear();
    });
  }

  /** Asks for the client's standing, so that whoever needs it finds it. */
  initLoyaltyInfo(): Observable<void> {
    return this.getCashbackClientInfo(true).pipe(map(() => undefined));
  }

  /** Whether the client takes part. Never fails: without an answer, the last one counts, or a no with its reason. */
  getCashbackClientInfo(refresh = false): Observable<CashbackClientInfoModel> {
    return (refresh ? this._standing.renew() : this._standing.read()).pipe(
      tap((standing) => (this._lastStanding = standing)),
      catchError(() => of(this._lastStanding ?? UnavailableStanding)),
    );
  }

  /** A client who takes no part has none, and the bank is not asked. */
  getBonusInfo(refresh = false): Observable<BonusInfoModel> {
    return this.getCashbackClientInfo().pipe(
      switchMap(({ IsValidClient }) =>
        IsValidClient ? readKept(this._bonusInfo, refresh) : of(new BonusInfoModel()),
      ),
    );
  }

  /** By account; nothing when there is none. */
  getCardOption(refresh = false): Observable<CardCashbackOptionModel[] | undefined> {
    return readKept(this._cardOptions, refresh);
  }

  getDetailCardOption(
    key: CashbackAccountKey,
    refresh = false,
  ): Observable<CardCashbackDetailModel> {
    const name = JSON.stringify([key.account, key.segment, key.hashPan]);
    const detail = this._details.get(name) ?? this._detailOf(key);
    this._details.set(name, detail);
    return readKept(detail, refresh);
  }

  /** The categories that the account may take; nothing when there is none. */
  getAviableToSetCategory(
    key: CashbackAccountKey,
  ): Observable<CashbackCategoryModel[] | undefined> {
    interface Reply {
      increased_categories?: Rows<CashbackCategoryRecord>;
    }
    return this._calls.read<Reply>('card', 'get_increased_categories', payloadOf(key)).pipe(
      map((reply) => CashbackCategoryModel.prepareData(reply.increased_categories)),
      inPlainWords(),
    );
  }

  /** An order. It fails only when its outcome is unknown. */
  setCategory(
    key: CashbackAccountKey,
    categoryId: CashbackCategoryModel['CategoryId'],
  ): Observable<CashbackResultStatus> {
    const payload = { ...payloadOf(key), category_id: categoryId };
    return afterOrder(this._calls.order('card', 'set_category', payload), () => {
      this._cardOptions.forget();
      this._forgetDetails();
    });
  }

  getConvertRate(): Observable<ConvertRateInfo> {
    interface Reply {
      get_convert_rate: { convert_rates?: Rows<ConvertRateRecord>; descr?: string };
    }
    return this._calls.read<Reply>('convert', 'get_convert_rate').pipe(
      map((reply) => reply.get_convert_rate),
      map(({ convert_rates, descr }) => ({
        ConvertRate: ConvertRateModel.prepareData(convert_rates),
        Descr: descr,
      })),
      inPlainWords(),
    );
  }

  /** An order. It fails only when its outcome is unknown. */
  convertBonus({ ACCTNO, BONUS, SUM }: ConvertBonusDto): Observable<CashbackResultStatus> {
    const payload = { acct_no: ACCTNO, bonus: BONUS, sum: SUM };
    return afterOrder(this._calls.order('convert', 'convert_bonus', payload), () =>
      this._bonusInfo.forget(),
    );
  }

  getCashbackHistory(query: BonusHistoryQuery): Observable<BonusHistoryPage> {
    interface Reply {
      total_bonus_profit?: number;
      period_bonus_profit?: number;
      has_more?: boolean;
      bonus_entries?: Rows<BonusHistoryEntryRecord>;
    }
    const payload = {
      date_from: query.dateRange.from,
      date_to: query.dateRange.to,
      filter_type: query.bonusFlowType,
      index_from: query.nextPages,
    };
    return this._calls.read<Reply>('bonus_history', 'get_bonus_statement', payload).pipe(
      map((page) => ({
        AllEarnedBonus: page.total_bonus_profit ?? 0,
        PeriodEarnedBonus: page.period_bonus_profit ?? 0,
        HasNext: !!page.has_more,
        Operations: BonusHistoryEntryModel.prepareData(page.bonus_entries) ?? [],
      })),
      inPlainWords(),
    );
  }

  getCashbackHistoryIcon(): Observable<BonusIconRecord[]> {
    return readKept(this._icons).pipe(tap((icons) => icons.length || this._icons.expire()));
  }

  /** The bonuses of one card's or account's operations in a period. */
  getBonusStatementHistory(query: BonusStatementQuery): Observable<BonusOperationModel[]> {
    const payload = {
      account_no: query.accountNo,
      card_hash_pan: query.hashPan,
      date_from: query.dateFrom,
      date_to: query.dateTo,
    };
    interface Reply {
      bonus_statement?: Rows<BonusOperationRecord>;
    }
    return this._calls.read<Reply>('operation', 'get_bonus_statement', payload).pipe(
      map((reply) => BonusOperationModel.prepareData(reply.bonus_statement) ?? []),
      inPlainWords(),
    );
  }

  /** The programme's messages to the client. A failure comes as it is. */
  getPromoNotify(): Observable<PromoNotifyRecord[]> {
    return this._calls
      .read<{ get_notify?: Rows<PromoNotifyRecord> }>('notify', 'get_notify', {
        clientId: this._bank.CustomerId,
      })
      .pipe(map((reply) => rowsOf(reply.get_notify)));
  }

  /** Lets go of the details and the help texts, for pull-to-refresh. */
  resetNestedStorages(): void {
    this._forgetDetails();
    this._helpTexts.eraseStorage();
  }

  private _forgetDetails(): void {
    for (const detail of this._details.values()) detail.forget();
  }

  private _detailOf(key: CashbackAccountKey): FetchOnce<CardCashbackDetailModel> {
    interface Reply {
      detail_card_options: CardCashbackDetailRecord;
    }
    return runInInjectionContext(this._injector, () =>
      fetchOnce(
        () => this._calls.read<Reply>('card', 'get_detail_card_option', payloadOf(key)),
        (reply) => new CardCashbackDetailModel(reply.detail_card_options),
      ),
    );
  }
}

/** `hashPan` stays out of the request when there is none. */
function payloadOf({ account, segment, hashPan }: CashbackAccountKey) {
  return { acct_no: account, segment, card_pan_hash: hashPan };
}
