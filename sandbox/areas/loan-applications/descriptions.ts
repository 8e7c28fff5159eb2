/*
 * Builds the description of the loan application form for one programme: the fields of each step
 * with their captions, limits, group and order. Parts that are the same for every programme are
 * made once, when the module loads, and shared by later calls. `description` joins them with
 * `wishes`, which picks the first step's fields by the programme's direction and own share.
 * Everything passes through `group`, which copies a field before it sets the group number and
 * shifts the order, so the shared constants stay unchanged.
 */
import { describedFields, when } from '../described-field.ts';
import type { Program } from './programs.ts';

/** The code of a ticked box comes first. */
const yesNo = { VALUELIST: { Да: '1', Нет: '0' } };
/**
 * For fields that the client only reads: neither editable nor required.
 */
const shown = { EDIT: 0, MANDATORY: 0 };
const optional = { MANDATORY: 0 };

/** How fields of the first step depend on the programme. The key begins with a Cyrillic letter. */
const bounds = (program: Program, limits: object) => ({
  СONDITIONS: [{ programid: program.id, ...limits }],
});

/**
 * `ownShare` holds two minimums, the usual one and the one for clients of type SALARY: a pair of
 * 20 and 10 gives `MINVALUE` 20, with 10 under `value`. A programme without the pair gets 0 for
 * both, so the slider may start from nothing.
 */
const share = (program: Program) => {
  const [usual, salaried] = program.ownShare ?? [0, 0];
  return bounds(program, {
    MINVALUE: usual,
    value: [{ type: 'SALARY', MINVALUE: salaried }],
  });
};

const SLIDER = 'Slider';
const period = ['CREDITPERIOD', SLIDER, 'Срок кредита'] as const;
const cash = (title: string) =>
  [
    ['CASHCHECK', 'Switch', title, optional],
    ['ADDSUM', SLIDER, 'Сколько получить наличными', optional],
  ] as const;

/** What the client chooses, by the kind of programme. */
function wishes(program: Program) {
  // The directions are tested before `ownShare`, because programmes of directions 12 and 14 may
  // have an own share too. Testing it first would give them the fields for existing loans instead
  // of those for a car or a home.
  const { direction, ownShare } = program;
  if (direction === '13') return describedFields(['CREDITSUM', SLIDER, 'Кредитный лимит']);
  if (direction === '12') {
    return describedFields(
      ['CARCOST', SLIDER, 'Стоимость автомобиля'],
      ['DEPOSIT', SLIDER, 'Первый взнос', { ...optional, ...share(program) }],
      period,
      ...cash('Деньги на страховку и оборудование'),
    );
  }
  if (direction === '14') {
    return describedFields(
      ['OBJECTCOST', SLIDER, 'Стоимость жилья'],
      ['DEPOSIT', SLIDER, 'Первый взнос', { ...optional, ...share(program) }],
      period,
    );
  }
  // Only a direction other than 12, 13 and 14 gets here, and here an own share marks a programme
  // that takes over the client's existing loans.
  if (ownShare) {
    const [least, most] = program.sum;
    return describedFields(
      [
        'REFSUM',
        SLIDER,
        'Остаток всех кредитов',
        bounds(program, { MINVALUE: least, MAXVALUE: most }),
      ],
      ['PAID', SLIDER, 'Собственные средства', { ...optional, ...share(program) }],
      period,
      ...cash('Получить ещё и наличные'),
    );
  }
  return describedFields(['CREDITSUM', SLIDER, 'Сумма кредита'], period, [
    'INCOME',
    'Switch',
    'Получаю зарплату на карту банка',
    { ...optional, HINT: 'Тогда справка о доходах не понадобится' },
  ]);
}

const figures = describedFields(
  ['PAYMENT', 'Info', 'Ежемесячный платеж', shown],
  ['SUM', 'Info', 'Сумма кредита', shown],
  ['RATE', 'Info', 'Процентная ставка', shown],
  ['TERM', 'Info', 'Срок', shown],
);
const deduction = describedFields([
  'TAX',
  'Info',
  'Налоговый вычет',
  { ...shown, HINT: 'Столько можно вернуть из уплаченного подоходного налога' },
]);
/**
 * Taken out of its list, since it is placed on its own in `CREDITPSK` and again in the last step.
 */
const [fullCost] = describedFields([
  'RATE_PSK',
  'Info',
  'Полная стоимость кредита',
  { ...shown, HINT: 'Все платежи по кредиту в процентах годовых' },
]);

/** Fields keep their places, and those of one group its number. */
const group = (number: number, fields: ReturnType<typeof describedFields>, from = 0) =>
  fields.map(({ PID, PROPERTIES }) => ({
    PID,
    PROPERTIES: { ...PROPERTIES, GROUPID: number, ORDER: PROPERTIES.ORDER + from },
  }));

