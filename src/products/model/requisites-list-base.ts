import { toArray } from '@bank/core/utils/object-utils';

export interface RequisitesRow {
  /** The label. */
  text: string;
  /** The requisite's key. */
  title: string;
  canCopy: boolean;
  value: string[];
  show: boolean;
}

/** A row before it is known whether the bank has anything for it. */
export type Requisite = readonly [
  text: string,
  title: string,
  value: string | readonly string[] | undefined,
  canCopy?: boolean,
];

/** The base of the requisites of accounts and cards: the rows that have a value, in their order. */
export abstract class RequisitesListBase {
  readonly Items: RequisitesRow[];

  constructor(requisites: readonly Requisite[]) {
    this.Items = requisites
      .map(([text, title, value, canCopy = false]) => ({
        text,
        title,
        canCopy,
        value: toArray<string>(value),
        show: !!value,
      }))
      .filter(({ value }) => value.length > 0);
  }

  getItems(): RequisitesRow[] {
    return this.Items;
  }

  /** For a message: each label over its value, with an empty line after every value. */
  asText(): string {
    return this.Items.map(({ text, value }) => {
      const values = text.includes('Банки-корреспонденты') ? value : [value.join(',')];
      return `${text}\r\n${values.map((line) => `${line}\r\n\n`).join('')}`;
    }).join('');
  }
}
