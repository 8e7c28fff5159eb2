import { readPlainKey } from '@bank/core/storage/plain-keys';
import { parseJsonSafe } from '@bank/core/utils/object-utils';

/** The record under a key of local storage; none unless `list` names a list of records in it. */
export function readStoredRecord<Stored>(key: string, list: keyof Stored): Stored | undefined {
  const record = parseJsonSafe(readPlainKey(key)) as Stored | null;
  const entries = record?.[list];
  const isSound = Array.isArray(entries) && entries.every((one) => one && typeof one === 'object');
  return isSound ? (record as Stored) : undefined;
}
