import { Provider } from '@angular/core';

/** The tab's name outlives navigation, reloading and every clearing of the storages. */
const REMEMBERED = 'emulated-phone:';

/**
 * `?phone=android` or `?phone=ios` puts an emulated phone behind the device's interfaces until the
 * tab is closed or `?phone=none` takes it away.
 */
export function emulatedPhone(): Promise<Provider[]> | null {
  const asked = new URLSearchParams(location.search).get('phone');
  const remembered = window.name.startsWith(REMEMBERED) ? window.name.slice(REMEMBERED.length) : '';
  const kind = asked ?? remembered;
  if (kind !== 'android' && kind !== 'ios') {
    if (remembered) window.name = '';
    return null;
  }
  window.name = REMEMBERED + kind;
  return import('./emulated/start').then(({ start }) => start(kind));
}

export const isDemonstration = true;
