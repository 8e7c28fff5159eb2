import { monthlyPayment } from '../../books/loan-schedule.ts';
import { Refusal } from '../../refusals.ts';
import { type Program, type RateOption, round } from './programs.ts';

/** What a client asks for, in whole roubles and months. */
export interface Wish {
  sum: number;
  months: number;
  options: readonly RateOption[];
}

const grouped = (sum: number) => sum.toLocaleString('ru-RU');

/** Refuses what the programme does not lend. */
export function checkWish({ sum: [least, most], months, title }: Program, wish: Wish): void {
  if (!(wish.sum >= least && wish.sum <= most)) {
    throw new Refusal(
      -20621,
      `«${title}»: сумма кредита от ${grouped(least)} до ${grouped(most)} ₽`,
    );
  }
  if (!(wish.months >= months[0] && wish.months <= months[1])) {
    throw new Refusal(-20622, `«${title}»: срок кредита от ${months[0]} до ${months[1]} мес.`);
  }
}

/** The rate with the chosen options. */
export const rateOf = (program: Program, options: readonly RateOption[]) =>
  round(program.rate - options.reduce((off, option) => off + option.off, 0));

/** In roubles, to the kopeck. */
export const paymentOf = (wish: Wish, rate: number) =>
  monthlyPayment(wish.sum * 100, rate, wish.months) / 100;

/** What an option costs with a loan of this sum. */
export const priceOf = ({ price }: RateOption, sum: number) => Math.round(sum * price);

const number = (value: unknown) => (value === undefined || value === '' ? 0 : Number(value));

/** The loan that the fields of an application ask for. */
export function wishOf(program: Program, fields: Record<string, unknown>): Wish {
  const [cost, deposit] = [fields['CARCOST'] ?? fields['OBJECTCOST'], fields['DEPOSIT']];
  const base =
    fields['CREDITSUM'] !== undefined
      ? number(fields['CREDITSUM'])
      : fields['REFSUM'] !== undefined
        ? number(fields['REFSUM']) - number(fields['PAID'])
        : number(cost) - number(deposit);
  const cash = fields['CASHCHECK'] === true ? number(fields['ADDSUM']) : 0;
  return {
    sum: base + cash,
    months: program.direction === '13' ? program.months[0] : number(fields['CREDITPERIOD']),
    // An option of an adjustable rate comes with its share of the rate, any other as a ticked box.
    options: program.options.filter(({ id }) => fields[id]),
  };
}
