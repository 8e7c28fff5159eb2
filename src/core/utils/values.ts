import { buffer, connect, debounceTime, filter, Observable } from 'rxjs';

export function isNil(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}

/** True for a missing value, a text or list of length 0, a number, a boolean and an object without own keys. */
export function isEmpty(value: unknown): boolean {
  if (isNil(value)) return true;
  const { length } = value as { length?: unknown };
  if (typeof length === 'number') return length === 0;
  return typeof value !== 'object' || Object.keys(value).length === 0;
}

/** Lays the source's own fields over the target's and returns the target. */
export function assignProps<Target extends object, Source extends object>(
  target: Target,
  source: Source | null | undefined,
): Target & Source {
  return Object.assign(target, source);
}

/** 32 random hexadecimal digits in five groups. It names elements and carries no security. */
export function newGuid(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

/** Collects the values of a stream and delivers them as one list after each quiet time. */
export function bufferByDebounce<T>(source: Observable<T>, quiet: number): Observable<T[]> {
  return source.pipe(
    connect((values) => values.pipe(buffer(values.pipe(debounceTime(quiet))))),
    filter((list) => list.length > 0),
  );
}
