/*
 * Takes one incoming call to its reply. `answer` first looks for an instruction that a test has
 * left; without one, `carryOut` repeats the reply of an order already seen or passes the call to
 * `handle`, which finds the handler in tables gathered from all areas at load. Refusals thrown on
 * the way become replies in `settled`.
 */
import { areas } from '../areas/index.ts';
import type { Bank } from '../bank.ts';
import type { Instruction } from '../controls/instructions.ts';
import { Refusal, refusals, SessionGone } from '../refusals.ts';
import type { Area } from './area.ts';
import { Call } from './call.ts';
import type { Incoming } from './incoming.ts';
import {
  actionResult,
  json,
  refusalReply,
  Reply,
  serviceValue,
  sessionGoneReply,
} from './replies.ts';
import { resourceFile } from './resource-file.ts';
import { signingDesk } from './signing-desk.ts';

type Table = 'services' | 'actions' | 'openActions' | 'paths' | 'signings';
type Handlers<Kind extends Table> = Map<string, NonNullable<Area[Kind]>[string]>;

/** One table of all areas; two handlers for one call are a mistake that shows at start. */
function gather<Kind extends Table>(kind: Kind, from = areas): Handlers<Kind> {
  const table: Handlers<Kind> = new Map();
  for (const area of from) {
    for (const [name, handler] of Object.entries(area[kind] ?? {})) {
      if (table.has(name)) throw new Error(`Two handlers for ${name}`);
      table.set(name, handler as NonNullable<Area[Kind]>[string]);
    }
  }
  return table;
}

/**
 * Signing types are gathered first because the desk built from them is itself one more area, whose
 * two services then join the same check for duplicates.
 */
const services = gather('services', [...areas, signingDesk(gather('signings'))]);
const actions = gather('actions');
const openActions = gather('openActions');
const paths = gather('paths');

function handlerOf({ service, envelope, method, path }: Incoming) {
  // The service is tested before the envelope, since service calls arrive in an envelope too. An
  // empty service code still counts as a service here.
  if (service !== undefined) return { name: service, handler: services.get(service) };
  if (envelope) {
    const name = `${envelope.module} ${envelope.action}`;
    const open = openActions.get(name);
    // An open action wins over a signed-in one of the same name. `open` decides later whether a
    // session is needed.
    return { name, handler: open ?? actions.get(name), open: Boolean(open) };
  }
  const name = `${method} ${path}`;
  const handler = paths.get(name) ?? paths.get(name.replace(/[^/]*$/, '*'));
  return { name, handler, open: true };
}

/** The connection breaks: before the bank has heard the call, on the way back, or before the first word of a reply. */
export type BrokenLine = 'refused' | 'lost' | 'closed';

/**
 * `unref` lets the process end without waiting for a delayed reply.
 */
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms).unref());

/** Answers a call as tests have told the bank to, or else as the bank does. */
export async function answer(bank: Bank, incoming: Incoming): Promise<Reply | BrokenLine> {
  const instruction = bank.instructions.take(incoming);
  switch (instruction?.answer) {
    // Covers both no instruction at all and one that names no answer.
    case undefined:
      return carryOut(bank, incoming);
    case 'fail':
      return failure(incoming, instruction);
    case 'unauthorised':
      return json({ errorText: 'Unauthorized' }, 401);
    case 'refuse-connection':
      return 'refused';
    // Here, as for 'hang-up' and 'empty', the call is carried out before its reply is dropped, so
    // the caller sees a failure although the books may have changed.
    case 'lose-reply':
      await carryOut(bank, incoming);
      return 'lost';
    case 'hang-up':
      await carryOut(bank, incoming);
      return 'closed';
    case 'empty':
      await carryOut(bank, incoming);
      return json({});
    case 'declined':
      return actionResult({ Result: 'Declined', Value: { ERRORMESSAGE: instruction.errorText } });
    case 'code-one':
      return serviceValue({ ERRORCODE: 1, ERRORMESSAGE: instruction.errorText });
    case 'body':
      return json(instruction.body ?? {});
    // The work is done at once; only the reply waits.
    case 'late': {
      const reply = await carryOut(bank, incoming);
      await pause(instruction.ms ?? 3000);
      return reply;
    }
    case 'held': {
      const reply = await carryOut(bank, incoming);
      await bank.instructions.hold();
      return reply;
    }
    // The question stands in for the reply, and the call runs after the right code. It goes to
    // `carryOut`, not back to `answer`, so it takes no second instruction. `settled` is needed
    // because reading `client` throws when the session is gone.
    case 'confirm':
      return settled(() => {
        const { client, session } = new Call(bank, incoming);
        const code = bank.confirmations.code(client, 'для подтверждения операции');
        return bank.confirmations.ask(session, client, [code], () => carryOut(bank, incoming));
      });
  }
}

function failure({ service }: Incoming, { errorCode, errorText }: Instruction): Reply {
  const text = errorText ?? refusals.ServiceUnavailable;
  // Only a service call with a numeric code fails inside a 200 reply; a text code, or a call that
  // is no service, gets status 500.
  if (service !== undefined && typeof errorCode === 'number') {
    return serviceValue({ ERRORCODE: errorCode, ERRORMESSAGE: text });
  }
  const code = errorCode ?? 'ServiceUnavailable';
  return json({ code: String(code), errorCodeText: String(code), detail: text }, 500);
}

/** An order that a browser has sent again by itself moves nothing, and is answered like the first. */
function carryOut(bank: Bank, incoming: Incoming): Promise<Reply> {
  const key = incoming.headers.get('Idempotency-Key');
  // The promise is stored, not its result, so a repeat that comes while the first is still running
  // waits for the same work. A call without the header is not remembered.
  const reply = bank.answeredOrders.get(key ?? '') ?? handle(bank, incoming);
  if (key) bank.answeredOrders.set(key, reply);
  return reply;
}

/** Carries a call to its handler. */
async function handle(bank: Bank, incoming: Incoming): Promise<Reply> {
  const { name, handler, open } = handlerOf(incoming);
  if (!handler) return resourceFile(incoming) ?? unknown(bank, name);
  return settled(async () => {
    const call = new Call(bank, incoming);
    if (!open) checkClient(call);
    const result = await handler(call);
    // A path handler may return nothing, and that is answered like a call with no handler.
    if (!result) return unknown(bank, name);
    return result instanceof Reply ? result : serviceValue(result);
  });
}

/** Puts refusals into their wire form. */
async function settled(work: () => Reply | Promise<Reply>): Promise<Reply> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof SessionGone) return sessionGoneReply();
    if (error instanceof Refusal) return refusalReply(error);
    // Other errors are no answer to the client and go on to the caller.
    throw error;
  }
}

function unknown(bank: Bank, name: string): Reply {
  bank.say(`Неизвестный вызов «${name}»: нужен обработчик в sandbox/areas (или файл в resources)`);
  return json({ code: 'UnknownCall', detail: `${refusals.UnknownCall}: ${name}` }, 501);
}

/** Only a signed-in client passes, and only with the identifier that belongs to the session. */
function checkClient({ bank, client, fields }: Call): void {
  // Taking `client` from the call has already run its getter, so a call without a live session
  // stops before this line, even if it names no client.
  const named = fields['IDCLIENT'];
  if (named === undefined || String(named) === client.customerId) return;
  bank.say(`Вызов с клиентом ${String(named)} в сессии клиента ${client.customerId}`);
  throw new Refusal(-20002, 'Клиент не совпадает с сессией');
}
