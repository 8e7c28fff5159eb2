/*
 * Keeps the payment templates of bank clients, and turns calls of the platform into changes of
 * them. A save is checked and built by `described`, then written by `keep`. For an autopayment
 * `scheduleIn` adds the schedule, and the result waits in `unsigned` under its `Uuid` until the
 * right code moves it to the client's list. The lists, the waiting autopayments and the last ID
 * share one state object, reached through `bank.state(store)`. Listing computes the next payment
 * day afresh from the bank's clock.
 */
import { randomUUID } from 'node:crypto';
import type { VendorTemplateEntry } from '@bank/templates/model/vendor-template-model';
import type { Bank } from '../../bank.ts';
import { addDays, addMonths, dayText, momentText, startOfDay } from '../../books/dates.ts';
import { accounts } from '../../books/seed/products.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { vendorBy } from '../vendors/catalogue.ts';
import { sourceOf } from '../vendors/paying.ts';
import { checkValues } from '../vendors/prepared.ts';
import { checkSum, idOf, kopecksIn, type Values, verdictOf } from '../vendors/vendor.ts';

interface Attribute {
  AttrValuesKey: string;
  Value: string;
}

/** As the bank lists it. `PaymentType` 0: a plain template; 1: a fixed sum; 2: the debt. */
interface VendorTemplate extends VendorTemplateEntry {
  ID: string;
  Name: string;
  Vendor: string;
  SourceAccount: string;
  Amount: number;
  CreateDate: string;
  AttrValues: { AttrValuesItem: Attribute[] };
  PaymentType: number;
  PaymentPeriod?: number;
  PaymentDay?: number | null;
  MaxAmount?: number | null;
  ExpireDate?: string;
  /** Why the last execution has failed. */
  LastStatus?: string;
}

/**
 * Values of `PaymentPeriod`, numbered apart from `PaymentType`: the debt is 3 here but 2 there.
 */
const [WEEKLY, MONTHLY, ON_DEBT] = [1, 2, 3];
/**
 * Expiry dates are compared as text with what this gives, so year, month and day must stay in that
 * order and at a fixed width.
 */
const compact = (day: Date) => dayText(day).replaceAll('-', '');

/**
 * `count` numbers the templates as they are built: the first gets ID 5001 and a date one month
 * back, the second 5002 and two months back. `ID` must stay above `CreateDate`, whose `++count`
 * moves the counter on. `more` is spread last so that it can replace the plain `PaymentType`.
 */
function demoTemplates(today: Date): VendorTemplate[] {
  let count = 0;
  const template = (Name: string, vendor: string, Amount: number, values: Values, more = {}) => ({
    ID: String(5001 + count),
    Name,
    Vendor: idOf(vendor),
    SourceAccount: accounts.current.number,
    Amount,
    CreateDate: momentText(addMonths(today, -++count)),
    AttrValues: {
      AttrValuesItem: Object.entries(values).map(([AttrValuesKey, Value]) => ({
        AttrValuesKey,
        Value,
      })),
    },
    PaymentType: 0,
    ...more,
  });
  // The fields go in as JSON text, which `listed` parses because their keys begin with
  // "SubPayment". `bill(1, 2900)` yields EXTERNAL "7702184084-01", SERVICE_ID "1" and SumSTrs
  // 2900, with FIELDID 1 to 3 in that order. The two bills of the flat, 2900 and 650, add up to
  // its 3550.
  const bill = (number: number, SumSTrs: number) =>
    JSON.stringify(
      Object.entries({ EXTERNAL: `7702184084-0${number}`, SERVICE_ID: `${number}`, SumSTrs }).map(
        ([FIELDNAME, FIELDVALUE], at) => ({ FIELDID: `${at + 1}`, FIELDNAME, FIELDVALUE }),
      ),
    );
  return [
    template('Мой телефон', 'raduga', 550, { MPHONE: '9135551234' }),
    template('Квартира на Сущёвском', 'smart_city', 3550, {
      EXTERNAL: '7702184084',
      SubPayment0: bill(1, 2900),
      SubPayment2: bill(3, 650),
    }),
    template(
      'Домашний интернет',
      'pautinka',
      690,
      { CONTRACT: '40118826' },
      {
        PaymentType: 1,
        PaymentPeriod: MONTHLY,
        PaymentDay: 3,
      },
    ),
    template(
      'Свет',
      'svetoch',
      1200,
      { ACCOUNT_NO: '5104428817' },
      {
        PaymentType: 2,
        PaymentPeriod: ON_DEBT,
        MaxAmount: 2500,
        ExpireDate: compact(addMonths(today, 10)),
      },
    ),
    template(
      'Телефон мамы',
      'raduga',
      150,
      { MPHONE: '9135557081' },
      {
        PaymentType: 1,
        PaymentPeriod: WEEKLY,
        PaymentDay: 7,
        LastStatus: 'Не исполнен: недостаточно средств',
      },
    ),
  ];
}

