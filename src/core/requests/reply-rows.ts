import { toArrayIfObject } from '../utils/object-utils';
import { isEmpty } from '../utils/values';

/** A list in a reply: the bank leaves an empty one out and may send a single row without its list, or an empty object for "none". */
export type Rows<Row> = readonly Row[] | Row | null | undefined;

/** The rows as a list. A list that holds nothing but an empty place has none. */
export function rowsOf<Row extends object>(rows: Rows<Row>): Row[] {
  return toArrayIfObject<Row>(isEmpty(rows) ? null : rows).filter(Boolean);
}
