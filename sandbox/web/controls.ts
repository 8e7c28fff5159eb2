/*
 * Builds a small web app through which tests read what a bank has recorded, queue instructions for
 * its coming calls and reset it. The loopback guard is registered ahead of the routes, so it runs
 * before each of them.
 */
import { getConnInfo } from '@hono/node-server/conninfo';
import { Hono } from 'hono';
import type { Bank } from '../bank.ts';
import { answers, type Instruction } from './told.ts';

const loopback = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

/** What tests and demonstrations ask the bank and tell it, from this machine only. */
export function controls(bank: Bank): Hono {
  const app = new Hono();

  app.use(async (c, next) => {
    if (!loopback.test(getConnInfo(c).remote.address ?? ''))
      return c.text('Только с этой машины', 403);
    return next();
  });

  app.get('/messages', (c) => c.json(bank.messages));
  app.get('/calls', (c) => c.json(bank.told.calls));

  app.post('/next', async (c) => {
    // A body that does not parse becomes an empty object, which has no match and so ends in the
    // 400 below.
    const instruction = (await c.req.json().catch(() => ({}))) as Instruction;
    if (!instruction.match || !answers.includes(instruction.answer)) {
      return c.text(`match is missing, or answer is none of ${answers.join(', ')}`, 400);
    }
    bank.told.add(instruction);
    return c.body(null, 204);
  });

  app.post('/reset', (c) => {
    bank.reset();
    return c.body(null, 204);
  });

  return app;
}
