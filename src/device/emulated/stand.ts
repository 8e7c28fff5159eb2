/*
 * Builds the page around an emulated phone: an iframe that runs the application and a panel that
 * controls the phone. The phone is not created here; it arrives in a 'phone-switched-on' event,
 * and only then is the panel filled. Controls write through the phone's methods and settings, and
 * redraw themselves when changed$ emits, so they also show changes made elsewhere, such as an
 * answer given on the phone's screen. The biometric sign-in box is the exception: it works on
 * local storage.
 */
import { element, sealed } from '../element';
import { EmulatedPhone, PhoneKind, PhoneSettings } from './emulated-phone';
import { standStyles } from './stand.styles';
import { handedOutList, secureStoreList } from './stand-lists';

/**
 * Both widths are repeated in the stand's styles, for the iframe and for the panel's column, and
 * have to agree with them.
 */
const PHONE_WIDTH = 390;
const PANEL_WIDTH = 360;
/** Where the application keeps the client's choice; a password sign-in and a sign-out take it back. */
const BIOMETRIC_SIGN_IN = 'myApp_storage__application.touch_id_enabled';

/**
 * The width needed is 390 + 360 + 100 = 850px. The spare 100 covers the 48px gap and the phone's
 * two 10px borders, and leaves 32.
 */
export function hasRoomForStand(): boolean {
  return innerWidth >= PHONE_WIDTH + PANEL_WIDTH + 100 && innerHeight >= 600;
}

/** Puts the phone's screen and a panel with everything that can happen to a phone into the page. */
export function showStand(kind: PhoneKind): void {
  // The screen opens at the page's own address, query and hash included, so a link to an inner
  // page still leads there.
  const { pathname, search, hash } = location;
  const frame = element('iframe', {
    // The screen's own window remembers its phone by this name.
    name: window.name,
    title: 'Экран телефона',
    src: pathname + search + hash,
  });
  const bar = element('div', { className: 'bar', ariaHidden: 'true' });
  const panel = element('aside', { className: 'panel' });
  const stand = element(
    'main',
    { className: 'stand' },
    element('div', { className: 'phone' }, bar, frame),
    panel,
  );

  // Listens before the iframe is put into the page, because the iframe starts loading only then
  // and the event cannot be missed. A later event replaces the whole panel with controls for the
  // new phone.
  addEventListener('phone-switched-on', (event) => {
    const phone = (event as CustomEvent<EmulatedPhone>).detail;
    window.phone = phone;
    panel.replaceChildren(...controls(phone));
    phone.changed$.subscribe(() => (bar.style.background = phone.statusBar));
    followAddress(frame);
  });
  document.title = kind === 'ios' ? 'iPhone' : 'Android';
  document.body.replaceChildren(sealed(standStyles, stand));
}

/** The page's address is that of the screen, so that a reload comes back to it. */
function followAddress(frame: HTMLIFrameElement): void {
  const screen = frame.contentWindow;
  const follow = (): void => {
    // Replaces the entry instead of adding one, so moving about in the application does not
    // lengthen the outer page's own history. Reading the address works only while the screen has
    // the same origin as this page.
    if (screen) history.replaceState(null, '', screen.location.href);
  };
  // Not in every browser yet; there a reload starts from the beginning.
  const { navigation } = (screen ?? {}) as { navigation?: EventTarget };
  // The navigation object belongs to the loaded document, so after a reload of the screen this has
  // to be done again; hence the call for each phone switched on.
  navigation?.addEventListener('currententrychange', follow);
}

/**
 * The order of the groups is also the layout: on a wide window the first three form the left
 * column and the last three the right one.
 */
function controls(phone: EmulatedPhone): Node[] {
  const isAndroid = phone.kind === 'android';
  return [
    group('Приложение', [
      row(
        ...(isAndroid ? [button('Назад', () => phone.back())] : []),
        button('Свернуть', () => phone.pause()),
        button('Погасить экран', () => phone.pause({ screenOff: true })),
        button('Вернуться', () => phone.resume()),
        button('Перезапустить', () => phone.restart()),
        button('Установить заново', () => void phone.reinstall()),
      ),
      biometricSignIn(),
    ]),
    group('Телефон', [
      toggle(phone, 'Сеть', 'network'),
      toggle(phone, 'Блокировка экрана', 'screenLock'),
      choice(phone, 'Биометрия', 'biometrics', {
        finger: 'Отпечаток',
        face: 'Лицо',
        'not enrolled': 'Не настроена',
        'locked out': 'Заблокирована',
        none: 'Нет',
      }),
      choice(phone, 'Контакты', 'contacts', PERMISSIONS),
      choice(phone, 'Уведомления', 'notifications', PERMISSIONS),
    ]),
    group('Приходит извне', [
      sender('Текст сообщения', 'Код для входа: 4821', {
        SMS: (text) => phone.sms(text),
        Push: (text) => phone.push(text),
      }),
      sender('Ссылка', `${location.origin}/cabinet/main`, {
        Открыть: (url) => phone.openLink(url),
      }),
    ]),
    group('Защищённое хранилище', [secureStoreList(phone)]),
    group('Файлы и «Поделиться»', [
      choice(phone, 'Файлы', 'files', {
        work: 'Работают',
        'no viewer': 'Нечем открыть',
        full: 'Нет места',
      }),
      ...(isAndroid ? sharedStorage(phone) : []),
      handedOutList(phone),
    ]),
    group('Обновление', [
      field(phone, 'Установлена версия', 'installedVersion'),
      toggle(phone, 'Установка из файла', 'installs'),
      choice(phone, 'Загрузка', 'download', {
        succeeds: 'Удаётся',
        stalls: 'Зависает',
        fails: 'Обрывается',
        forged: 'Подделка',
      }),
    ]),
  ];
}

