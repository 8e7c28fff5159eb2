/** A link in the bank's own scheme, or any other, as the address of a site. A text without a scheme stays as it is. */
export const httpsLink = (code: string): string =>
  code.replace(/^\s*[a-z][a-z\d+.-]*:(?=\/\/)/i, 'https:');
