/*
 * Builds an area whose two services share `read`: one sends a code for a type and subject, the
 * other checks it for the same pair and then runs the type's `signed`, if there is one.
 */
import { Refusal } from '../refusals.ts';
import type { Area, SigningType } from './area.ts';
import type { Call } from './call.ts';

/** The two services that sign for many areas, which they tell apart by `TYPE`. */
export function signingDesk(types: Map<string, SigningType>): Area {
  const read = (call: Call) => {
    const type = call.text('TYPE');
    const kind = types.get(type);
    if (!kind) throw new Refusal(-20001, `TYPE: ${[...types.keys()].join(', ')}`);
    const userData = (call.fields['USERDATA'] ?? {}) as Record<string, unknown>;
    const what = { type, subject: kind.subject?.(call, userData) };
    // The GUID is passed on only for types without `subject`, where nothing else names what was
    // signed.
    return { kind, what, guid: kind.subject ? undefined : String(userData['GUID']) };
  };
  return {
    services: {
      CB_REQUESTSIGN: (call) => {
        const { kind, what } = read(call);
        const sent = call.bank.signings.send(call.client, what, kind.purpose);
        return { RESULT: 0, RESULTTEXT: '', ...sent };
      },
      CB_CHECKSMSCODE: (call) => {
        const { kind, what, guid } = read(call);
        if (!call.bank.signings.accept(call.client, what, call.text('CODE'), guid)) {
          throw new Refusal(-20679, 'Неверный код подтверждения');
        }
        // Runs only after the code is accepted; fields from `signed` are added to the reply.
        return { RESULT: 0, ...kind.signed?.(call, what.subject ?? '') };
      },
    },
  };
}
