import { Subject } from 'rxjs';
import { DeepLink, deepLink } from '../deep-links';
import { PhoneFile } from '../files';
import { PushMessage } from '../push-messages';
import { Shared } from '../share-sheet';
import { PhoneMemory } from './phone-memory';
import { PhoneScreen } from './phone-screen';

export type PhoneKind = 'android' | 'ios';
export type Permission = 'ask' | 'allowed' | 'refused';

/** How the phone is set up. It stays so when the application is started again. */
export interface PhoneSettings {
  network: boolean;
  /** Without a screen lock the phone refuses its secure store. */
  screenLock: boolean;
  biometrics: 'finger' | 'face' | 'not enrolled' | 'locked out' | 'none';
  contacts: Permission;
  notifications: Permission;
  /** Push messages reach only a phone that has registered for them. */
  pushRegistered: boolean;
  /** Whether files can be written, and whether another application opens them. */
  files: 'work' | 'no viewer' | 'full';
  /** The system's version; below 13 it guards its shared storage with a permission. */
  android: '16' | '12';
  storage: Permission | 'refused for good';
  /** What the folder "Download" takes: all, nothing into folders within it, new files but no copies, or nothing. */
  downloads: 'work' | 'no subfolders' | 'no copies' | 'unreachable';
  /** Whether the application may install packages. */
  installs: boolean;
  installedVersion: string;
  /** Package names of other applications on the phone. */
  applications: readonly string[];
  /** How downloads of an update end; a forged one brings a package that somebody else has signed. */
  download: 'succeeds' | 'stalls' | 'fails' | 'forged';
  /** The version of the update that waits on the phone; empty when there is none. */
  downloadedVersion: string;
}

/** A text or a file that has left the application. */
export interface HandedOut extends Shared {
  /** Of a text message, `subject` is the number that it went to. */
  way: 'saved' | 'opened' | 'shared' | 'texted';
}

const STARTING_LINK = 'phone-starting-link';

const FACTORY_SETTINGS: PhoneSettings = {
  network: true,
  screenLock: true,
  biometrics: 'finger',
  contacts: 'ask',
  notifications: 'allowed',
  pushRegistered: false,
  files: 'work',
  android: '16',
  storage: 'ask',
  downloads: 'work',
  installs: false,
  installedVersion: APP_VERSION,
  applications: ['com.android.vending'],
  download: 'succeeds',
  downloadedVersion: '',
};

/**
 * The phone that the application believes to run on. What happens to a phone from outside is done
 * to it here, by the panel beside the screen and by journeys (`window.phone`) alike.
 */
export class EmulatedPhone {
  settings = FACTORY_SETTINGS;
  id = '';
  isInBackground = false;
  isScreenOff = false;
  statusBar = '';
  /** Since the application started, in order. */
  readonly handedOut: HandedOut[] = [];
  /** The application's cache, by file name. */
  readonly cache = new Map<string, PhoneFile>();

  /** The identifiers of the push messages in the notification area. */
  readonly shownMessages = new Set<string>();

  readonly paused$ = new Subject<void>();
  readonly resumed$ = new Subject<void>();
  readonly backPressed$ = new Subject<void>();
  readonly linkOpened$ = new Subject<DeepLink>();
  readonly smsArrived$ = new Subject<string>();
  readonly pushArrived$ = new Subject<PushMessage>();
  /** Something that the panel shows has changed. */
  readonly changed$ = new Subject<void>();

  readonly secure = new PhoneMemory('secure', () => this.changed$.next());
  readonly preferences = new PhoneMemory('preferences');
  private readonly _memory = new PhoneMemory('settings');

  constructor(
    readonly kind: PhoneKind,
    readonly screen: PhoneScreen,
  ) {}

  get pushToken(): string {
    return `emulated-${this.id}`;
  }

