/**
 * The address of a partner's shop with the client's mark, by which the shop confirms the purchase.
 * The rest stays as the partner wrote it: an address that is encoded anew may lead elsewhere.
 */
export function markedShopLink(link: string, customerId: string): string {
  const [, address, anchor] = /^([^#]*)(.*)$/s.exec(link) ?? ['', link, ''];
  const separator = !address.includes('?') ? '?' : /[?&]$/.test(address) ? '' : '&';
  return `${address}${separator}subid=${encodeURIComponent(customerId)}${anchor}`;
}

/** Partners also write their site as "shop.ru". */
export function withScheme(link: string): string {
  const written = link.trim();
  // "shop.ru:8080" begins with a host.
  return /^[a-z][a-z\d+-]*:/i.test(written) ? written : `https://${written.replace(/^\/+/, '')}`;
}
