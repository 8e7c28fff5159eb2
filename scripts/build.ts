/*
 * Builds the application in the configuration named on the command line, production unless one is
 * given, then prints where the result stands and the Content-Security-Policy worked out from its
 * finished index.html.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { contentPolicy } from '../sandbox/web/pages.ts';
import { buildApp, isConfiguration } from './tools/app-build.ts';
import { giveUp, root } from './tools/project.ts';

const [configuration = 'production'] = process.argv.slice(2);
if (!isConfiguration(configuration)) giveUp(`There is no build "${configuration}"`);

await buildApp(configuration, true).catch(giveUp);
const folder = `dist/${configuration}`;
console.log(`The ${configuration} build stands in ${folder}`);
const page = readFileSync(join(root, folder, 'index.html'), 'utf8');
console.log(`Its Content-Security-Policy: ${contentPolicy(page)}`);
