import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** What is for developers, by texts that nothing else has. */
const forDevelopers = {
  // The name by which a tab remembers it, and its header.
  'the emulated phone': /emulated-phone/i,
  'the showcase': /path: ?['"`]dev-tools/,
};

/** A style that Chromium 117 to 121 crashes on, unless the mixin `before-coming` keeps it from them. */
const crashingStyle =
  /(?<!@supports\s*\(color:\s*light-dark\(red,\s*red\)\)\s*\{\s*)@starting-style/;

/** What a built release holds though no client may get it. */
export function releaseFaults(pages: string): string[] {
  const read = (file: string) => readFileSync(join(pages, file), 'utf8');
  const faults = globSync('**/*.js', { cwd: pages }).flatMap((file) => {
    const script = read(file);
    return Object.entries(forDevelopers)
      .filter(([, trace]) => trace.test(script))
      .map(([what]) => `${file} holds ${what}`);
  });
  for (const file of globSync('**/*.{css,js}', { cwd: pages }))
    if (crashingStyle.test(read(file))) faults.push(`${file} crashes older browsers`);
  // The route is open unless the settings close it.
  const settings = JSON.parse(read('settings/tevlar-settings.json'));
  if (settings.devTools?.isDevToolsOn !== false) faults.push('the developer route is open');
  if (settings.defaultPassword) faults.push('the settings hold a password');
  return faults;
}
