import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, statSync } from 'node:fs';
import { mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { sprite } from '../sprite.ts';
import { describe, loadsOf } from './budgets.ts';
import { finishBuild } from './finish-build.ts';
import { capture, root } from './project.ts';
import { releaseFaults } from './release-check.ts';

/** What is built, as configurations of angular.json laid over each other. */
const configurations = {
  /** The release. */
  production: 'production',
  /** The release for the platform's store, which never installs packages by itself. */
  store: 'production,store',
  /** The release with the emulated phone. */
  demo: 'demo',
};

export type Configuration = keyof typeof configurations;

export const isConfiguration = (name: string): name is Configuration => name in configurations;

const sources = [
  'src/**/*',
  'public/**/*',
  '.browserslistrc',
  'angular.json',
  'scripts/tools/{budgets,file-groups,finish-build,join-chunks}.ts',
  'package-lock.json',
  'tsconfig.json',
  'tsconfig.app.json',
];

/** Stands beside the page and tells from which sources it was built. */
const stampName = '.sources';

function fingerprint(): string {
  const hash = createHash('sha256');
  for (const path of globSync(sources, { cwd: root }).sort()) {
    const file = join(root, path);
    if (!statSync(file).isFile() || path.endsWith('.test.ts')) continue;
    hash.update(`${path}\0`).update(readFileSync(file));
  }
  return hash.digest('hex');
}

/**
 * Draws the icons' sprite, which the build takes along. Builds that run side by side must never
 * read half of it, so it is written apart and only when it has changed.
 */
export async function makeSprite(): Promise<void> {
  const file = join(root, 'public/sprite.svg');
  const drawn = sprite();
  if (existsSync(file) && readFileSync(file, 'utf8') === drawn) return;
  const fresh = join(root, 'dist', `sprite-${process.pid}.svg`);
  await mkdir(join(root, 'dist'), { recursive: true });
  await writeFile(fresh, drawn);
  await rename(fresh, file);
}

/**
 * Builds the application unless the last build is of the same sources, and resolves with its
 * folder. The new build takes the old one's place only when it is complete, so whoever serves the
 * folder meanwhile goes on serving.
 */
export async function buildApp(configuration: Configuration, showSizes = false): Promise<string> {
  await makeSprite();
  const folder = join(root, 'dist', configuration);
  const stamp = join(folder, stampName);
  const wanted = fingerprint();
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return folder;

  const fresh = `${folder}-${process.pid}`;
  try {
    console.log('Building the application…');
    const laid = configurations[configuration];
    const options = [
      '--configuration',
      laid,
      '--output-path',
      fresh,
      '--no-progress',
      '--stats-json',
    ];
    const { code, output } = await capture('ng', ['build', ...options]);
    if (code) throw new Error(`${output}\nThe ${configuration} build failed`);
    if (showSizes) console.log(output.replace(/\n+Application bundle.*/s, '\n'));
    const pages = join(fresh, 'browser');
    const stats = JSON.parse(readFileSync(join(fresh, 'browser-stats.json'), 'utf8'));
    const loads = loadsOf(pages, await finishBuild(pages, stats));
    if (configuration !== 'demo') {
      if (showSizes) for (const load of loads) console.log(`Compressed, ${describe(load)}`);
      const over = loads.filter(({ size, budget }) => size > budget);
      const faults = [...releaseFaults(pages), ...over.map(describe)];
      if (faults.length) throw new Error(`This is no release: ${faults.join('; ')}`);
    }
    await writeFile(join(pages, stampName), wanted);
    await rename(join(fresh, '3rdpartylicenses.txt'), join(pages, '3rdpartylicenses.txt'));
    await takePlace(pages, folder);
  } finally {
    await rm(fresh, { recursive: true, force: true });
  }
  return folder;
}

/** Puts a folder where another one stands; of two builds that end together the later one stays. */
async function takePlace(fresh: string, place: string): Promise<void> {
  const old = `${place}-${process.pid}-old`;
  for (let tries = 0; ; tries++) {
    await rename(place, old).catch(() => undefined);
    try {
      await rename(fresh, place);
      break;
    } catch (error) {
      if (tries > 3) throw error;
    } finally {
      await rm(old, { recursive: true, force: true });
    }
  }
}
