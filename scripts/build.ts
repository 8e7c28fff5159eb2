import { buildApp, isConfiguration } from './tools/app-build.ts';

const [configuration = 'production'] = process.argv.slice(2);
if (!isConfiguration(configuration)) {
  throw new Error(`There is no build "${configuration}"`);
}

try {
  await buildApp(configuration);
  console.log(`The ${configuration} build stands in dist/${configuration}`);
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}
