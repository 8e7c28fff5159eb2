import { isOutsideAddress } from '@bank/device/outside-address';

/** The bank's own scheme: "bank" and its member identifier in the Faster Payments System. */
export const BANK_SCHEME = 'bank100000000901';

/** What paths are resolved against; no real site has this name. */
const INSIDE = 'https://application.invalid';

/**
 * `page` is a page of the application, `web` a site, `bank` an address in the bank's own scheme, and
 * `app` one for another application ("tel:", "mailto:", a store).
 */
export type LinkKind = 'page' | 'web' | 'bank' | 'app';

/** An address from outside that has passed `checkLink`. */
export class CheckedLink {
  /** In lower case and without the port; empty for a page and for another application. */
  readonly host: string;
  readonly path: string;
  readonly query: URLSearchParams;
  /** A site over https, or the bank's own scheme. */
  readonly isSecure: boolean;
  /** The address of a site; for the bank's own scheme the same host and path over https. */
  readonly webAddress?: string;

  /** `address` is what to open or to navigate to: never the text that it was read from. */
  constructor(
    readonly kind: LinkKind,
    readonly address: string,
    url: URL,
  ) {
    const isSite = kind !== 'page' && /^https?:$/.test(url.protocol);
    this.host = isSite ? url.hostname.replace(/\.$/, '') : '';
    this.path = url.pathname;
    this.query = url.searchParams;
    this.isSecure = kind === 'bank' || (isSite && url.protocol === 'https:');
    this.webAddress = isSite ? url.href : undefined;
  }

  /** Whether it leads to exactly this host. A setting that is not set matches nothing. */
  hasHost(host: string | null | undefined): boolean {
    return !!this.host && this.host === hostOf(host);
  }

  /** Whether it leads to this host or to one of its subdomains. */
  isUnder(domain: string | null | undefined): boolean {
    const host = hostOf(domain);
    return !!host && `.${this.host}`.endsWith(`.${host}`);
  }
}

/**
 * Reads an address that comes from data, a message or a scanned code. Null for what is no address,
 * and for script, data and file addresses. Without `base`, the only relative address is a path that
 * begins with "/".
 */
export function checkLink(text: string | null | undefined, base?: string): CheckedLink | null {
  const written = text?.trim();
  if (!written) return null;
  const against =
    base === undefined && !written.startsWith('/') ? undefined : parse(base ?? '/', INSIDE);
  // The parser is the browser's own, so "//host", "/\host" and "host@other" mean here what they would there.
  const url = parse(written, against);
  if (!url || !isOutsideAddress(url.href)) return null;

  if (url.origin === INSIDE) {
    const path = url.pathname + url.search + url.hash;
    if (path.startsWith('//')) return null;
    return new CheckedLink('page', written.startsWith('/') ? written : path, url);
  }
  if (url.protocol === `${BANK_SCHEME}:`) {
    const rest = written.slice(written.indexOf(':') + 1);
    const site = rest.startsWith('//') ? parse(`https:${rest}`) : undefined;
    return new CheckedLink('bank', url.href, site ?? url);
  }
  return new CheckedLink(/^https?:$/.test(url.protocol) ? 'web' : 'app', url.href, url);
}

/** A setting may name a host by itself or by an address on it. */
function hostOf(name: string | null | undefined): string | undefined {
  return name ? parse(name.includes('://') ? name : `https://${name}`)?.hostname : undefined;
}

function parse(address: string, base?: string | URL): URL | undefined {
  try {
    return base ? new URL(address, base) : new URL(address);
  } catch {
    return undefined;
  }
}
