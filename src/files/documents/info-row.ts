/** A labelled line of details or requisites, as far as documents read it. */
export interface PrintableRow {
  /** The label. */
  text: string;
  value: readonly (string | null | undefined)[];
  /** Printed in place of the values. */
  printableValue?: string | null;
  show?: boolean;
}

export function shownRows(rows: readonly PrintableRow[] | null | undefined): PrintableRow[] {
  return rows?.filter(({ show }) => show) ?? [];
}

export function printedValue({ printableValue, value }: PrintableRow): string {
  return printableValue || value.join('\n\n');
}
