/** A list as it is, any other value as a list of one, a missing, empty, zero or false one as no entries. */
export function toArray<T>(value: T | readonly T[] | null | undefined): T[] {
  if (Array.isArray(value)) return value;
  return value ? [value as T] : [];
}

/** A list as it is, any other object as a list of one, everything else as no entries. */
export function toArrayIfObject<T>(value: T | readonly T[] | string | null | undefined): T[] {
  if (Array.isArray(value)) return value;
  return value && typeof value === 'object' ? [value as T] : [];
}

/** The object, nested anywhere inside, that owns the key: the outer one first, then depth first. */
export function findObjectWithKey(
  source: unknown,
  key: string | null | undefined,
): Record<string, unknown> | null {
  if (typeof source !== 'object' || source === null) return null;
  if (!key || Object.hasOwn(source, key)) return source as Record<string, unknown>;
  for (const value of Object.values(source)) {
    const found = findObjectWithKey(value, key);
    if (found) return found;
  }
  return null;
}

/**
 * Turns the members whose names match a pattern into lists, at every depth. A tree read from XML
 * has a single object where its source held one entry, and an empty object where it held none.
 * The source stays as it is.
 */
export function normalizeXmlArrays(source: object, patterns: readonly RegExp[]): unknown {
  const members = Object.entries(source);
  if (members.length === 0) return [];
  const normalize = (value: unknown): unknown =>
    typeof value === 'object' && value !== null ? normalizeXmlArrays(value, patterns) : value;
  const matched = members.filter(([name]) => patterns.some((pattern) => name.search(pattern) >= 0));
  if (matched.length > 0) return matched.map(([, value]) => normalize(value));
  return Array.isArray(source)
    ? source.map(normalize)
    : Object.fromEntries(members.map(([name, value]) => [name, normalize(value)]));
}

/** The value of a JSON text, or the input itself when it is none. */
export function parseJsonSafe(text: unknown): unknown {
  try {
    return JSON.parse(text as string);
  } catch {
    return text;
  }
}

/** The JSON text of a value, or "null" when it refers to itself; a value without a JSON form gives no text. */
export function stringifySafe(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch {
    return 'null';
  }
}
