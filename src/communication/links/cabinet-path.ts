import { checkLink } from '@bank/core/links/check-link';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';

/** The word that an ad link carries in place of a path to the loyalty programme. */
export const LOYALTY = 'loyalty';

/** Whether a path, with or without its first slash, names a page of the cabinet. */
export function leadsIntoCabinet(path: string): boolean {
  const link = checkLink(path, '/');
  return link?.kind === 'page' && isInCabinet(link.path);
}

/**
 * The page that a path from a message may open: one of the cabinet, else its main page, and never
 * with the mark that pays without asking.
 */
export function cabinetPath(path: string | undefined): string {
  const link = checkLink(path, '/');
  if (link?.kind !== 'page' || !isInCabinet(link.path)) return '/cabinet';
  // The router reads no "..", and stops at a bracket: the address as written must lie inside too.
  if (isInCabinet(link.address) && !link.query.has('instantPay')) return link.address;
  link.query.delete('instantPay');
  const query = link.query.toString();
  return query ? `${link.path}?${query}` : link.path;
}
