import { buildApp, type Configuration } from './tools/app-build.ts';

const [configuration = 'production'] = process.argv.slice(2);
if (configuration !== 'production' && configuration !== 'demo') {
  throw new Error(`There is no build "${configuration}": say production or demo`);
}

try {
  await buildApp(configuration satisfies Configuration);
  console.log(`The ${configuration} build stands in dist/${configuration}`);
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}
