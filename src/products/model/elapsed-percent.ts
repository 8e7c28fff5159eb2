/**
 * How much of a term has passed, in whole per cent, as text. Below 0 before its start, above 100
 * after its end, and no number without both dates: whoever draws a line from it clips it.
 */
export function elapsedPercent(start?: Date | null, end?: Date | null): string {
  const [from, to] = [start?.getTime() ?? NaN, end?.getTime() ?? NaN];
  const share = (100 * (Date.now() - from)) / (to - from);
  return String(Math.sign(share) * Math.round(Math.abs(share)));
}