/**
 * The starting state. New IDs are counted up from `lastId`, so the first is 5101, clear of the
 * demo templates' 5001 to 5005.
 */
const store = (bank: Bank) => ({
  lastId: 5100,
  byClient: new Map([['demo', demoTemplates(bank.now())]]),
  /** Autopayments that wait for their code, by `Uuid`. */
  unsigned: new Map<string, VendorTemplate>(),
});

/** The accounts whose operations the bank reports by SMS. */
export const notifiedAccounts = () => new Set<string>();

/**
 * A client without an entry gets a fresh empty array that is not in the map, so changes have to go
 * through `byClient.set`.
 */
const templatesOf = ({ bank, client }: Call) => bank.state(store).byClient.get(client.login) ?? [];

/**
 * A template with a known ID is replaced in its place, and one with a new ID goes to the end. The
 * stored array is swapped for a copy, not altered.
 */
function keep(call: Call, template: VendorTemplate): void {
  const templates = templatesOf(call);
  const at = templates.findIndex(({ ID }) => ID === template.ID);
  const kept = at < 0 ? [...templates, template] : templates.with(at, template);
  call.bank.state(store).byClient.set(call.client.login, kept);
}

/**
 * The search covers the caller's own templates, so an ID of another client's is refused as not
 * found.
 */
function existing(call: Call): VendorTemplate {
  const template = templatesOf(call).find(({ ID }) => ID === call.text('ID'));
  if (!template) throw new Refusal('-2', 'Шаблон не найден');
  return template;
}

/** The plain template that a save describes. */
function described(call: Call): VendorTemplate {
  const vendor = vendorBy(call.text('Vendor'));
  const { AttrValuesItem = [] } = (call.fields['AttrValues'] ?? {}) as {
    AttrValuesItem?: Attribute[];
  };
  // The sum is held in kopecks for the checks and divided by 100 for the template: 55000 becomes
  // 550.
  const sum = kopecksIn(call.fields['Amount']);
  checkValues(
    vendor,
    Object.fromEntries(AttrValuesItem.map((one) => [one.AttrValuesKey, one.Value])),
  );
  checkSum(vendor, sum);
  if (!call.text('Name').trim()) throw new Refusal('-3', 'Укажите название шаблона');
  // An ID that was sent must exist, or the save is refused instead of creating a template. A
  // changed template keeps its ID and creation date; the rest is rebuilt, so a plain save over an
  // autopayment drops its schedule. A new autopayment takes its number here, before its code is
  // accepted, which can leave gaps in the numbering.
  const former = call.text('ID') ? existing(call) : undefined;
  return {
    ID: former?.ID ?? String(++call.bank.state(store).lastId),
    Name: call.text('Name'),
    Vendor: idOf(vendor.code),
    SourceAccount: sourceOf(call, call.fields['SourceAccount']).number,
    Amount: sum / 100,
    CreateDate: former?.CreateDate ?? momentText(call.bank.now()),
    AttrValues: { AttrValuesItem },
    PaymentType: 0,
  };
}

function scheduleIn(call: Call) {
  // A missing field becomes NaN, which fails the comparisons below and ends in the refusal.
  const [PaymentType, PaymentPeriod, day] = ['PaymentType', 'PaymentPeriod', 'PaymentDay'].map(
    (name) => Number(call.fields[name]),
  );
  // The highest day for the period, 7 or 31. It is undefined for payments on debt, which have no
  // day and must come with `PaymentType` 2.
  const lastDay = { [WEEKLY]: 7, [MONTHLY]: 31 }[PaymentPeriod];
  const isSound = lastDay
    ? day >= 1 && day <= lastDay
    : PaymentPeriod === ON_DEBT && PaymentType === 2;
  // The date is optional, but one that was sent must lie after today: today's own date is refused.
  const ExpireDate = call.text('ExpireDate') || undefined;
  if (
    !isSound ||
    ![1, 2].includes(PaymentType) ||
    (ExpireDate && ExpireDate <= compact(call.bank.now()))
  ) {
    throw new Refusal('-4', 'Проверьте расписание автоплатежа');
  }
  // Zero, a missing value and text that is no number mean that there is no limit.
  const MaxAmount = Number(call.fields['MaxAmount']) || null;
  return { PaymentType, PaymentPeriod, PaymentDay: lastDay ? day : null, ExpireDate, MaxAmount };
}

/**
 * Gives an empty string for plain templates and for payments on debt, as neither has a day. The
 * search starts tomorrow, so a payment due today shows its next date.
 */
