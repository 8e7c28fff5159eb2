import { applySettings } from './apply-settings';
import { Settings } from './settings';

export const MainSettingsKey = 'MainSettingsKey';

/** Reads the settings file before the application starts and keeps it for later readers. */
export class SettingsLoader {
  private static readonly _settings = new Map<string, Settings>();
  private static readonly _files = new Map<string, Settings>();

  /** The main settings. */
  static get Instance(): Settings {
    return SettingsLoader._settings.get(MainSettingsKey) ?? {};
  }
  static set Instance(settings: Settings) {
    SettingsLoader._settings.set(MainSettingsKey, settings);
  }

  /** Reads the file, keeps it under the key and hands it to the option holders. */
  static async loadConfig(url: string, key = MainSettingsKey): Promise<Settings> {
    const settings = await SettingsLoader.loadInstance(url);
    SettingsLoader._settings.set(key, settings);
    applySettings(settings);
    return settings;
  }

  /** Reads the file and nothing else; fails with a text that says why. */
  static async loadInstance(url: string): Promise<Settings> {
    const status = (reason: number | string) => `Could not load file '${url}': ${reason}`;
    const reply = await fetch(url).catch(() => null);
    if (reply?.status !== 200) throw new Error(status(reply?.status ?? 0));
    const settings = SettingsLoader.parse(await reply.text());
    if (typeof settings !== 'object' || settings === null) throw new Error(status('not JSON'));
    SettingsLoader._files.set(url, settings);
    return settings;
  }

  /** A file read before. */
  static getSettings(url: string): Settings {
    const settings = SettingsLoader._files.get(url);
    if (!settings) throw new Error(`File ${url} does not found`);
    return settings;
  }

  static parse(text: string): Settings | null {
    try {
      return JSON.parse(text) as Settings;
    } catch {
      return null;
    }
  }
}
