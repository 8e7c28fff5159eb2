import { startBank } from '../sandbox/server.ts';
import { buildApp } from './tools/app-build.ts';
import { tell } from './tools/greeting.ts';

const pages = await buildApp('demo');
const bank = await startBank({ port: Number(process.env['PORT'] ?? 4200), pages });
tell(bank.url);
