import { existsSync, readFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { createAdaptorServer, type HttpBindings } from '@hono/node-server';
import { Hono, type Context } from 'hono';
import { Bank } from './bank.ts';
import { answer } from './calls/desk.ts';
import { readCall } from './calls/incoming.ts';
import { controls } from './web/controls.ts';
import { pagesFrom, typeOf } from './web/pages.ts';
import { settingsFor } from './web/settings.ts';
import { withoutSecrets } from './web/told.ts';

export interface StartOptions {
  /** 0 takes a free one. */
  port: number;
  /** Folder of the built application, served from `/`. */
  pages?: string;
  /** Nothing in the terminal; codes are then found in `/sandbox/messages`. */
  quiet?: boolean;
  /** The day at which the bank's clock starts; the present by default. */
  today?: Date;
}

export interface RunningBank {
  url: string;
  port: number;
  close(): Promise<void>;
}

const resources = join(import.meta.dirname, 'resources');

/** Starts a stand-in bank with books of its own; many may run side by side. */
export async function startBank(options: StartOptions): Promise<RunningBank> {
  const bank = new Bank(options);
  const app = new Hono<{ Bindings: HttpBindings }>();

  app.get('/settings/tevlar-settings.json', (c) => {
    c.header('Cache-Control', 'no-store');
    return c.json(settingsFor(new URL(c.req.url).origin));
  });
  app.route('/sandbox', controls(bank));

  const serve = async (c: Context) => {
    const incoming = await readCall(c.req.raw);
    const { envelope, service, method, path, fields } = incoming;
    bank.told.calls.push({
      at: bank.now().toISOString(),
      method,
      path,
      ...(service !== undefined && { service }),
      ...(envelope && { module: envelope.module, action: envelope.action }),
      fields: withoutSecrets(fields),
    });
    const file = path.startsWith('/api/resources/')
      ? join(resources, path.slice('/api/resources/'.length))
      : '';
    c.header('Cache-Control', 'no-store');
    if (file.startsWith(resources) && existsSync(file)) {
      c.header('Content-Type', typeOf(file));
      return c.body(readFileSync(file));
    }
    const reply = await answer(bank, incoming);
    return c.json(reply.body as object, reply.status as 200);
  };
  app.all('/api/*', serve);

  if (options.pages) app.get('*', pagesFrom(options.pages));

  const server = createAdaptorServer({ fetch: app.fetch });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(options.port, resolve);
  });
  const { port } = server.address() as AddressInfo;
  return {
    port,
    url: `http://localhost:${port}`,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}
