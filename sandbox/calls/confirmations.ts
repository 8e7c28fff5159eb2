import { randomInt } from 'node:crypto';
import type { Access } from '../access.ts';
import type { Client } from '../books/records.ts';
import { Refusal } from '../refusals.ts';
import type { Session } from '../sessions.ts';
import { newTransaction, Reply } from './replies.ts';

/** What confirmations need of their bank. */
interface Office {
  now(): Date;
  sms(client: Client, text: string): void;
  access(client: Client): Access;
}

/** One item of a confirmation request, in the form in which the application reads it. */
interface Item {
  Pid: { Id: string };
  Properties: {
    FieldType: 'Input' | 'Text';
    Value?: string;
    FieldLabel?: string;
    Property?: object;
  };
}

/** One thing that the client is asked for, and the judge of the answer. */
export interface Step {
  asks: 'OTP' | 'OTPAddress' | 'CustomerConfirmation';
  items: Item[];
  /** Throws a refusal when the answer is wrong. */
  judge(answer: Record<string, unknown>): void;
}

interface Pending {
  session: Session;
  client: Client;
  steps: (() => Step)[];
  step: Step;
  carryOut: () => Reply | Promise<Reply>;
}

const item = (
  Id: string,
  Value: string,
  FieldLabel = '',
  FieldType: 'Input' | 'Text' = 'Text',
) => ({
  Pid: { Id },
  Properties: { FieldType, Value, FieldLabel },
});

/** Operations that wait until their client has confirmed them. */
export class Confirmations {
  private readonly _bank: Office;
  private readonly _pending = new Map<string, Pending>();

  constructor(bank: Office) {
    this._bank = bank;
  }

  /**
   * Answers a call with the first of the steps; when the client has gone through all of them,
   * the operation is carried out, once. A step begins when its turn comes: that is when its
   * code is sent.
   */
  ask(
    session: Session,
    client: Client,
    steps: (() => Step)[],
    carryOut: Pending['carryOut'],
  ): Reply {
    const [first, ...rest] = steps;
    const step = first();
    const thisTranId = newTransaction();
    this._pending.set(thisTranId, { session, client, steps: rest, step, carryOut });
    const ActionRs = { [step.asks]: step.items };
    // No error code: that is how the application tells a question from a refusal. Any status beside
    // 2xx will do; of those, browsers report only 4xx and 5xx as errors in their console.
    return new Reply(300, { data: { response: { thisTranId, mcp: { Body: { ActionRs } } } } });
  }

  /** Takes the client's answer to the latest question about an operation. */
  async answer(
    session: Session,
    thisTranId: string,
    answer: Record<string, unknown>,
  ): Promise<Reply> {
    const pending = this._pending.get(thisTranId);
    if (pending?.session !== session) throw new Refusal('OperationNotFound');
    pending.step.judge(answer);
    this._pending.delete(thisTranId);
    const { client, steps, carryOut } = pending;
    return steps.length ? this.ask(session, client, steps, carryOut) : carryOut();
  }

  /** A one-time code by SMS. `purpose` follows the code, as "для входа в приложение". */
  code(client: Client, purpose: string, lifetime = 120): () => Step {
    const { codes } = this._bank.access(client);
    return () => {
      const now = this._bank.now();
      const code = String(randomInt(10_000)).padStart(4, '0');
      const triesLeft = codes.left(now);
      if (triesLeft > 0) this._bank.sms(client, `Код ${code} ${purpose}. Никому его не сообщайте`);
      return {
        asks: 'OTP',
        items: [
          item('OTP', '', 'Код из СМС', 'Input'),
          item('TriesLeft', String(triesLeft)),
          item('LifeTime', String(lifetime)),
          item('Address', `+7 *** *** ${client.phone.slice(-4)}`),
        ],
        judge: ({ OTP }) => {
          const judged = this._bank.now();
          if (codes.left(judged) === 0) throw new Refusal('InvalidDynamicPassword');
          if (judged.getTime() - now.getTime() > lifetime * 1000) {
            throw new Refusal('DynamicPasswordExpired');
          }
          if (OTP !== code) {
            codes.wrong(judged);
            throw new Refusal('InvalidDynamicPassword');
          }
          codes.right();
        },
      };
    };
  }

  /** Six digits that another system sends and checks. */
  outsideCode(client: Client, purpose: string): () => Step {
    return () => {
      const code = String(randomInt(1_000_000)).padStart(6, '0');
      this._bank.sms(client, `Код ${code} ${purpose}. Никому его не сообщайте`);
      return {
        asks: 'CustomerConfirmation',
        items: [
          item('ExternalOtp', '', 'Код из СМС', 'Input'),
          item('Alias', `7${client.phone}`),
          item('ExternalOtpDescription', 'Введите код Системы быстрых платежей'),
        ],
        judge: ({ ExternalOtp }) => {
          if (ExternalOtp !== code) throw new Refusal('FpsNspk.Alias.BadExtOtp');
        },
      };
    };
  }

  /** The client chooses where the code is sent. */
  address(client: Client): () => Step {
    return () => {
      const phone = `+7 *** *** ${client.phone.slice(-4)}`;
      const list = [
        { Pid: { Address: phone }, Properties: { Title: `СМС на ${phone}`, Default: true } },
      ];
      const question = item('OTPAddress', '', 'Куда отправить код', 'Input');
      return {
        asks: 'OTPAddress',
        items: [
          {
            ...question,
            Properties: { ...question.Properties, Property: { OTPAddressList: list } },
          },
        ],
        judge: ({ address }) => {
          if (address !== phone) throw new Refusal('NotConfirmed');
        },
      };
    };
  }

  /** The client agrees to the operation as it is shown: a text, and the rows of a summary by their identifiers. */
  consent(text: string, rows: Record<string, [label: string, value: string]> = {}): () => Step {
    return () => ({
      asks: 'CustomerConfirmation',
      items: [
        item('CustomerConfirmationText', text),
        ...Object.entries(rows).map(([id, [label, value]]) => item(id, value, label)),
        item('CustomerConfirmationState', '1'),
      ],
      judge: ({ CustomerConfirmationState }) => {
        if (CustomerConfirmationState !== '1') throw new Refusal('NotConfirmed');
      },
    });
  }
}
