import { resourcePicture } from '@bank/core/requests/resource-picture';

export interface CardTypeRecord {
  id?: string | number;
  title?: string;
  subtitle?: string;
  /** A path on the bank's server. */
  img?: string;
  url?: string;
  show?: boolean | string;
}

/** A kind of card, as the first step of an order offers it. */
export class CardTypeItemModel {
  readonly id?: string | number;
  readonly title?: string;
  readonly subtitle?: string;
  /** The value of a background in a style. */
  readonly img?: string;
  readonly url?: string;
  readonly show?: boolean | string;

  constructor(record: CardTypeRecord) {
    this.id = record.id;
    this.title = record.title;
    this.subtitle = record.subtitle;
    this.img = resourcePicture(record.img);
    this.url = record.url;
    this.show = record.show;
  }

  static prepareData(records?: readonly CardTypeRecord[]): CardTypeItemModel[] | undefined {
    return records?.length ? records.map((record) => new CardTypeItemModel(record)) : undefined;
  }
}

export interface CardReleaseTimeRecord {
  id?: string | number;
  type?: string;
  text?: string;
}

/** How long a type of card takes to be made. */
export class CardReleaseTimeModel {
  readonly id?: string | number;
  readonly type?: string;
  readonly text?: string;

  constructor(record: CardReleaseTimeRecord) {
    this.id = record.id;
    this.type = record.type;
    this.text = record.text;
  }

  static prepareData(
    records?: readonly CardReleaseTimeRecord[],
  ): CardReleaseTimeModel[] | undefined {
    return records?.length ? records.map((record) => new CardReleaseTimeModel(record)) : undefined;
  }
}

/** What the form of a school card writes its values into. */
export class SchoolCardRequestModel {
  [field: string]: unknown;
}
