import type { Area } from '../calls/area.ts';
import { Refusal } from '../refusals.ts';

/** Repeated elements travel as members of one object, as their source had them. */
const members = (name: string, list: readonly unknown[]) =>
  Object.fromEntries(list.map((one, index) => [`${name}${index + 1}`, one]));
const block = (...rows: string[][]) =>
  members(
    'ROW',
    rows.map((row) =>
      members(
        'COL',
        // An empty element is an empty object.
        row.map((text) => ({ VALUE: text || {} })),
      ),
    ),
  );

const sum = (roubles: number) =>
  roubles.toLocaleString('ru-RU', { minimumFractionDigits: 2 }).replaceAll(/\s/g, ' ');

const EMPLOYER = 'ООО &quot;Северный ветер&quot;';
const SALARY = 189_080.46;
const TAX = 24_580.46;
/** What the books of `demo` show as received: the advance, then the rest. */
const paid = { advance: 68_000, rest: 96_500 };

const salary = (month: string) => ({
  NAME: `Расчетный листок за ${month}`,
  PLAINTEXT: members('STR', [`Расчетный листок за ${month}`, `К выплате ${sum(SALARY - TAX)}`]),
  AUTOXML: {
    CAPTION: block([`Расчетный листок за ${month}`]),
    HEADER: block(
      ['Организация:', EMPLOYER],
      ['Сотрудник:', 'Соколова Мария Андреевна'],
      ['Должность:', 'Ведущий аналитик'],
    ),
    TABLES: members('TABLE', [
      {
        HEAD: block(['Начислено', 'Дней', 'Часов', 'Сумма']),
        BODY: block(
          ['Оклад по дням', '21', '168', sum(SALARY)],
          ['Всего начислено', '', '', sum(SALARY)],
        ),
      },
      { HEAD: block(['Удержано', 'Сумма']), BODY: block(['НДФЛ', sum(TAX)]) },
      {
        HEAD: block(['Выплачено']),
        BODY: block(['Аванс', sum(paid.advance)], ['Зарплата', sum(paid.rest)]),
      },
    ]),
    FOOTER: block(['Долг предприятия на конец месяца', sum(0)]),
  },
});

const bonus = (month: string) => ({
  NAME: `Премия за ${month}`,
  PLAINTEXT: members('STR', [`Премия за ${month}`]),
  AUTOXML: {
    CAPTION: block([`Премия за ${month}`]),
    HEADER: block(['Организация:', EMPLOYER]),
    TABLES: members('TABLE', [
      { HEAD: block(['Показатель', 'Выполнение']), BODY: block(['План квартала', '104 %']) },
    ]),
    FOOTER: {},
  },
});

const plain = (month: string) => ({
  NAME: `Расчетный листок за ${month}`,
  PLAINTEXT: members('STR', [
    'ООО "Северный ветер"',
    `Расчетный листок за ${month}`,
    `Начислено: ${sum(SALARY)}`,
    `НДФЛ: ${sum(TAX)}`,
    `К выплате: ${sum(SALARY - TAX)}`,
  ]),
  AUTOXML: {},
});

const NOT_FOUND = new Refusal(-20602, 'Данные не найдены');

export const payslips: Area = {
  services: {
    /**
     * `demo` has one for last month, two for the month before, one without tables for the third month
     * back and none for the fourth. Nobody has filed anything for this month yet.
     */
    CB_GETSALARYLIST: (call) => {
      const [year, month] = call.text('BEGINDATE').split('-').map(Number);
      const now = call.bank.now();
      const monthsAgo = 12 * (now.getFullYear() - year) + now.getMonth() + 1 - month;
      if (!(monthsAgo > 0)) return {};
      if (call.client.login !== 'demo' || monthsAgo === 4 || monthsAgo > 24) throw NOT_FOUND;
      const name = `${new Date(year, month - 1).toLocaleDateString('ru-RU', { month: 'long' })} ${year}`;
      if (monthsAgo === 3) return { SALARY1: plain(name) };
      return monthsAgo === 2
        ? { SALARY1: salary(name), SALARY2: bonus(name) }
        : { SALARY1: salary(name) };
    },
  },
};
