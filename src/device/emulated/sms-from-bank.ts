import { EmulatedPhone } from './emulated-phone';

interface Message {
  kind: 'sms' | 'push';
  text: string;
  push?: { token: string; id: string; title: string; link?: string };
}

const INTERVAL = 500;
/** A message never outruns the reply to the call that has caused it. */
const DELIVERY_TIME = 1000;

/** Brings what the stand-in bank sends to the phone. Another server has no such list, and the phone stops asking. */
export async function receiveFromBank(phone: EmulatedPhone): Promise<void> {
  let known: number | undefined;
  const ask = async (): Promise<void> => {
    const reply = await fetch('/sandbox/messages');
    if (!reply.ok || !reply.headers.get('content-type')?.includes('json')) return;
    // Newest first.
    const messages = (await reply.json()) as Message[];
    const fresh = messages.slice(0, Math.max(0, messages.length - (known ?? messages.length)));
    known = messages.length;
    for (const { kind, text, push } of fresh.reverse()) {
      setTimeout(() => {
        const { notifications, pushRegistered } = phone.settings;
        const takesPush = notifications === 'allowed' && pushRegistered;
        if (kind === 'sms') phone.sms(text);
        else if (takesPush && push?.token === phone.pushToken) phone.push(text, push);
      }, DELIVERY_TIME);
    }
    setTimeout(() => void ask().catch(() => undefined), INTERVAL);
  };
  await ask().catch(() => undefined);
}
