import { Rows } from '@bank/core/requests/reply-rows';

/** A rule of a reading: "min", "max" or "repeat". */
interface ReadingRule {
  Name?: string;
  /** Whether it holds. */
  Validate?: boolean;
  /** A number with a decimal point. */
  Result?: string;
  /** What is said of a repeated reading. */
  Text?: string;
}

export interface MeterWidget {
  id?: string;
  Picture?: string;
  Name?: string;
  Title1?: string;
  Title2?: string;
  /** Hexadecimal digits. */
  ColorTitle2?: string;
}

/** One meter, as the bank describes it. */
export interface MeterCounterInfo {
  Account?: string;
  Widget?: MeterWidget;
  InputFields?: {
    /** The reading. */
    FieldLeft?: { Name?: string; Validate?: Rows<ReadingRule> };
    /** What has been used since the previous one. */
    FieldRight?: { Name?: string };
  };
  /** The previous reading. */
  Field?: { Title?: string; Text?: string | null };
}

export interface HouseBanner {
  Picture?: string;
  Text?: string;
  NameHyperButton?: string;
}

/** The meters of one service: what one page of readings shows. */
export interface CounterGroupInfo {
  ForInList: string | number;
  Header?: { mobile?: string };
  /** `Action` goes back to the bank with each reading. */
  Buttons?: { TextButton?: string; Action?: string };
  Counters?: Rows<MeterCounterInfo>;
  /** What is asked before only some of the readings are sent. */
  Message?: { Text?: string; TextButton?: string };
  MessageAlert?: string;
  BannerPay?: HouseBanner;
  /** The meters are shown paler. */
  Clarity?: boolean;
}

export interface HouseProfileItem {
  Type?: 'InProfileTitle' | 'InProfileButton';
  NameButton?: string;
  NameTitle?: string;
  Message?: string;
  /** Hexadecimal digits. */
  ColorMessage?: string;
  Picture?: string;
  /** A tap does something. */
  ActiveButton?: boolean;
  Visible?: boolean;
  /** "pay", or a text with "counter" in it. */
  Action?: string;
  /** Its place; for meters also the `ForInList` of their group. */
  InList?: number;
}

export interface HouseProfile {
  PictureFon?: string;
  InterfaceProfile?: Rows<HouseProfileItem>;
  InterfaceCounters?: Rows<CounterGroupInfo>;
}

/** A reading on its way to the bank, for the window of its result. */
export interface SentReadingCard {
  widget?: MeterWidget;
  field: { title: string; val: number };
}
