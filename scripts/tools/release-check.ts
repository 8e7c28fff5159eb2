import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The name by which a tab remembers the emulated phone, and its header. */
const emulatedPhone = /emulated-phone/i;

/** A style that Chromium 117 to 121 crashes on, unless the mixin `before-coming` keeps it from them. */
const crashingStyle =
  /(?<!@supports\s*\(color:\s*light-dark\(red,\s*red\)\)\s*\{\s*)@starting-style/;

/** What a built release holds though no client may get it. */
export function releaseFaults(pages: string): string[] {
  const read = (file: string) => readFileSync(join(pages, file), 'utf8');
  const faults = globSync('**/*.js', { cwd: pages })
    .filter((file) => emulatedPhone.test(read(file)))
    .map((file) => `${file} holds the emulated phone`);
  for (const file of globSync('**/*.{css,js}', { cwd: pages }))
    if (crashingStyle.test(read(file))) faults.push(`${file} crashes older browsers`);
  // The route is open unless the settings close it.
  const settings = JSON.parse(read('settings/tevlar-settings.json'));
  if (settings.devTools?.isDevToolsOn !== false) faults.push('the developer route is open');
  if (settings.defaultPassword) faults.push('the settings hold a password');
  return faults;
}
