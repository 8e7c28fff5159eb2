/**
 * A product's name in a list of several. The bank calls many accounts alike: these also show the
 * end of their number.
 */
export function nameAmong(
  names: readonly (string | undefined)[],
  name = '',
  number?: string,
): string {
  const isAlone = names.indexOf(name) === names.lastIndexOf(name);
  return isAlone || !number ? name : `${name} *${number.slice(-4)}`;
}