function nextPayment({ PaymentPeriod, PaymentDay }: VendorTemplate, now: Date): string {
  if (!PaymentDay) return '';
  let day = addDays(startOfDay(now), 1);
  // Weekdays run from 1 for Monday to 7 for Sunday, and the remainder turns 7 into the 0 of
  // `getDay`. In a month too short for the chosen day, the last day counts: 31 falls on 30 April.
  const isDue = () =>
    PaymentPeriod === WEEKLY
      ? day.getDay() === PaymentDay % 7
      : day.getDate() === PaymentDay ||
        (day.getDate() < PaymentDay && addDays(day, 1).getDate() === 1);
  while (!isDue()) day = addDays(day, 1);
  return compact(day);
}

/** A value that was saved as JSON text comes back parsed. */
const listed = (template: VendorTemplate, now: Date) => ({
  ...template,
  NextPayment: nextPayment(template, now),
  AttrValues: {
    AttrValuesItem: template.AttrValues.AttrValuesItem.map(({ AttrValuesKey, Value }) => ({
      AttrValuesKey,
      Value: AttrValuesKey.startsWith('SubPayment') ? (JSON.parse(Value) as unknown) : Value,
    })),
  },
});

const answering = (work: (call: Call) => object | void) => (call: Call) =>
  plainResponse(verdictOf(() => work(call) ?? {}));

/**
 * Sending and accepting a code must name the same pair, so both build it here from the `Uuid`.
 */
const signed = (subject: string) => ({ type: 'AUTOPAYMENT', subject });

/** Templates and autopayments of payments to vendors. They answer by `Error`, never by `Result`. */
export const vendorTemplates: Area = {
  controls: {
    // Gives the templates as stored, without `NextPayment` and with the bills still as JSON text.
    vendorTemplates: (bank, { login }) => bank.state(store).byClient.get(String(login)) ?? [],
  },

  actions: {
    /** Without templates there is neither a list nor a verdict. */
    'models/lyvVendrix server/lyvListTemplate-v3': (call) => {
      const PT = templatesOf(call).map((template) => listed(template, call.bank.now()));
      return plainResponse(PT.length ? { Error: '0', AGETPT: { PaymentTemplates: { PT } } } : {});
    },

    'models/lyvVendrix server/lyvSaveTemplate': answering((call) => keep(call, described(call))),

    /** Only sends a code, or another one for the same `Uuid`: nothing is stored before it is right. */
    'models/lyvVendrix server/lyvSaveTemplate-v2': answering((call) => {
      // The schedule is spread second because its `PaymentType` must replace the 0 from
      // `described`.
      const template = { ...described(call), ...scheduleIn(call) };
      const Uuid = call.text('Uuid') || randomUUID();
      const sent = call.bank.signings.send(
        call.client,
        signed(Uuid),
        'для подключения автоплатежа',
      );
      // Comes after the sending, so nothing is left waiting if that throws. A repeated `Uuid`
      // replaces the template that waited under it.
      call.bank.state(store).unsigned.set(Uuid, template);
      const attempts = { AttemptNo: String(sent.ATTEMPTNO), AttemptLeft: String(sent.ATTEMPTLEFT) };
      return { Uuid, Amount: call.text('Amount'), LifeTime: 180, ...attempts };
    }),

    'models/lyvVendrix server/lyvCheckTemplateSms': answering((call) => {
      const { bank, client } = call;
      const template = bank.state(store).unsigned.get(call.text('Uuid'));
      if (!template) throw new Refusal('-2', 'Автоплатёж не найден');
      // A wrong code throws before the deletion, so the autopayment goes on waiting under its
      // `Uuid`.
      if (!bank.signings.accept(client, signed(call.text('Uuid')), call.text('SmsCode'))) {
        throw new Refusal('-1', 'Неверный код');
      }
      bank.state(store).unsigned.delete(call.text('Uuid'));
      keep(call, template);
    }),

    'models/lyvVendrix server/lyvDeleteTemplate': answering((call) => {
      const gone = existing(call);
      // Comparing by identity works because `existing` returns the very object that the list
      // holds.
      const others = templatesOf(call).filter((template) => template !== gone);
      call.bank.state(store).byClient.set(call.client.login, others);
    }),
  },

  services: {
    CB_ADDNOTIFICATION: (call) => {
      const { number } = sourceOf(call, call.fields['ACCOUNTNO']);
      const notified = call.bank.state(notifiedAccounts);
      // One account can be added once; a repeated request is refused and leaves the set as it was.
      if (notified.has(number)) throw new Refusal(-20310, 'СМС-информирование уже подключено');
      notified.add(number);
      return {};
    },
  },
};
