/*
 * Answers the calls a client makes before applying: the list of programmes, the form, monthly
 * payments, the price of services that lower the rate, a preliminary schedule and the client's
 * known details. Handlers that calculate find the programme first, then pass the client's figures
 * through `checkWish` before they use them. Sums stay in roubles, except where the books count in
 * hundredths. The handlers keep nothing between calls.
 */
import type {
  CreditMonthlyPaymentRecord,
  CreditProductRateRecord,
} from '@bank/loans/model/credit-rate-models';
import { loanSchedule } from '../../books/loan-schedule.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';
import { bankFile } from '../../web/pdf.ts';
import { scheduleTable } from '../loan-papers.ts';
import { passportOf } from '../passports.ts';
import { description } from './descriptions.ts';
import { type Program, programOf, programRow, programs, type RateOption } from './programs.ts';
import { checkWish, paymentOf, priceOf, rateOf, type Wish } from './terms.ts';

const roubles = (sum: number) => `${sum.toLocaleString('ru-RU')} ₽`;

/** Which options each choice of an adjustable rate includes, the cheapest payment first. */
const choices = ({ options }: Program) =>
  options.map((_, more) => options.slice(0, options.length - more)).concat([[]]);

/**
 * An option counts as chosen only if the field named after its id equals 1, so a missing field
 * means no. The options keep the programme's order. The result of `checkWish` is not used, so it
 * can stop a bad wish only by throwing.
 */
function askedFor(call: Call, program: Program): Wish {
  const wish: Wish = {
    sum: Number(call.fields['CREDITSUM']),
    months: Number(call.fields['CREDITDURATION']),
    options: program.options.filter(({ id }) => Number(call.fields[id]) === 1),
  };
  checkWish(program, wish);
  return wish;
}

/** How a service is told of: what it gives, and what it costs with this loan. */
function markup({ hint, off }: RateOption, sum: number, price: number): string {
  return [
    '<div style="text-align:center"><img src="/resources/Icons/verified_user.svg" alt="" width="56" height="56"></div>',
    `<p>${hint}.</p>`,
    `<p>Ставка ниже на ${off.toLocaleString('ru-RU')}%. Стоимость включается в сумму кредита: <b id="commission">${roubles(price)}</b> за весь срок при кредите ${roubles(sum)}.</p>`,
    '<p><img src="/resources/Icons/event_available.svg" alt="" width="24" height="24"> Отказаться и вернуть деньги можно в течение 30 дней.</p>',
  ].join('');
}

