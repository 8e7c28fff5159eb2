import { startWith, switchMap } from 'rxjs';
import { element } from '../element';
import { EmulatedPhone, HandedOut } from './emulated-phone';

const WAYS = { saved: 'Сохранено', opened: 'Открыто', shared: 'Отправлено', texted: 'СМС' };

/** What the application keeps in the secure store, the PIN included: each value folded under its key. */
export function secureStoreList(phone: EmulatedPhone): HTMLElement {
  return list(phone, 'Пусто', async () => {
    const entries = (await phone.secure.keys()).map(async (key) =>
      element(
        'details',
        {},
        element('summary', { textContent: key }),
        element('code', { textContent: (await phone.secure.get<string>(key)) ?? '' }),
      ),
    );
    return Promise.all(entries);
  });
}

/** What has left the application, newest first; a file can be taken from here. */
export function handedOutList(phone: EmulatedPhone): HTMLElement {
  return list(phone, 'Пока ничего не сохранено и не отправлено', async () =>
    phone.handedOut.map(handedOutRow).reverse(),
  );
}

function handedOutRow({ way, file, message = '' }: HandedOut): HTMLElement {
  const link =
    file && element('a', { href: file.nativeURL, download: file.name, textContent: file.name });
  return element('div', {}, `${WAYS[way]}: `, link ?? message);
}

function list(phone: EmulatedPhone, empty: string, rows: () => Promise<Node[]>): HTMLElement {
  const place = element('div', { className: 'list' });
  phone.changed$
    .pipe(startWith(undefined), switchMap(rows))
    .subscribe((found) => place.replaceChildren(...(found.length ? found : [empty])));
  return place;
}
