import { resourcePicture } from '@bank/core/requests/resource-picture';

export interface PersonalOfferRecord {
  OFFER_ID: string | number;
  OFFER_TYPE?: string;
  CREDIT_PROGRAM?: string | number;
  CREDIT_SUM?: number;
  CREDIT_PERIOD?: number;
  CREDIT_RATE?: number;
  TITLE?: string;
  SUBTITLE?: string;
  COLOR?: string;
  COLOR_S?: string;
  LOGO?: string;
  LOGO_S?: string;
}

/** A loan that the bank offers to this client. */
export class PersonalOfferModel {
  readonly offerId: string | number;
  readonly offerType?: string;
  /** Without one the offer leads nowhere. */
  readonly creditProgram?: string | number;
  readonly creditSum?: number;
  readonly creditPeriod?: number;
  readonly creditRate?: number;
  /** Both are markup. */
  readonly title?: string;
  readonly subtitle?: string;
  /** What ends in `_s` is for the small banner; pictures are values for `background-image`. */
  readonly color?: string;
  readonly color_s?: string;
  readonly logo: string | null;
  readonly logo_s: string | null;

  constructor(record: PersonalOfferRecord) {
    this.offerId = record.OFFER_ID;
    this.offerType = record.OFFER_TYPE;
    this.creditProgram = record.CREDIT_PROGRAM;
    this.creditSum = record.CREDIT_SUM;
    this.creditPeriod = record.CREDIT_PERIOD;
    this.creditRate = record.CREDIT_RATE;
    this.title = record.TITLE;
    this.subtitle = record.SUBTITLE;
    this.color = record.COLOR;
    this.color_s = record.COLOR_S;
    this.logo = resourcePicture(record.LOGO) ?? null;
    this.logo_s = resourcePicture(record.LOGO_S) ?? null;
  }
}
