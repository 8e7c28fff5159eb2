import { buildApp } from '../scripts/tools/app-build.ts';

/** Journeys walk through the demonstration build of the present sources. */
export default async function setup(): Promise<void> {
  await buildApp('demo');
}
