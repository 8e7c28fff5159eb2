import type { ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import { createAdaptorServer, type HttpBindings } from '@hono/node-server';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { type Context, Hono } from 'hono';
import { compress } from 'hono/compress';
import { setCookie } from 'hono/cookie';
import { chatSockets } from './areas/chat/chat.ts';
import { areas } from './areas/index.ts';
import { Bank, type BankOptions } from './bank.ts';
import { disagreements } from './books/agreement.ts';
import { answer, type BrokenLine } from './calls/desk.ts';
import { readCall, sessionCookie } from './calls/incoming.ts';
import { controls } from './controls/controls.ts';
import { describe } from './controls/received.ts';
import { pagesFrom } from './web/pages.ts';

export interface StartOptions extends Omit<BankOptions, 'seeds'> {
  /** 0 takes a free one. */
  port: number;
  /** The interface to listen on; this machine alone when absent. */
  host?: string;
  /** Folder of the built application, served from `/`. */
  pages?: string;
  /** Holds every call and file back by a chance time up to this many milliseconds. */
  lag?: number;
}

export interface RunningBank {
  url: string;
  port: number;
  /** Where its books contradict themselves; nothing while they agree. */
  disagreements(): string[];
  /** Instructions for calls that never came. */
  untaken(): string[];
  close(): Promise<void>;
}

/** Where the bank and the services beside it are reached. */
export const addresses = [
  '/api/*',
  '/settings/*',
  '/lyv-vendrix/*',
  '/szn/*',
  '/pushes/*',
  '/chat-service/*',
  '/suggestions/*',
  '/metric/*',
];

const cookieOptions = { path: '/', httpOnly: true, sameSite: 'Lax' } as const;

/** Starts a stand-in bank with books of its own; many may run side by side in one process. */
export async function startBank(options: StartOptions): Promise<RunningBank> {
  const bank = new Bank({ ...options, seeds: areas.flatMap(({ seed }) => seed ?? []) });
  const app = new Hono<{ Bindings: HttpBindings }>();

  const serve = async (c: Context<{ Bindings: HttpBindings }>) => {
    const call = await readCall(c.req.raw);
    const now = bank.now();
    bank.received.push(describe(call, now, bank.sessions.find(call.sessionId, now)?.client));
    const reply = await answer(bank, call);
    if (typeof reply === 'string') return breakLine(c, reply);
    // Whoever has just signed in is known by the cookie from now on.
    const session = bank.sessions.find(call.sessionId, bank.now());
    if (call.envelope && session?.client) setCookie(c, sessionCookie, session.id, cookieOptions);
    c.header('Cache-Control', 'no-store');
    c.status(reply.status as 200);
    if (!reply.type) return reply.body === null ? c.body(null) : c.json(reply.body as object);
    c.header('Content-Type', reply.type);
    return c.body(reply.body as Uint8Array<ArrayBuffer>);
  };
  app.use(async (c, next) => (isWellFormed(c.req.url) ? next() : c.text('Malformed path', 400)));
  const { lag } = options;
  if (lag) {
    app.use(async (c, next) => {
      if (!c.req.path.startsWith('/sandbox/')) await sleep(Math.random() * lag);
      await next();
    });
  }
  // A release has them as a file beside its pages, and files are packed.
  app.use('/settings/*', compress());
  for (const address of addresses) app.all(address, serve);
  app.route('/sandbox', controls(bank));
  if (options.pages) app.get('*', pagesFrom(options.pages));
  app.onError((error, c) => {
    console.error(error);
    return c.json({ code: 'SandboxError', errorCodeText: 'PLATFORM_INTERNAL_ERROR' }, 500);
  });

  // An idle connection is the caller's to close: a call that meets the bank's closing is lost.
  const serverOptions = { keepAliveTimeout: 0 };
  const server = createAdaptorServer({ fetch: app.fetch, serverOptions });
  const sockets = chatSockets(bank);
  server.on('upgrade', sockets.upgrade);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(options.port, options.host ?? '127.0.0.1', resolve);
  });
  const { port } = server.address() as AddressInfo;
  return {
    port,
    url: `http://localhost:${port}`,
    disagreements: () => disagreements(bank.books),
    untaken: () => bank.instructions.untaken,
    close: () =>
      new Promise((resolve) => {
        sockets.close();
        server.close(() => resolve());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

/** Whether the path can be decoded, and each of its names could be that of a file. */
function isWellFormed(url: string): boolean {
  try {
    const names = decodeURIComponent(new URL(url).pathname).split('/');
    return names.every((name) => !name.includes('\0') && Buffer.byteLength(name) <= 255);
  } catch {
    return false;
  }
}

/**
 * What a broken connection looks like. The emulated phone names itself in a header and is told
 * the status of its native client: no network, or an answer that never came. To a browser the
 * lost reply breaks off after its head: after a connection that closes without a word, browsers
 * send the call again by themselves.
 */
function breakLine(c: Context<{ Bindings: HttpBindings }>, line: BrokenLine): Response {
  if (c.req.header('X-Emulated-Phone')) {
    return c.body(null, 503, { 'X-Network-Status': line === 'refused' ? '-6' : '-4' });
  }
  const response = c.env.outgoing as ServerResponse;
  if (line === 'closed') {
    response.destroy();
    return RESPONSE_ALREADY_SENT;
  }
  response.writeHead(200, { 'Content-Type': 'application/json', 'Content-Length': '1000' });
  response.write('{', () => response.destroy());
  return RESPONSE_ALREADY_SENT;
}
