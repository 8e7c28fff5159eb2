import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { transferKind } from '@bank/operations/transfer-kinds';
import { SmartSearchItem, TEMPLATE_KEY } from './smart-search-item';

/** Below every match in a name. */
const BY_KIND = -1;

/** What is compared here: blanks don't count, either. */
export function processString(text: string | null | undefined): string {
  return normalizeForSearch(text).replaceAll(' ', '');
}

/** Of folded texts: 1 for a match at either end, less for one in between, -1 for none. */
export function compareStrings(text: string, query: string): number {
  if (!query) return 0;
  const offset = text.indexOf(query);
  if (offset < 0) return -1;
  return offset ? offset / (text.length - query.length) : 1;
}

/** Whether the field holds the folded query; the entry then has its `Similarity`. */
export function processSearchItem(
  item: SmartSearchItem,
  field: string | undefined,
  query: string,
  isPrefix = false,
): boolean {
  const text = processString(field);
  if (!text || !(isPrefix ? text.startsWith(query) : text.includes(query))) return false;
  item.Similarity = compareStrings(text, query);
  return true;
}

export function transferTypeSearch(item: SmartSearchItem, query: string): boolean {
  if (!processString(transferKind(item.TransferType)?.name).includes(query)) return false;
  item.Similarity = BY_KIND;
  return true;
}

export function matches(item: SmartSearchItem, query: string): boolean {
  const holds = (field: string | undefined, isPrefix = false): boolean =>
    processSearchItem(item, field, query, isPrefix);
  if (holds(item.Title)) return true;
  return item.Key === TEMPLATE_KEY
    ? transferTypeSearch(item, query) ||
        holds(item.Vendor?.ParentTitle) ||
        holds(item.Vendor?.Title)
    : holds(item.AccountNumber, true) || holds(item.MainAttribute);
}
