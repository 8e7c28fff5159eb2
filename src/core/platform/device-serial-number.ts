import { newGuid } from '../utils/values';

const KEY = 'deviceSerialNumber';

/** The number by which the bank knows this installation: made at the first call, never replaced. */
export function deviceSerialNumber(): string {
  const number = localStorage.getItem(KEY) || newGuid();
  localStorage.setItem(KEY, number);
  return number;
}
