import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Bank } from '../bank.ts';
import { controls } from './controls.ts';

test('codes, books and instructions are for this machine only', async () => {
  const app = controls(new Bank({ quiet: true }));
  const status = async (call: string, remoteAddress?: string, more = {}) => {
    const [method, path] = call.split(' ');
    const request = {
      method,
      headers: { 'X-Forwarded-For': '127.0.0.1', Host: 'localhost:4200', ...more },
    };
    return (await app.request(path, request, { incoming: { socket: { remoteAddress } } })).status;
  };

  for (const call of [
    'GET /messages',
    'GET /calls',
    'GET /books/demo',
    'POST /next',
    'POST /reset',
  ]) {
    for (const stranger of ['192.168.1.127', '::ffff:10.127.0.1', 'fe80::1', undefined]) {
      assert.equal(await status(call, stranger), 403, `${call} from ${stranger}`);
    }
    for (const foreignPage of [
      { Host: 'localhost.evil.example:4200' },
      { Origin: 'https://evil.example' },
      { Origin: 'http://localhost:8080' },
      { Origin: 'null' },
    ]) {
      assert.equal(await status(call, '127.0.0.1', foreignPage), 403, JSON.stringify(foreignPage));
    }
  }
  for (const own of ['127.0.0.1', '::ffff:127.0.0.1', '::1']) {
    assert.equal(await status('GET /messages', own), 200, own);
  }
  assert.equal(await status('POST /reset', '::1', { Origin: 'http://localhost:4200' }), 204);
});
