/** Whether an address lies in the signed-in area. */
export function isInCabinet(url: string): boolean {
  return /^\/cabinet($|[/?#;])/.test(url);
}
