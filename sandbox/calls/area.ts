import type { Bank } from '../bank.ts';
import type { Seed } from '../books/open-books.ts';
import type { Call } from './call.ts';
import type { Reply } from './replies.ts';

type Later<T> = T | Promise<T>;

/** One `TYPE` of CB_REQUESTSIGN and CB_CHECKSMSCODE. */
export interface SigningType {
  /** Follows the code in the message, as "для подписания уведомления". */
  purpose: string;
  /** What `USERDATA` names as signed; may refuse. Without it the `GUID` of the newest code names it. */
  subject?(call: Call, userData: Record<string, unknown>): string;
  /** Where the accepted code is itself the deed. An order that follows calls `bank.signings.spend`. */
  signed?(call: Call, subject: string): object | void;
}

/**
 * The calls that one area of the bank answers. Handlers throw a `Refusal` to say no. Services and
 * actions reach their handler only for a signed-in client, who is in `call.client`.
 */
export interface Area {
  /** By service code. A plain record becomes the reply's `Value`, with an `ERRORCODE` of 0. */
  services?: Record<string, (call: Call) => Later<object>>;
  /** By the `TYPE` that the area signs under. */
  signings?: Record<string, SigningType>;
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
