import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Texts that only the emulated phone has: the name by which a tab remembers it, and its header. */
const EMULATION = /emulated-phone/i;

/** What a built release holds though no client may get it. */
export function releaseFaults(pages: string): string[] {
  const read = (file: string) => readFileSync(join(pages, file), 'utf8');
  const faults = globSync('**/*.js', { cwd: pages })
    .filter((file) => EMULATION.test(read(file)))
    .map((file) => `${file} holds the emulated phone`);
  // The route is open unless the settings close it.
  const settings = JSON.parse(read('settings/tevlar-settings.json'));
  if (settings.devTools?.isDevToolsOn !== false) faults.push('the developer route is open');
  if (settings.defaultPassword) faults.push('the settings hold a password');
  return faults;
}
