/*
 * Turns the bank's records of cards on offer into models that keep the bank's own field names.
 * Offices and tariffs always end up as arrays of new objects, while the other fields are passed on
 * as they came.
 */
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** An office that hands the card out. */
export interface CardProductBranchModel {
  CODE?: string;
  NAME?: string;
}

export interface CardProductTariffModel {
  AMOUNT?: number | string;
  NAME?: string;
}

export interface CardProductRecord {
  BRANCHPARTS?: Rows<CardProductBranchModel>;
  TARIF?: Rows<CardProductTariffModel>;
  CARDPRODUCT?: string;
  DESCRIPTION?: string;
  INSURANCE?: unknown;
  LOGO?: string;
  NAME?: string;
  OFFER?: string;
  PHOTO?: string;
}

/** A card that a client can order. */
export class CardProductModel {
  readonly BRANCHPARTS: CardProductBranchModel[];
  readonly TARIF: CardProductTariffModel[];
  readonly CARDPRODUCT?: string;
  readonly DESCRIPTION?: string;
  readonly INSURANCE?: unknown;
  readonly LOGO?: string;
  readonly NAME?: string;
  readonly OFFER?: string;
  readonly PHOTO?: string;

  constructor(record: CardProductRecord) {
    // Picking the fields by name keeps anything else in a row out of the model.
    this.BRANCHPARTS = rowsOf(record.BRANCHPARTS).map(({ CODE, NAME }) => ({ CODE, NAME }));
    this.TARIF = rowsOf(record.TARIF).map(({ AMOUNT, NAME }) => ({ AMOUNT, NAME }));
    this.CARDPRODUCT = record.CARDPRODUCT;
    this.DESCRIPTION = record.DESCRIPTION;
    // Handed over by reference, so an object here is shared with the record.
    this.INSURANCE = record.INSURANCE;
    this.LOGO = record.LOGO;
    this.NAME = record.NAME;
    this.OFFER = record.OFFER;
    this.PHOTO = record.PHOTO;
  }

  static prepareData(
    records?: readonly CardProductRecord[] | null,
  ): CardProductModel[] | undefined {
    // Missing records give undefined and an empty list gives an empty list, so a caller can tell
    // the two apart.
    return records?.map((record) => new CardProductModel(record));
  }
}
