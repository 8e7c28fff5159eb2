import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { addresses, startBank } from '../sandbox/server.ts';
import { makeSprite } from './tools/app-build.ts';
import { tell } from './tools/greeting.ts';
import { root, run } from './tools/project.ts';

await makeSprite();
const port = process.env['PORT'] ?? '4200';
const bank = await startBank({ port: 0 });

// The development server stands in front and hands on whatever the bank answers. Its own files
// come first, so the development build leaves the release's settings file out.
const paths = [...addresses, '/sandbox/*'].map((address) => address.replace('*', ''));
const proxy = Object.fromEntries(paths.map((path) => [path, { target: bank.url, ws: true }]));
const proxyFile = join(root, 'node_modules/.cache', `bank-${port}.proxy.json`);
await mkdir(join(root, 'node_modules/.cache'), { recursive: true });
await writeFile(proxyFile, JSON.stringify(proxy));

tell(`http://localhost:${port}`);
process.exitCode = await run('ng', ['serve', '--port', port, '--proxy-config', proxyFile]);
await bank.close();
