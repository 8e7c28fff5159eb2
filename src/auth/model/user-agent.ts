import { detectBrowser } from '@bank/core/utils/detect-browser';

export type DeviceKind = 'desktop' | 'smartphone' | 'tablet' | 'wearable' | 'other';

/** What a web view tells about the device under it; empty texts where it tells nothing. */
export interface UserAgent {
  kind: DeviceKind;
  /** Brand and model. */
  device: string;
  system: string;
  systemVersion: string;
  /** Name and version. */
  browser: string;
}

/** The first that fits; the group is the version. */
const systems: [name: string, mark: RegExp][] = [
  ['Android', /Android ?([\d.]*)/],
  ['iOS', /(?:iPhone|iPad|iPod).*? OS ([\d_]+)/],
  ['Windows', /Windows NT ([\d.]+)/],
  ['Mac', /Mac OS X ?([\d_.]*)/],
  ['Chrome OS', /CrOS \S+ ([\d.]+)/],
  ['GNU/Linux', /Linux()/],
];

const kinds: [kind: DeviceKind, mark: RegExp][] = [
  ['other', /TV\b|PlayStation|Xbox|Nintendo/i],
  ['wearable', /Watch/i],
  ['tablet', /iPad|Tablet|Android(?!.*Mobile)/],
  ['smartphone', /iPhone|iPod|Mobile/],
  ['desktop', /Windows NT|Macintosh|X11/],
];

export function parseUserAgent(agent = navigator.userAgent): UserAgent {
  const [system = '', mark] = systems.find(([, pattern]) => pattern.test(agent)) ?? [];
  const { name, version } = detectBrowser(agent);
  return {
    kind: kinds.find(([, pattern]) => pattern.test(agent))?.[0] ?? 'other',
    device: deviceOf(agent),
    system,
    systemVersion: mark?.exec(agent)?.[1].replaceAll('_', '.') ?? '',
    browser: `${name} ${version}`,
  };
}

function deviceOf(agent: string): string {
  const apple = /iPhone|iPad|iPod/.exec(agent)?.[0];
  if (apple) return `Apple ${apple}`;
  const model = /Android[^;)]*; (?:[a-z]{2}[-_][a-z]{2}; )?([^;)]+?)(?: Build\/|[;)])/i.exec(agent);
  // Browsers that keep the model to themselves put one of these words in its place.
  return model && !/^(K|Mobile|Tablet|wv)$/.test(model[1]) ? model[1] : '';
}
