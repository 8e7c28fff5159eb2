import { getConnInfo } from '@hono/node-server/conninfo';
import { Hono } from 'hono';
import type { Bank } from '../bank.ts';
import { clientBooks } from './client-books.ts';
import { answers, type Instruction } from './instructions.ts';

const loopback = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

/** What tests and demonstrations ask the bank and tell it, from this machine only. */
export function controls(bank: Bank): Hono {
  const app = new Hono();

  app.use(async (c, next) => {
    if (!loopback.test(getConnInfo(c).remote.address ?? '')) {
      return c.text('Only from this machine', 403);
    }
    c.header('Cache-Control', 'no-store');
    return next();
  });

  app.get('/messages', (c) => c.json(bank.messages));
  app.get('/calls', (c) => c.json(bank.received));
  app.get('/books/:login', (c) => {
    const books = clientBooks(bank, c.req.param('login'));
    return books ? c.json(books) : c.text('No such client', 404);
  });

  app.post('/next', async (c) => {
    const instruction = (await c.req.json().catch(() => ({}))) as Instruction;
    if (!instruction.match || !answers.includes(instruction.answer)) {
      return c.text(`Needs match, and an answer out of ${answers.join(', ')}`, 400);
    }
    bank.instructions.add(instruction);
    return c.body(null, 204);
  });

  app.post('/reset', (c) => {
    bank.reset();
    return c.body(null, 204);
  });

  return app;
}
