import type { Call } from './call.ts';
import type { Reply } from './replies.ts';

type Later<T> = T | Promise<T>;

/**
 * The calls that one area of the bank answers. Handlers throw `Refusal` to say no and take the
 * client from `call.client`, which turns away whoever is not signed in.
 */
export interface Area {
  /** By service code. A plain record becomes the reply's `Value`; its `ERRORCODE` is 0. */
  services?: Record<string, (call: Call) => Later<object>>;
  /** By `module action`, as `models/user server/doLogon`. */
  actions?: Record<string, (call: Call) => Later<Reply>>;
  /** By method and path, as `GET /api/resources/FastButtons/fast-buttons.json`. */
  paths?: Record<string, (call: Call) => Later<Reply>>;
}
