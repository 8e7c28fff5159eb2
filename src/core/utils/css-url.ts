/** The address of a picture for a style. No sign of it can end the text that it stands in. */
export function cssUrl(address: string | null | undefined): string | null {
  return address ? `url("${address.replace(/["\\\s]/g, encodeURIComponent)}")` : null;
}
