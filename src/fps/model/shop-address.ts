import { cabinetPath } from '@bank/communication/links/cabinet-path';
import { checkLink } from '@bank/core/links/check-link';

/**
 * Where a shop wants its client back: a site, its own application, or a page of the cabinet. Nothing
 * for what could run in the page.
 */
export function shopAddress(text: string | null | undefined): string | undefined {
  const link = checkLink(text);
  return link?.kind === 'page' ? cabinetPath(link.address) : link?.address;
}
