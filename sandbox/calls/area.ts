import type { Bank } from '../bank.ts';
import type { Seed } from '../books/open-books.ts';
import type { Call } from './call.ts';
import type { Reply } from './replies.ts';

type Later<T> = T | Promise<T>;

/**
 * The calls that one area of the bank answers. Handlers throw a `Refusal` to say no. Services and
 * actions reach their handler only for a signed-in client, who is in `call.client`.
 */
export interface Area {
  /** By service code. A plain record becomes the reply's `Value`, with an `ERRORCODE` of 0. */
  services?: Record<string, (call: Call) => Later<object>>;
  /** By `module action`, as `models/accounts server/getBalanceInfo`. */
  actions?: Record<string, (call: Call) => Later<Reply>>;
  /** The same for calls that are answered before anybody has signed in. */
  openActions?: Record<string, (call: Call) => Later<Reply>>;
  /**
   * By method and path, as `POST /pushes/api/app/token/delete`; `*` stands for any last name.
   * Nothing returned means that there is nothing of that name.
   */
  paths?: Record<string, (call: Call) => Later<Reply | undefined>>;
  /** Adds the area's own products and past operations to the books of every new bank. */
  seed?: Seed;
  /** Words for tests and demonstrations: `POST /sandbox/NAME` with JSON; the result goes back. */
  controls?: Record<string, (bank: Bank, fields: Record<string, unknown>) => unknown>;
}