const personalData = describedFields(
  ['FIO', 'String200', 'Фамилия, имя и отчество'],
  ['PASSPORTNO', 'String50', 'Серия и номер паспорта', { MASK: 'passport' }],
  ['PASSPORTDATE', 'Date', 'Дата выдачи'],
  ['PASSPORTDEPARTMENT', 'String50', 'Код подразделения', { MASK: 'passportorgcode' }],
  ['PASSPORTISSUED', 'String200', 'Кем выдан'],
);

const addresses = describedFields(
  ['REGADDRESS', 'DaData', 'Адрес регистрации'],
  ['ADDRESSESMATCH', 'Switch', 'Живу по адресу регистрации', optional],
  ['LIVEADDRESS', 'DaData', 'Адрес проживания'],
  ['REGTEMPORARY', 'Switch', 'Есть временная регистрация', optional],
);

const JOB = 'JOBTYPE';
const WORKS = '1';
/**
 * The field starts locked and not required. Its condition ties both properties to the code `WORKS`
 * in the field `JOB`, so the list of occupations below must use the same two constants.
 */
const ifWorks = { ...optional, EDIT: 0, СONDITIONS: when(JOB, WORKS, 'EDIT', 'MANDATORY') };

const about = describedFields(
  ['EMAIL', 'String50', 'Электронная почта', { MASK: 'mail', PLACEHOLDER: 'name@example.com' }],
  [
    'EDUCATION',
    'Select',
    'Образование',
    { VALUELIST: { Среднее: '1', 'Среднее специальное': '2', Высшее: '3', 'Учёная степень': '4' } },
  ],
  [
    JOB,
    'Select',
    'Занятость',
    { VALUELIST: { 'Работаю по найму': WORKS, 'Свой бизнес': '2', 'На пенсии': '3' } },
  ],
  ['EMPLOYER', 'String200', 'Место работы', ifWorks],
  ['AVERAGEINCOME', 'Integer', 'Средний доход в месяц'],
  ['CHILDREN', 'Integer', 'Детей до 18 лет', optional],
  ['FAMILYSTATUS', 'Switch', 'Состою в браке', optional],
  [
    'SPOUSEJOB',
    'RadioButtonSmall',
    'Супруг или супруга работает?',
    { VALUELIST: { Да: '1', Нет: '0' } },
  ],
);

const consents = describedFields(
  ['AGREE1CHECKBOX', 'Checkbox', 'Согласен на обработку персональных данных', yesNo],
  [
    'AGREE3CHECKBOX',
    'Checkbox',
    'Согласен на запрос моей кредитной истории',
    {
      ...yesNo,
      HINT: 'Банк увидит ваши кредиты и платежи по ним. Согласие действует шесть месяцев',
    },
  ],
  [
    'AGREE4CHECKBOX',
    'Checkbox',
    'Хочу узнавать о новых предложениях банка',
    { ...yesNo, ...optional },
  ],
);

const conditions = describedFields([
  'AGREE5CHECKBOX',
  'Checkbox',
  'Подтверждаю, что сведения в заявке верны',
  yesNo,
]);

/** From here on, boxes are consents, and fields of the first step its figures. */
const CONSENTS = 150;
/**
 * Added to a field's own order, these offsets put figures after the sliders, and consents after
 * the questions, though they share a group number.
 */
const FIGURES = 100;

/** The form of an application, as the bank describes it for a programme. */
export function description(program: Program) {
  const isCard = program.direction === '13';
  // The last step repeats the result of the first: the limit for a card, the four figures for
  // other loans.
  const known = isCard
    ? describedFields(['CREDITSUM', 'Info', 'Кредитный лимит', shown])
    : figures.slice();
  // A card has no schedule of payments. If its rate is not adjustable either, this list is empty.
  const more = describedFields(
    ...(isCard ? [] : [['SCHEDULE', 'Schedule', 'График платежей', shown] as const]),
    ...(program.isAdjustable ? [['COMMISSION', 'Commission', 'Услуги', shown] as const] : []),
  );
  // The first step of a card shows no computed figures, but its full cost still goes into
  // `CREDITPSK`.
  const computed = isCard ? [] : figures;
  return {
    CREDITPROGRAM: [
      ...group(1, wishes(program)),
      ...group(1, [...computed, ...(program.direction === '14' ? deduction : [])], FIGURES),
    ],
    CREDITPSK: group(1, [fullCost], FIGURES + 80)[0],
    PERSONALDATA: group(2, personalData),
    ADDRESSES: group(3, addresses),
    ADDINFO: [...group(4, about), ...group(4, consents, CONSENTS)],
    OVERALL: [
      ...group(5, [...known, fullCost]).map((field, place) => ({
        ...field,
        PROPERTIES: { ...field.PROPERTIES, ORDER: place + 1 },
      })),
      ...group(5, more, 50),
      ...group(5, conditions, CONSENTS),
    ],
  };
}

/**
 * Taken from `group`, so that it includes the group number and the shifted order.
 */
export type DescribedField = ReturnType<typeof group>[number];
