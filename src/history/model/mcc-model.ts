/**
 * Turns a raw record of a merchant category into a model whose code is a string, empty when
 * absent.
 */
export interface MccRecord {
  id?: string | number;
  code?: string | number;
  title?: string;
}

/** One category of merchants. */
export class MccModel {
  readonly Id?: string | number;
  /** Four digits. */
  readonly Code: string;
  readonly Title?: string;

  constructor(record: MccRecord) {
    this.Id = record.id;
    this.Code = String(record.code ?? '');
    this.Title = record.title;
  }
}
