import { Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';

/** A link from outside that opened the application. */
export interface DeepLink {
  $link: {
    url: string;
    scheme: string;
    host: string;
    pathname: string;
    /** Without the question mark; empty when there is none. */
    queryString: string;
  };
}

@Service({ factory: () => new BrowserDeepLinks() })
export abstract class DeepLinks {
  /** Every link that opens the application, the one that started it included. */
  abstract readonly links$: Observable<DeepLink>;
}

/** The record of an address such as "bank://cabinet/main?tab=1". */
export function deepLink(url: string): DeepLink {
  const [, scheme = '', host = '', pathname = '', queryString = ''] =
    /^([^:/?#]+):(?:\/\/([^/?#]*))?([^?#]*)\??([^#]*)/.exec(url) ?? [];
  return { $link: { url, scheme, host, pathname, queryString } };
}

/** In a browser a link opens its page by itself. */
class BrowserDeepLinks extends DeepLinks {
  readonly links$ = NEVER;
}