/**
 * The keys are the values stored in the settings and the texts are what the list shows; contacts
 * and notifications share them.
 */
const PERMISSIONS = { ask: 'Спросить', allowed: 'Разрешены', refused: 'Запрещены' };

function sharedStorage(phone: EmulatedPhone): Node[] {
  // Keys that look like whole numbers are enumerated in ascending order, so the list shows 12
  // before 16 however they are written here.
  return [
    choice(phone, 'Версия Android', 'android', { '16': '16', '12': '12, с разрешением' }),
    choice(phone, 'Доступ к файлам', 'storage', {
      ask: 'Спросить',
      allowed: 'Разрешён',
      refused: 'Запрещён',
      'refused for good': 'Запрещён навсегда',
    }),
    choice(phone, 'Папка Download', 'downloads', {
      work: 'Работает',
      'no subfolders': 'Без вложенных папок',
      'no copies': 'Не принимает копии',
      unreachable: 'Недоступна',
    }),
  ];
}

function group(title: string, content: Node[]): HTMLElement {
  return element('section', {}, element('h2', { textContent: title }), ...content);
}

function row(...content: Node[]): HTMLElement {
  return element('div', { className: 'row' }, ...content);
}

function button(label: string, act: () => void): HTMLElement {
  return element('button', { textContent: label, onclick: act });
}

/** A control that shows a setting of the phone, whoever changes it. */
function labelled<Control extends HTMLElement>(
  phone: EmulatedPhone,
  label: string,
  control: Control,
  show: (control: Control) => void,
): HTMLElement {
  // Shown once by hand, so that the control is right before the first change arrives.
  show(control);
  phone.changed$.subscribe(() => show(control));
  return element('label', {}, label, control);
}

function toggle(
  phone: EmulatedPhone,
  label: string,
  setting: 'network' | 'screenLock' | 'installs',
): HTMLElement {
  const box = element('input', { type: 'checkbox' });
  // The box only asks the phone for the change; labelled sets it again from the stored setting
  // once changed$ emits.
  box.onchange = () => void phone.set({ [setting]: box.checked });
  return labelled(phone, label, box, () => (box.checked = phone.settings[setting]));
}

/**
 * This choice belongs to the application, not to the phone's settings, so changed$ does not report
 * it. The browser's storage event does: it fires in the other documents of the same origin, so a
 * write from the iframe updates the box, while the box's own write does not come back.
 */
function biometricSignIn(): HTMLElement {
  const box = element('input', { type: 'checkbox' });
  // Only the exact text 'true' ticks the box; a missing key leaves it empty.
  const show = () => (box.checked = localStorage.getItem(BIOMETRIC_SIGN_IN) === 'true');
  show();
  // The window has one panel at a time, and the one before it must not go on listening.
  window.onstorage = show;
  box.onchange = () => localStorage.setItem(BIOMETRIC_SIGN_IN, String(box.checked));
  return element('label', {}, 'Вход по биометрии (включите после входа)', box);
}

function field(phone: EmulatedPhone, label: string, setting: 'installedVersion'): HTMLElement {
  const input = element('input');
  // The change event comes when the edit is finished, not at each keystroke, so a half-typed
  // version is not stored.
  input.onchange = () => void phone.set({ [setting]: input.value });
  return labelled(phone, label, input, () => (input.value = phone.settings[setting]));
}

/** The settings that are one of a few words. */
type Choice = {
  /**
   * A setting that is not text becomes never, and the lookup by keyof below drops it from the
   * union: biometrics stays, while the boolean network falls out.
   */
  [Name in keyof PhoneSettings]: PhoneSettings[Name] extends string ? Name : never;
}[keyof PhoneSettings];

/**
 * The names are a Record over the setting's own values, so a value added to the type does not
 * compile until it has a label here.
 */
function choice<Setting extends Choice>(
  phone: EmulatedPhone,
  label: string,
  setting: Setting,
  names: Record<PhoneSettings[Setting], string>,
): HTMLElement {
  const options = Object.entries<string>(names).map(([value, textContent]) =>
    element('option', { value, textContent }),
  );
  const select = element('select', {}, ...options);
  select.onchange = () => void phone.set({ [setting]: select.value });
  return labelled(phone, label, select, () => (select.value = phone.settings[setting]));
}

/**
 * One text serves several buttons and is read at the click, so the same words can go out first as
 * an SMS and then as a push. Sending does not clear the input, which allows a repeat.
 */
function sender(
  label: string,
  text: string,
  ways: Record<string, (text: string) => void>,
): HTMLElement {
  const input = element('input', { value: text, ariaLabel: label });
  const buttons = Object.entries(ways).map(([name, send]) => button(name, () => send(input.value)));
  return row(input, ...buttons);
}
