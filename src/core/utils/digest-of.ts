/** A number below `size` that stands for the text and doesn't show it. */
export function digestOf(text: string, size: number): number {
  let digest = 0;
  for (const sign of text) digest = (digest * 31 + sign.charCodeAt(0)) % size;
  return digest;
}
