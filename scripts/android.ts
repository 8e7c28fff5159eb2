/*
 * Builds the pages, creates or refreshes the Android project around them and lays the bank's own
 * files, manifest and version over it. The steps wait for one another, since copying and patching
 * need the project that cap leaves behind. With --store, both the build and the manifest are the
 * store's.
 */
import { existsSync, globSync } from 'node:fs';
import { cp, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { buildApp } from './tools/app-build.ts';
import { androidManifest } from './tools/manifest.ts';
import { giveUp, root, run, toolEnvironment } from './tools/project.ts';

const forStore = process.argv.includes('--store');
const project = join(root, 'android');

const pages = await buildApp(forStore ? 'store' : 'production').catch(giveUp);

/**
 * Asked before cap runs, because the folder is there afterwards in either case.
 */
const created = !existsSync(project);
const code = await run('cap', [created ? 'add' : 'sync', 'android'], {
  env: { ...toolEnvironment, PAGES: pages },
});
if (code) process.exit(code);

// The bank's own pictures take the place of the shell's.
const samples = ['drawable*/splash.png', 'drawable-v24/*', 'mipmap-*/*.png'];
// The copy below replaces only files of the same name, so other samples would stay in the project
// if they were not removed first.
for (const file of globSync(samples, { cwd: join(project, 'app/src/main/res') })) {
  await rm(join(project, 'app/src/main/res', file));
}
await cp(join(root, 'native/android'), project, { recursive: true });
// Written after the copy, so the generated manifest prevails over one that the copy may bring.
await writeFile(join(project, 'app/src/main/AndroidManifest.xml'), androidManifest(forStore));
await setVersion();

console.log(`
The native project is ${created ? 'created' : 'refreshed'} in android/${forStore ? ', for the store' : ''}.
`);
if (!existsSync(join(project, 'app/google-services.json'))) {
  console.log(`! native/android/app/google-services.json is missing. Without this file of the push provider
  the application ends by itself after the sign-in.
`);
}

/** A phone takes an update only when its version code is higher. */
async function setVersion(): Promise<void> {
  const { version } = JSON.parse(await readFile(join(root, 'package.json'), 'utf8'));
  const [major, minor, patch] = version.split('.').map(Number);
  const gradle = join(project, 'app/build.gradle');
  const text = await readFile(gradle, 'utf8');
  // Version 2.14.3 gives the code 2014003. Codes rise with versions as long as minor and patch
  // stay below 1000.
  await writeFile(
    gradle,
    text
      .replace(/versionCode \d+/, `versionCode ${(major * 1000 + minor) * 1000 + patch}`)
      .replace(/versionName ".*"/, `versionName "${version}"`),
  );
}
