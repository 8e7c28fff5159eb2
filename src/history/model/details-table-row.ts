/** One labelled row of an operation's details, on a screen or in a receipt. */
export interface DetailsTableRow {
  text: string;
  /** The lines of the value; none when there is no value. */
  value: string[];
  show: boolean;
  /** The value is an amount. */
  currency?: boolean;
  cssClass?: string;
  /** What a receipt prints in place of the lines. */
  printableValue?: string;
}

/** An attribute of a payment, or a requisite under its caption. */
export interface NameValue {
  Name: string;
  Value: string;
}

export type RowValue = string | number | null | undefined;

/** A row that is shown when it has a value, unless `show` says more. */
export function tableRow(
  text: string,
  value: RowValue,
  show: boolean | string = true,
  looks?: Pick<DetailsTableRow, 'currency' | 'cssClass' | 'printableValue'>,
): DetailsTableRow {
  return { text, value: value ? [String(value)] : [], show: !!value && !!show, ...looks };
}

export function hasValue({ value }: DetailsTableRow): boolean {
  return value.length > 0;
}

/** The server writes "empty" for some of the texts that it doesn't have. */
export function withoutEmpty(text: string | null | undefined): string {
  return !text || text === 'empty' ? '' : text;
}

/** A star and the last four characters of a card's number. */
export function shortPan(pan: string | null | undefined): string | undefined {
  return pan ? `*${pan.slice(-4)}` : undefined;
}

/** The entries of a map of attributes, in its order. */
export function pairsOf(attributes: Readonly<Record<string, string>> | undefined): NameValue[] {
  return Object.entries(attributes ?? {}).map(([Name, Value]) => ({ Name, Value }));
}
