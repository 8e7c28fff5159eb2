/*
 * Serves GET requests under `/api/resources/` from a folder on disk; `undefined` tells the desk
 * that there is no such file.
 */
import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { mediaType } from '../web/media-types.ts';
import type { Incoming } from './incoming.ts';
import { Reply } from './replies.ts';

const folder = join(import.meta.dirname, '..', 'resources');

/** `sandbox/resources/` stands behind `/api/resources/`, file for file. */
export function resourceFile({ method, path }: Incoming): Reply | undefined {
  if (method !== 'GET' || !path.startsWith('/api/resources/')) return undefined;
  const file = join(folder, decodeURIComponent(path.slice('/api/resources/'.length)));
  if (!file.startsWith(folder) || !statSync(file, { throwIfNoEntry: false })?.isFile()) {
    return undefined;
  }
  // The file is read anew for each call, so a changed one shows without a restart.
  return new Reply(200, readFileSync(file), mediaType(file));
}
