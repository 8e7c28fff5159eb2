/*
 * Reads the records of the loan showcase into models, one for each record; entries with `Show`
 * false are kept for the caller to filter.
 */
import { resourcePicture } from '@bank/core/requests/resource-picture';

export interface CreditOfferRecord {
  id?: string;
  title?: string;
  directiontitle?: string;
  description?: string;
  img?: string;
  show?: string | number | boolean;
}

/** An entry of the bank's showcase of loans. */
export class CreditOfferModel {
  readonly Id?: string;
  readonly Title?: string;
  readonly DirectionTitle?: string;
  readonly Description?: string;
  /** The value of a background in a style. */
  readonly Img?: string;
  readonly Show: boolean;

  constructor(record: CreditOfferRecord) {
    this.Id = record.id;
    this.Title = record.title;
    this.DirectionTitle = record.directiontitle;
    this.Description = record.description;
    this.Img = resourcePicture(record.img);
    // Text counts only when it is exactly `true`, since the string `false` would be truthy.
    // Numbers and booleans go by truthiness, and a missing value hides the offer.
    this.Show = typeof record.show === 'string' ? record.show === 'true' : !!record.show;
  }

  static prepareData(
    records?: readonly CreditOfferRecord[] | null,
  ): CreditOfferModel[] | undefined {
    // A missing list gives undefined, not an empty array.
    return records?.map((record) => new CreditOfferModel(record));
  }
}