/** The loans that the bank offers, their terms, and the form to apply with. */
export const loanOffers: Area = {
  services: {
    CB_GETDETAILCREDITPROGRAM_BUS: (call) => ({
      CREDITPROGRAM: programs.map((program) => programRow(program, call)),
    }),

    CB_GETCREDITANKETAADJ: (call) => {
      const program = programOf(call);
      return {
        CREDITANKETA: description(program),
        ADJUSTED_RATE: program.isAdjustable ? '1' : '0',
      };
    },

    CB_GETMONTHLYPAYMENT: (call) => {
      const program = programOf(call);
      const wish = askedFor(call, program);
      // An adjustable programme is answered with all its combinations, whatever the client has
      // ticked: options A and B give three rows, with A and B, with A, and with none. B alone is
      // not offered. Other programmes get a single row for the ticked options.
      const sets = program.isAdjustable ? choices(program) : [wish.options];
      const pay = sets.map((options, place) => {
        const rate = rateOf(program, options);
        return {
          POSITION: place + 1,
          PAYMENT: paymentOf(wish, rate),
          CREDITSUM: wish.sum,
          COMMONRATE: rate,
          ...(program.isAdjustable && {
            SERVICE: program.options.map((option) => ({
              ID: option.id,
              NAME: option.title,
              RATE: option.off,
              STATUS: String(options.includes(option)),
            })),
          }),
        };
      });
      if (!program.isAdjustable) return { PAY: pay };
      return {
        PAYTITLE: 'Выберите платеж',
        PAY: pay,
        SERVICETITLE: 'Что снижает ставку',
        SERVICEPRODUCT: program.options.map(({ id, title, hint }, place) => ({
          POSITION: place + 1,
          ID: id,
          NAME: title,
          SUBSCRIBE: hint,
        })),
      } satisfies CreditMonthlyPaymentRecord;
    },

    /** With a chosen rate, that one alone; else every step by which the service can lower it. */
    CB_GETCREDITPRODUCTRATE: (call) => {
      const program = programOf(call);
      // Only the sum is used below, but the call must also carry a term, since `askedFor` checks
      // both.
      const { sum } = askedFor(call, program);
      const option = program.options.find(({ id }) => id === call.text('PRODUCT'));
      if (!option) throw new Refusal(-20612, 'Услуга не найдена');
      // Each step takes the same share of the discount and of the sum to be priced. With a
      // discount of 3 and a loan of 900,000, the steps lower the rate by 1, 2 and 3, priced on
      // 300,000, 600,000 and 900,000.
      const shares = call.text('CHOOSE_RATE') ? [1] : [1 / 3, 2 / 3, 1];
      const steps = shares.map((share, place) => ({ share, ID: place + 1 }));
      return {
        TITLE: option.title,
        SUBTITLE: '<p>Чем больше защита, тем ниже ставка.</p>',
        RATE: steps.map(({ share, ID }) => ({
          ID,
          NAME: `${(option.off * share).toLocaleString('ru-RU')}%`,
        })),
        HTMLCONSTRUCTOR: steps.map(({ share, ID }) => {
          // The text gets the reduced discount but still quotes the full loan. The price is taken
          // from the whole option with a reduced sum.
          const text = markup(
            { ...option, off: option.off * share },
            sum,
            priceOf(option, sum * share),
          );
          return { ID, INNERHTML_M: text, INNERHTML_W: text };
        }),
      } satisfies CreditProductRateRecord;
    },

    CB_GETCREDITPRESCHEDULE: async (call) => {
      const program = programOf(call);
      // The term comes as `CREDITTERM` here, not `CREDITDURATION`, and the rate comes with the
      // call, so `askedFor` does not fit.
      const [sum, months, rate] = ['CREDITSUM', 'CREDITTERM', 'CREDITRATE'].map((name) =>
        Number(call.fields[name]),
      );
      checkWish(program, { sum, months, options: [] });
      const opened = call.bank.now();
      // The schedule counts in hundredths of a rouble. The pay day stops at 28, a day that every
      // month has: a loan opened on the 31st is paid on the 28th, one opened on the 15th on the
      // 15th.
      const schedule = loanSchedule({
        sum: sum * 100,
        rate,
        months,
        opened,
        payDay: Math.min(28, opened.getDate()),
      });
      return bankFile('График платежей', 'Предварительный график платежей', [
        `${program.title}: ${roubles(sum)} на ${months} мес. под ${rate.toLocaleString('ru-RU')}% годовых`,
        scheduleTable(schedule),
      ]);
    },

    /** What the bank knows of the client, by the names of the fields that it fills. */
    CB_CREDITCASEGETCLIENTINFO: (call) => clientInfo(call),
  },
};

/** An address in the parts for which an application has fields. */
function addressParts(address: string, prefix: 'REG' | 'LIVE') {
  // Dots go first, so that "г. Тверь, ул. Мира, д. 5" gives the city "г Тверь", the street "ул
  // Мира" and the house "д 5", with their prefixes kept. Parts that are not found, here the
  // region, block and flat, become null.
  const parts = address.replaceAll('.', '').split(', ');
  const part = (kind: RegExp) => parts.find((one) => kind.test(one)) ?? null;
  return {
    [`${prefix}REGION`]: part(/ обл$/),
    [`${prefix}CITY`]: part(/^г /),
    [`${prefix}STREET`]: part(/^(ул|наб|пр-кт) /),
    [`${prefix}HOUSE`]: part(/^д /),
    [`${prefix}BODY`]: part(/^корп /),
    [`${prefix}FLAT`]: part(/^кв /),
  };
}

function clientInfo({ bank, client }: Call) {
  const salaries = bank.books
    .operationsOf(client.login)
    .filter(
      ({ kind, at }) => kind === 'salary' && bank.now().getTime() - at.getTime() < 183 * 864e5,
    );
  // The salaries of the last 183 days, divided by 100 for roubles and by six for months: six of
  // 9,000,000 make 90,000. The divisor is fixed, so a client with fewer salaries gets a lower
  // average. Without salaries the income is 0, which makes the client `USUAL` below.
  const income = Math.round(salaries.reduce((sum, { amount }) => sum + amount, 0) / 600);
  // An expired passport is left out altogether, while other unknown details are sent as null. The
  // one address on record fills both the registered and the living address.
  return {
    PHONEMOBILE: `7${client.phone}`,
    EMAIL: client.email || null,
    SNILS: income ? snilsOf(client.customerId) : null,
    SALARYBANK: income ? 1 : 0,
    CLIENTCATEGORY: income ? 'SALARY' : 'USUAL',
    AVERAGEINCOME: income || null,
    FAMILYSTATUS: '0',
    ...(passportOf(bank, client.login).isExpired ? {} : { PASSPORTNO: client.passport }),
    ...addressParts(client.address, 'REG'),
    ...addressParts(client.address, 'LIVE'),
  };
}

/**
 * Built from the customer id alone, so a client gets the same number on every call.
 */
const snilsOf = (customerId: string) => `1124${customerId}`;