  /** Remembers how it was left. */
  async switchOn(): Promise<void> {
    this.settings = { ...FACTORY_SETTINGS, ...(await this._memory.get<PhoneSettings>('settings')) };
    this.id = (await this._memory.get<string>('id')) ?? crypto.randomUUID();
    await this._memory.set('id', this.id);
  }

  async set(settings: Partial<PhoneSettings>): Promise<void> {
    const isBack = settings.network && !this.settings.network;
    this.settings = { ...this.settings, ...settings };
    // An application in the background is told nothing.
    if (isBack && !this.isInBackground) dispatchEvent(new Event('online'));
    this.changed$.next();
    await this._memory.set('settings', this.settings);
  }

  /** The phone's own back button; an iPhone has none. */
  back(): void {
    if (this.kind === 'ios' || this.screen.dismiss()) return;
    if (this.backPressed$.observed) this.backPressed$.next();
    else this.close();
  }

  pause({ screenOff = false } = {}): void {
    if (this.isInBackground) return;
    this.isInBackground = true;
    this.isScreenOff = screenOff;
    this.screen.dismiss();
    this.screen.cover(screenOff ? 'Экран погашен' : 'Приложение свёрнуто', () => this.resume());
    this.paused$.next();
    this.changed$.next();
  }

  resume(): void {
    if (!this.isInBackground) return;
    this.isInBackground = false;
    this.isScreenOff = false;
    this.screen.uncover();
    this.resumed$.next();
    this.changed$.next();
  }

  /** The application has ended; a tap on the screen starts it. */
  close(): void {
    this.screen.cover('Приложение закрыто', () => this.restart());
  }

  /** Ends the application, as a phone does that needs the room, and starts it from the beginning. */
  restart(byLink?: string): void {
    // What lives as long as the application ends with it.
    sessionStorage.clear();
    if (byLink) sessionStorage.setItem(STARTING_LINK, byLink);
    location.replace('/');
  }

  /** Takes the application off the phone and installs it anew. An iPhone keeps the secure store. */
  async reinstall(): Promise<void> {
    await this.preferences.clear();
    if (this.kind === 'android') await this.secure.clear();
    const { contacts, notifications, storage } = FACTORY_SETTINGS;
    await this.set({ contacts, notifications, storage, pushRegistered: false });
    localStorage.clear();
    this.restart();
  }

  /** The link that started the application, for its first listener. */
  takeStartingLink(): DeepLink[] {
    const url = sessionStorage.getItem(STARTING_LINK);
    sessionStorage.removeItem(STARTING_LINK);
    return url ? [deepLink(url)] : [];
  }

  openLink(url: string): void {
    this.resume();
    this.linkOpened$.next(deepLink(url));
  }

  sms(text: string): void {
    this.screen.notify('Банк', text);
    this.smsArrived$.next(text);
  }

  /** A message from the bank; a tap on it opens the application. */
  push(message: string, sent: { title?: string; link?: string; id?: string } = {}): void {
    const { title = 'Банк', link, id = crypto.randomUUID() } = sent;
    this.shownMessages.add(id);
    const arrive = (tap?: true): void =>
      this.pushArrived$.next({ title, message, additionalData: { tap, pass_through_link: link } });
    this.screen.notify(title, message, () => {
      this.shownMessages.delete(id);
      this.resume();
      arrive(true);
    });
    arrive();
  }

  handOut(what: HandedOut): void {
    this.handedOut.push(what);
    this.changed$.next();
  }

  setStatusBar(colour: string): void {
    this.statusBar = colour;
    this.changed$.next();
  }

  /** Asks the client once whether the application may; the answer is remembered. */
  async permits(what: 'contacts' | 'notifications', question: string): Promise<boolean> {
    if (this.settings[what] === 'ask') {
      const answer = await this.screen.ask(question, ['Разрешить', 'Запретить']);
      await this.set({ [what]: answer === 'Разрешить' ? 'allowed' : 'refused' });
    }
    return this.settings[what] === 'allowed';
  }
}
