export interface BrowserFacts {
  name: string;
  version: string;
}

/** The browser's name and main version, read from its user agent. */
export function detectBrowser(userAgent = navigator.userAgent): BrowserFacts {
  const [, found, major] =
    /(opera|chrome|safari|yabrowser|edge|firefox|msie|trident(?=\/))\/?\s*(\d+)/i.exec(userAgent) ??
    [];
  if (/^trident$/i.test(found)) {
    return { name: 'InternetExplorer', version: /\brv[: ]+(\d+)/i.exec(userAgent)?.[1] ?? '' };
  }
  if (found === 'Chrome') {
    // Browsers built on this engine name it first and themselves later.
    for (const [mark, name] of [
      ['OPR', 'Opera'],
      ['YaBrowser', 'YandexBrowser'],
      ['Edge', 'Edge'],
    ]) {
      const version = new RegExp(`\\b${mark}/(\\d+)`).exec(userAgent)?.[1];
      if (version) return { name, version };
    }
  }
  return {
    name: found === 'MSIE' ? 'InternetExplorer' : (found ?? navigator.appName),
    version: /version\/(\d+)/i.exec(userAgent)?.[1] ?? major ?? navigator.appVersion,
  };
}
