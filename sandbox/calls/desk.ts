import { areas } from '../areas/index.ts';
import type { Bank } from '../bank.ts';
import type { Instruction } from '../controls/instructions.ts';
import { Refusal, refusals, SessionGone } from '../refusals.ts';
import type { Area } from './area.ts';
import { Call } from './call.ts';
import type { Incoming } from './incoming.ts';
import { json, refusalReply, Reply, serviceValue, sessionGoneReply } from './replies.ts';
import { resourceFile } from './resource-file.ts';

type Handlers<Kind extends keyof Area> = Map<string, NonNullable<Area[Kind]>[string]>;

/** One table of all areas; two handlers for one call are a mistake that shows at start. */
function gather<Kind extends keyof Area>(kind: Kind): Handlers<Kind> {
  const table: Handlers<Kind> = new Map();
  for (const area of areas) {
    for (const [name, handler] of Object.entries(area[kind] ?? {})) {
      if (table.has(name)) throw new Error(`Two handlers for ${name}`);
      table.set(name, handler as NonNullable<Area[Kind]>[string]);
    }
  }
  return table;
}

const services = gather('services');
const actions = gather('actions');
const paths = gather('paths');

/** The connection breaks: before the bank has heard the call, or on the way back. */
export type BrokenLine = 'refused' | 'lost';

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms).unref());

/** Answers a call as tests have told the bank to, or else as the bank does. */
export async function answer(bank: Bank, incoming: Incoming): Promise<Reply | BrokenLine> {
  const instruction = bank.instructions.take(incoming);
  switch (instruction?.answer) {
    case undefined:
      return carryOut(bank, incoming);
    case 'fail':
      return failure(incoming, instruction);
    case 'unauthorised':
      return json({ errorText: 'Unauthorized' }, 401);
    case 'refuse-connection':
      return 'refused';
    case 'lose-reply':
      await carryOut(bank, incoming);
      return 'lost';
    case 'late': {
      const reply = await carryOut(bank, incoming);
      await pause(instruction.ms ?? 3000);
      return reply;
    }
    case 'confirm': {
      const { client, session } = new Call(bank, incoming);
      const code = bank.confirmations.code(client, 'для подтверждения операции');
      return bank.confirmations.ask(session, client, [code], () => carryOut(bank, incoming));
    }
  }
}

function failure({ service }: Incoming, { errorCode, errorText }: Instruction): Reply {
  const text = errorText ?? refusals.ServiceUnavailable;
  if (service !== undefined && typeof errorCode === 'number') {
    return serviceValue({ ERRORCODE: errorCode, ERRORMESSAGE: text });
  }
  const code = errorCode ?? 'ServiceUnavailable';
  return json({ code: String(code), errorCodeText: String(code), detail: text }, 500);
}

/** Carries a call to its handler and puts refusals into their wire form. */
async function carryOut(bank: Bank, incoming: Incoming): Promise<Reply> {
  const { envelope, service, method, path } = incoming;
  const call = new Call(bank, incoming);
  const name =
    service ?? (envelope ? `${envelope.module} ${envelope.action}` : `${method} ${path}`);
  const handler = (service !== undefined ? services : envelope ? actions : paths).get(name);
  if (!handler) {
    const file = method === 'GET' && resourceFile(path);
    if (file) return file;
    bank.say(`Неизвестный вызов «${name}»: ему нужен обработчик в sandbox/areas`);
    return json({ code: 'UnknownCall', detail: `${refusals.UnknownCall}: ${name}` }, 501);
  }
  try {
    const result = await handler(call);
    return result instanceof Reply ? result : serviceValue(result);
  } catch (error) {
    if (error instanceof SessionGone) return sessionGoneReply();
    if (error instanceof Refusal) return refusalReply(error);
    throw error;
  }
}
