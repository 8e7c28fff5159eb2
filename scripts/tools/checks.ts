import type { Step } from './steps.ts';

/** The compiler keeps what it has found, and the next time looks only at what has changed. */
const typesOf = (project: string): Step['command'] => [
  'tsc',
  ...['-p', `tsconfig.${project}.json`, '--noEmit'],
  ...['--incremental', '--tsBuildInfoFile', `.angular/types/${project}.tsbuildinfo`],
];

export const types = {
  application: {
    name: 'types of the application',
    command: ['ngc', '-p', 'tsconfig.app.json', '--noEmit'],
  },
  tests: { name: 'types of its tests', command: typesOf('test') },
  tools: { name: 'types of bank, journeys and scripts', command: typesOf('node') },
} satisfies Record<string, Step>;

export const layers: Step = {
  name: 'layers',
  command: ['depcruise', '--config', '.dependency-cruiser.js', 'src', 'sandbox', 'e2e', 'scripts'],
};
