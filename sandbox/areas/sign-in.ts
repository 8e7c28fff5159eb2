/*
 * Signs clients in and out, and passes on their answers to pending confirmations. A logon finds
 * the client, checks the remaining attempts and then the password, and either enters at once or
 * leaves the entering to a callback that waits for a code. Entering ties the session to the client
 * and moves the sign-in times along, which the profile call later reads for the last logon.
 */
import { randomUUID } from 'node:crypto';
import { momentText } from '../books/dates.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { actionResult, json, readResult, type Reply, resultOf } from '../calls/replies.ts';
import { unwrapPassword } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { isRecovering } from './access-recovery.ts';

/** How a blocked client is answered: as the host behind the bank reports it. */
const blocked = (): Reply => {
  const Reason =
    "Response for card status 'Restricted' in authorization scheme #1. Card is blocked";
  const Fault = { faultcode: 'AuthenticationError', detail: { HostFault: { Reason } } };
  const response = { mcp: { Body: { Fault } } };
  return json({ code: 'AuthenticationError', detail: Reason, data: { response } }, 400);
};

export const signIn: Area = {
  actions: {
    'models/user server/getInfo': (call) => {
      const { bank, client } = call;
      // This is the sign-in before the current one, since entering has already moved the times
      // along. When there is none, a moment 20 hours ago is shown.
      const { before } = bank.access(client).signIns;
      return readResult({
        CustomerId: client.customerId,
        Name: `${client.surname} ${client.name} ${client.patronymic}`,
        BirthDay: client.birthday,
        Sex: client.sex,
        LastLogonTime: momentText(before ?? new Date(bank.now().getTime() - 20 * 3_600_000)),
        LastCustomerLocation: 'Москва',
        NumericAlias: client.phone,
        TextAlias: client.alias,
        ...(client.avatar && {
          Avatar: {
            Properties: { AvatarData: client.avatar.data, AvatarInfo: client.avatar.type },
          },
        }),
      });
    },
  },

  openActions: {
    'models/user server/doLogon': (call) => {
      const { bank, session } = call;
      const login = call.text('login');
      // The last ten digits make the ways of writing a phone number equal: +7 (900) 000-00-01 and
      // 8 900 000 00 01 both become 9000000001.
      const digits = login.replace(/\D/g, '').slice(-10);
      const client = bank.books.clients.find(
        (one) => one.alias === login.toLowerCase() || one.phone === digits,
      );
      if (!client) throw new Refusal('AuthenticationError');

      const access = bank.access(client);
      // Checked before the password, so a client with no attempts left gets the blocked reply even
      // with the right one.
      if (access.passwords.left(bank.now()) === 0) return blocked();
      const isRecovery = isRecovering(call, client);
      const password = unwrapPassword(call.text('password'));
      // An empty result of unwrapping counts as a wrong attempt too. A recovery is not compared
      // with the password.
      if (!isRecovery && (!password || password !== client.password)) {
        access.passwords.wrong(bank.now());
        throw new Refusal('AuthenticationError');
      }
      access.passwords.right();

      const { deviceId } = (call.fields['deviceData'] ?? {}) as { deviceId?: string };
      const hasOwnPassword = !isRecovery && !client.isPasswordTemporary;
      // A temporary password or a recovery makes the device count as unknown, even if its
      // identifier is in the list.
      const known = hasOwnPassword && deviceId !== undefined && access.devices.has(deviceId);
      // Runs now or after the code is accepted. The session gets its client and the right to set a
      // password before the refusal for a temporary password is thrown, so both outlast it; the
      // sign-in times and devices stay as they were.
      const enter = () => {
        session.client = client.login;
        session.maySetPassword = !hasOwnPassword;
        if (isRecovery) return actionResult();
        if (!hasOwnPassword) throw new Refusal('UndefinedSecretCode');
        // The right side is evaluated first, so before receives the old last.
        access.signIns = { last: bank.now(), before: access.signIns.last };
        if (known) return actionResult();
        const DeviceId = randomUUID();
        access.devices.add(DeviceId);
        return actionResult({ DeviceId });
      };
      if (known || (hasOwnPassword && !client.codeOnNewDevice)) return enter();
      const code = bank.confirmations.code(client, 'для входа в приложение');
      return bank.confirmations.ask(session, client, [code], enter);
    },

    'models/user server/doLogout': ({ bank, session }: Call) => {
      bank.sessions.close(session);
      return actionResult();
    },

    /** The client's answer to a question about an operation that waits for it. */
    'system/refinements server/processRefinement': async (call) => {
      const id = call.text('thisTranId');
      const answer = (call.fields['refinements'] ?? {}) as Record<string, unknown>;
      const reply = await call.bank.confirmations.answer(call.session, id, answer);
      const result = resultOf(reply);
      // An identifier that the confirmed operation has put into its result is kept; otherwise the
      // question's own is filled in.
      if (result) result['TransactionId'] ??= id;
      return reply;
    },
  },
};
