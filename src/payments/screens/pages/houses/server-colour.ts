/** A colour that the bank gives as hexadecimal digits; anything else leaves the usual one. */
export const colourOf = (digits: string | undefined): string | null =>
  /^([\da-f]{3}|[\da-f]{6})$/i.test(digits ?? '') ? `#${digits}` : null;
