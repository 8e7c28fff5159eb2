/*
 * Builds the demo unless its sources are unchanged, then starts the bank with that folder and
 * prints its address.
 */
import { startBank } from '../sandbox/server.ts';
import { buildApp } from './tools/app-build.ts';
import { tell } from './tools/greeting.ts';
import { giveUp } from './tools/project.ts';

const port = Number(process.env['PORT'] ?? 4200);
const pages = await buildApp('demo').catch(giveUp);
const bank = await startBank({ port, host: process.env['HOST'], pages }).catch(giveUp);
tell(bank.url);
