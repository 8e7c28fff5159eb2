import { readPlainKey, writePlainKey } from '../storage/plain-keys';
import { newGuid } from '../utils/values';

const KEY = 'deviceSerialNumber';

/** The number by which the bank knows this installation: made at the first call, never replaced. */
export function deviceSerialNumber(): string {
  const number = readPlainKey(KEY) || newGuid();
  writePlainKey(KEY, number);
  return number;
}
