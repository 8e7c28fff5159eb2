/** A part of the application's script, as large as it is for a client. */
export interface Piece {
  size: number;
  /** Those that have to run before it. */
  imports: string[];
}

/** What is fetched together, and how much it matters beside others. */
export interface Fetch {
  pieces: ReadonlySet<string>;
  weight: number;
}

/** Asking for a file costs a client as much time as this many characters of script. */
const REQUEST = 3000;

interface Group extends Piece {
  names: string[];
  /** For each fetch its weight if it needs this group, else 0. */
  weights: Float64Array;
  needs: Set<Group>;
}

/**
 * Lays pieces together into files, so that a client waits for as few of them as possible and gets
 * little that they do not need. No two files ever need each other.
 */
export function groupPieces(pieces: ReadonlyMap<string, Piece>, fetches: Fetch[]): string[][] {
  const groups = new Map<string, Group>();
  for (const [name, { size, imports }] of pieces) {
    const weights = Float64Array.from(fetches, (one) => (one.pieces.has(name) ? one.weight : 0));
    groups.set(name, { names: [name], size, imports, weights, needs: new Set() });
  }
  for (const group of groups.values()) {
    for (const name of group.imports) {
      const needed = groups.get(name);
      if (needed && needed !== group) group.needs.add(needed);
    }
  }

  const all = new Set(groups.values());
  const partners = new Map<Group, { gain: number; with?: Group }>();
  const apart = new Map<Group, Set<Group>>();
  const findPartner = (group: Group) => {
    let best: { gain: number; with?: Group } = { gain: 0 };
    for (const other of all) {
      if (other === group || apart.get(group)?.has(other)) continue;
      const gain = gainOfJoining(group, other);
      if (gain > best.gain) best = { gain, with: other };
    }
    partners.set(group, best);
  };
  for (const group of all) findPartner(group);

  for (;;) {
    let one: Group | undefined;
    let gain = 0;
    for (const [group, best] of partners) if (best.gain > gain) [one, gain] = [group, best.gain];
    const other = one && partners.get(one)?.with;
    if (!one || !other) return [...all].map(({ names }) => names);

    if (needsBetween(one, other) || needsBetween(other, one)) {
      for (const [a, b] of [
        [one, other],
        [other, one],
      ]) {
        apart.set(a, (apart.get(a) ?? new Set()).add(b));
        if (partners.get(a)?.with === b) findPartner(a);
      }
      continue;
    }

    const joined = join(one, other);
    for (const old of [one, other]) {
      all.delete(old);
      partners.delete(old);
    }
    for (const group of all) {
      const first = group.needs.delete(one);
      if (group.needs.delete(other) || first) group.needs.add(joined);
    }
    all.add(joined);
    findPartner(joined);
    for (const [group, best] of partners) {
      if (best.with === one || best.with === other) {
        findPartner(group);
      } else if (group !== joined) {
        const withJoined = gainOfJoining(group, joined);
        if (withJoined > best.gain) partners.set(group, { gain: withJoined, with: joined });
      }
    }
  }
}

/** Requests saved where both are needed, less what is fetched in vain where only one is. */
function gainOfJoining(a: Group, b: Group): number {
  let gain = 0;
  for (let index = 0; index < a.weights.length; index++) {
    const [first, second] = [a.weights[index], b.weights[index]];
    if (first && second) gain += first * REQUEST;
    else gain -= first * b.size + second * a.size;
  }
  return gain;
}

/** Whether one needs the other by way of a third: joined, they and that one would need each other. */
function needsBetween(one: Group, other: Group): boolean {
  const between = new Set(one.needs);
  between.delete(other);
  for (const group of between) {
    if (group.needs.has(other)) return true;
    for (const needed of group.needs) between.add(needed);
  }
  return false;
}

const join = (a: Group, b: Group): Group => {
  const needs = new Set([...a.needs, ...b.needs]);
  needs.delete(a);
  needs.delete(b);
  return {
    names: [...a.names, ...b.names],
    size: a.size + b.size,
    imports: [],
    weights: a.weights.map((weight, index) => weight || b.weights[index]),
    needs,
  };
};
