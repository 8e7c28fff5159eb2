import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export type LimitTokenType = 'plastic_card' | 'virtual_card';

export interface CardLimitPeriodModel {
  DayOfPeriod?: number | string;
  Max?: number | string;
  PeriodType?: string;
  ResetDateTime?: string;
}

export interface CardLimitRecord {
  Pid?: { Id?: string | number };
  Properties?: {
    Title?: string;
    EditAllowed?: boolean;
    IsRegional?: boolean;
    IsSaved?: boolean;
    Type?: string;
    /** The most that the client may set. */
    MaxUpperBound?: number | string | null;
    /** Spent in the present period. */
    Current?: number | string;
    Permanent?: { Properties?: CardLimitPeriodModel };
    Temporary?: { Properties?: CardLimitPeriodModel };
  };
}

/** One limit of a card. Its amounts are roubles: the record names no currency. */
export class CardLimitItemModel {
  readonly Id?: string | number;
  readonly Title?: string;
  readonly EditAllowed?: boolean;
  readonly IsRegional?: boolean;
  readonly IsSaved?: boolean;
  readonly Type?: string;
  readonly MaxUpperBound?: number | string | null;
  readonly Current?: number | string;
  readonly Permanent: CardLimitPeriodModel | null;
  readonly Temporary: CardLimitPeriodModel | null;

  constructor({ Pid, Properties = {} }: CardLimitRecord) {
    this.Id = Pid?.Id;
    this.Title = Properties.Title;
    this.EditAllowed = Properties.EditAllowed;
    this.IsRegional = Properties.IsRegional;
    this.IsSaved = Properties.IsSaved;
    this.Type = Properties.Type;
    this.MaxUpperBound = Properties.MaxUpperBound;
    this.Current = Properties.Current;
    this.Permanent = Properties.Permanent?.Properties ?? null;
    this.Temporary = Properties.Temporary?.Properties ?? null;
  }
}

export class CardLimitListModel {
  readonly Item: CardLimitItemModel[];

  constructor(
    /** The card's. */
    readonly Id: string,
    records: Rows<CardLimitRecord>,
  ) {
    this.Item = rowsOf(records).map((record) => new CardLimitItemModel(record));
  }
}

export interface CardLimitChange {
  TokenType?: string;
  TokenId?: string;
  Pan?: string;
  LimitId?: string | number;
  LimitType?: string;
  Max?: string;
  PeriodType?: string;
  DayOfPeriod?: string;
  ResetDateTime?: string;
  Unlimited?: boolean;
}

/** The platform wants a time of reset also for a limit that has none. */
const FAR_RESET = '2035-11-06T00:00:00+05:00';

export class CardLimitSaveModel {
  constructor(private readonly _change: CardLimitChange) {}

  /** The mixed cases are the platform's. */
  toDto(): Record<string, unknown> {
    const { TokenType, TokenId, Pan, ResetDateTime, Unlimited, ...limit } = this._change;
    const named = Object.entries({ tokenType: TokenType, tokenId: TokenId, pan: Pan, ...limit });
    return {
      ...Object.fromEntries(named.filter(([, value]) => (value ?? '') !== '')),
      ResetDateTime: ResetDateTime || FAR_RESET,
      Unlimited,
    };
  }
}

/** The card in the address of its limits: its kind and its hashed number, joined by a hyphen. */
export function readLimitCard(id: string): { tokenId: string; tokenType: LimitTokenType } {
  const [kind, tokenId = ''] = id.split('-');
  return { tokenId, tokenType: kind === 'plastic' ? 'plastic_card' : 'virtual_card' };
}
