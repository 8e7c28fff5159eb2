import type { Bank } from '../bank.ts';
import { areas } from '../areas/index.ts';
import type { Area } from './area.ts';
import { Call } from './call.ts';
import type { Incoming } from './incoming.ts';
import { json, Refusal, Reply, serviceValue, SessionGone } from './replies.ts';

/** One table of all areas; two handlers for one call are a mistake that shows at start. */
function gather<K extends keyof Area>(kind: K): Map<string, NonNullable<Area[K]>[string]> {
  const table = new Map<string, NonNullable<Area[K]>[string]>();
  for (const area of areas) {
    for (const [name, handler] of Object.entries(area[kind] ?? {})) {
      if (table.has(name)) throw new Error(`Two handlers for ${name}`);
      table.set(name, handler as NonNullable<Area[K]>[string]);
    }
  }
  return table;
}

const services = gather('services');
const actions = gather('actions');
const paths = gather('paths');

/** Carries a call to its handler and puts refusals into their wire form. */
export async function answer(bank: Bank, incoming: Incoming): Promise<Reply> {
  const { envelope, service, method, path } = incoming;
  const call = new Call(bank, incoming);
  try {
    if (service !== undefined) {
      const handler = services.get(service);
      if (!handler) return unknown(bank, `услуга ${service || 'без кода'}`);
      const result = await handler(call);
      return result instanceof Reply ? result : serviceValue(result);
    }
    const name = envelope ? `${envelope.module} ${envelope.action}` : `${method} ${path}`;
    const handler = envelope ? actions.get(name) : paths.get(name);
    return handler ? await handler(call) : unknown(bank, name);
  } catch (error) {
    if (error instanceof SessionGone) return error.asError();
    if (!(error instanceof Refusal)) throw error;
    return service === undefined ? error.asError() : error.asServiceValue();
  }
}

function unknown(bank: Bank, name: string): Reply {
  bank.say(`Неизвестный вызов: ${name}. Ему нужен обработчик в sandbox/areas/`);
  return json({ code: 'UnknownCall', detail: `Банк не знает вызова: ${name}` }, 501);
}
