import { execFile } from 'node:child_process';
import { existsSync, globSync } from 'node:fs';
import { mkdir, mkdtemp, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import type { LaunchOptions } from '@playwright/test';
import { root } from './project.ts';

/**
 * How to launch the browser of journeys and measurements: the one that `CHROME_PATH` names, or the
 * one that an npm package carries, so that a machine without any browser will do.
 */
export async function browserLaunch(): Promise<LaunchOptions> {
  const own = process.env['CHROME_PATH'];
  if (own) return { executablePath: own };
  if (process.platform !== 'linux' || process.arch !== 'x64') {
    throw new Error('Name a Chromium or Chrome of this machine in CHROME_PATH');
  }
  const folder = await unpacked();
  return {
    executablePath: join(folder, 'chromium'),
    args: ['--headless=shell', '--disable-gpu', '--hide-scrollbars'],
    env: {
      ...(process.env as Record<string, string>),
      // The package brings the few shared libraries that a bare system lacks.
      LD_LIBRARY_PATH: join(folder, 'al2023/lib'),
      FONTCONFIG_FILE: join(folder, 'fonts.conf'),
    },
  };
}

/** The window around Safari's engine, where this machine has all that its journey needs. */
export function safariWindow(): string | undefined {
  const tools = ['WebKitWebDriver', 'Xvfb', 'openbox'].map((name) => `/usr/bin/${name}`);
  return tools.every(existsSync)
    ? globSync('/usr/lib/*/webkit2gtk-4.*/MiniBrowser').sort().at(-1)
    : undefined;
}

/** Unpacks the browser once for each installation; whoever comes at the same time finds it whole or not at all. */
async function unpacked(): Promise<string> {
  const carrier = join(root, 'node_modules/@sparticuz/chromium/package.json');
  const { version } = JSON.parse(await readFile(carrier, 'utf8')) as { version: string };
  const cache = join(root, 'node_modules/.cache');
  const folder = join(cache, `chromium-${version}`);
  if (existsSync(folder)) return folder;

  await mkdir(cache, { recursive: true });
  const fresh = await mkdtemp(`${folder}-`);
  try {
    const script = `import('@sparticuz/chromium').then((m) => m.default.executablePath())`;
    await promisify(execFile)(process.execPath, ['--eval', script], {
      cwd: root,
      // The package unpacks into the temporary folder, and its libraries only where it believes to
      // be on the bare system that it was made for.
      env: { ...process.env, TMPDIR: fresh, AWS_EXECUTION_ENV: 'AWS_Lambda_nodejs24.x' },
    });
    await writeFile(join(fresh, 'fonts.conf'), fontsOf(folder));
    await rename(fresh, folder).catch((error: unknown) => {
      if (!existsSync(folder)) throw error;
    });
  } finally {
    await rm(fresh, { recursive: true, force: true });
  }
  return folder;
}

/** The cache lies outside: a browser still open during `npm ci` writes it anew, and the folder has to be whole. */
const fontsOf = (folder: string) => `<?xml version="1.0"?>
<!DOCTYPE fontconfig SYSTEM "fonts.dtd">
<fontconfig>
  <dir>${folder}/fonts</dir>
  <dir>/usr/share/fonts</dir>
  <cachedir>${folder}-fonts-cache</cachedir>
</fontconfig>
`;
