import { buildApp, isConfiguration } from './tools/app-build.ts';
import { giveUp } from './tools/project.ts';

const [configuration = 'production'] = process.argv.slice(2);
if (!isConfiguration(configuration)) giveUp(`There is no build "${configuration}"`);

await buildApp(configuration, true).catch(giveUp);
console.log(`The ${configuration} build stands in dist/${configuration}`);
