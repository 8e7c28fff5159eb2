/*
 * Loads settings through a stubbed `fetch` and looks at the option holders that receive them, then
 * applies settings directly to check how single values are treated. The holders are static and add
 * up, so what one test sets is still there for the next.
 */
import { EndpointConfig } from '../requests/endpoint-config';
import { AppOptions } from './app-options';
import { applySettings } from './apply-settings';
import { DevToolsOptions } from './dev-tools-options';
import { FormControlOptions } from './form-control-options';
import { PaymentOptions } from './payment-options';
import { Settings } from './settings';
import { SettingsLoader } from './settings-loader';

const FILE = '/settings/test.json';

function served(body: string, status = 200): void {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(body, { status })));
}

afterEach(() => vi.unstubAllGlobals());

describe('the settings file', () => {
  it('replaces built-in options and leaves what it does not name', async () => {
    applySettings({ lyvFpsId: '1', sberFpsId: '2', apiEndpoint: 'https://old.test/api/' });
    served('{"apiEndpoint":"https://bank.test/api/","sberFpsId":"3","atmLink":"https://atm.test"}');
    await SettingsLoader.loadConfig(FILE);

    expect(AppOptions.Instance.lyvFpsId).toBe('1');
    expect(AppOptions.Instance.sberFpsId).toBe('3');
    expect(EndpointConfig.BasePath).toBe('https://bank.test/api/http-json');
    // The addresses follow the new endpoint, though the file names only the endpoint itself.
    expect(EndpointConfig.GetDocumentDetails).toBe(
      'https://bank.test/api/http-jsonrest/personal/document/byid',
    );
    expect(PaymentOptions.Instance.paymentOrder.urlPaymentOrderInstruction).toMatch(
      /^https:\/\/bank\.test\/api\/resources\//,
    );
    expect(SettingsLoader.Instance.atmLink).toBe('https://atm.test');
    // One object is kept both under the main key and under the file's address.
    expect(SettingsLoader.getSettings(FILE)).toBe(SettingsLoader.Instance);
  });

  it.each([
    ['missing', '', 404, `Could not load file '${FILE}': 404`],
    ['no JSON', '<html>', 200, `Could not load file '${FILE}': not JSON`],
  ])('fails and changes nothing when it is %s', async (_, body, status, reason) => {
    // While no main settings are stored, the getter makes a new empty object on each read. The
    // comparison by identity below therefore rests on those the first test loaded.
    const before = SettingsLoader.Instance;
    served(body, status);
    await expect(SettingsLoader.loadConfig(FILE)).rejects.toThrow(reason);
    expect(SettingsLoader.Instance).toBe(before);
  });
});

describe('options', () => {
  // The third column is a function so that the value is read after the settings are applied. The
  // row with the text "false" has to precede the one with a real false, which leaves the switch
  // off. Five megabytes are 5 * 1024 * 1024 = 5,242,880 bytes.
  it.each<[string, Settings, () => unknown, unknown]>([
    [
      'an empty own address counts for the services beside the bank',
      { selfEmployedEndpoint: '' },
      () => EndpointConfig.SelfEmployedEndpoint,
      '',
    ],
    [
      'an empty content folder does not',
      { contentEndpoint: '' },
      () => EndpointConfig.ContentPath,
      './assets/',
    ],
    [
      'a text is no switch',
      { devTools: { isDevToolsOn: 'false' as unknown as boolean } },
      () => DevToolsOptions.Instance.IsDevToolsOn,
      true,
    ],
    [
      'false is one',
      { devTools: { isDevToolsOn: false } },
      () => DevToolsOptions.Instance.IsDevToolsOn,
      false,
    ],
    [
      'megabytes are kept in bytes',
      { formControls: { maxFileSize: 5 } },
      () => FormControlOptions.Instance.MaxFileSize,
      5_242_880,
    ],
  ])('%s', (_, settings, read, expected) => {
    // Gives both addresses a known value first, so that a row with an empty text shows whether it
    // replaces that value or not.
    applySettings({ contentEndpoint: './assets/', selfEmployedEndpoint: 'https://szn.test/' });
    applySettings(settings);
    expect(read()).toBe(expected);
  });
});
