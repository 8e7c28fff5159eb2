import { parseByPattern } from '@bank/core/dates/read-date';

/** The local midnight, in milliseconds, of the day "DD.MM.YY" by which the bank names an edition. */
export function readUpdateTime(text: string | undefined): number | undefined {
  return text ? parseByPattern(text, 'DD.MM.YY')?.getTime() : undefined;
}
