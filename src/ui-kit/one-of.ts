/** Reads an input by a list of names: any other one is a programming error, and is raised. */
export function oneOf<T extends string>(names: readonly T[]): (value: `${T}`) => T {
  return (value) => {
    const known = names.find((name) => name === value);
    if (!known) throw new Error();
    return known;
  };
}
