/** Above 0 when the first version ("1.4.85") is the later one, 0 when they are the same, below 0 when it is the earlier one. */
export function compareAppVersions(first: string, second: string): number {
  const [a, b] = [first, second].map((version) => version.split('.').map(Number.parseFloat));
  for (let place = 0; place < Math.max(a.length, b.length); place++) {
    const difference = (a[place] || 0) - (b[place] || 0);
    if (difference) return difference;
  }
  return 0;
}
