// What every unit test finds in place. Test files share their modules and their page, so whatever
// one of them leaves there is taken back after it.
import { SecurityOptions } from './auth/model/security-options';
import { install as installNavigation } from './core/navigation/older-navigation';
import { EndpointConfig } from './core/requests/endpoint-config';
import { ErrorMessageOptions, ErrorTexts, ErrorTitles } from './core/requests/error-texts';
import { AppDescriptor } from './core/settings/app-descriptor';
import { AppOptions } from './core/settings/app-options';
import { DevToolsOptions } from './core/settings/dev-tools-options';
import { AmountControlDefaults, FormControlOptions } from './core/settings/form-control-options';
import { PaymentOptions } from './core/settings/payment-options';
import { SdpSmsTrafficOptions } from './core/settings/sdp-sms-traffic-options';
import { SettingsLoader } from './core/settings/settings-loader';
import { DateRangeDefaults } from './forms/pickers/date/date-range-options';
import { CurrencySignOptions } from './ui-kit/amounts/currency-sign-options';

/** The test page has no layout, so no size ever changes. */
globalThis.ResizeObserver ??= class {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
};

if (!('navigation' in window)) installNavigation();

// A file's first screen test also loads the screen's code, which takes seconds on a busy machine.
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

/** Whatever holds options outside the injector belongs in this list. */
const optionHolders = [
  AmountControlDefaults,
  AppDescriptor,
  AppOptions,
  CurrencySignOptions,
  DateRangeDefaults,
  DevToolsOptions,
  EndpointConfig,
  ErrorMessageOptions,
  ErrorTexts,
  ErrorTitles,
  FormControlOptions,
  PaymentOptions,
  SdpSmsTrafficOptions,
  SecurityOptions,
  SettingsLoader,
].map(remember);

const startInterval = globalThis.setInterval;
const waits: ReturnType<typeof startInterval>[] = [];
globalThis.setInterval = ((run: () => void, ms?: number) => {
  const wait = startInterval(run, ms);
  waits.push(wait);
  return wait;
}) as typeof setInterval;

// A read that nobody has answered would fail half a minute later, in another test.
afterEach(() => {
  for (const wait of waits.splice(0)) clearInterval(wait);
});

afterAll(() => {
  globalThis.setInterval = startInterval;
  for (const restore of optionHolders) restore();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  localStorage.clear();
  sessionStorage.clear();
  history.replaceState(null, '', '/');
  document.body.replaceChildren();
});

/** Gives the way to put an object, and every object in it, back as it is now. */
function remember(holder: object): () => void {
  if (holder instanceof Map) {
    const entries = [...holder];
    return () => {
      holder.clear();
      for (const [key, value] of entries) holder.set(key, value);
    };
  }
  const fields = { ...holder };
  const inner = Object.values<unknown>(fields)
    .filter((value) => typeof value === 'object' && value !== null)
    .map(remember);
  return () => {
    for (const key of Object.keys(holder))
      if (!(key in fields)) Reflect.deleteProperty(holder, key);
    for (const [key, value] of Object.entries(fields)) Reflect.set(holder, key, value);
    for (const restore of inner) restore();
  };
}
