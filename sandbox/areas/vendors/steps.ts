import type { StepFieldRecord } from '@bank/payments/engine/model/vendor-records';
import { Refusal } from '../../refusals.ts';
import { fingerprint, roubles, type Step, type Values } from './vendor.ts';

const input = (ID: string, Name: string, more: Partial<StepFieldRecord> = {}): StepFieldRecord => ({
  ID,
  Name,
  Type: 'Input',
  Value: '',
  Req: true,
  Visible: true,
  Print: true,
  ...more,
});

const told = (ID: string, Name: string, Value: string, more: Partial<StepFieldRecord> = {}) =>
  input(ID, Name, { Value, Req: false, ReadOnly: true, ...more });

const fines = [
  { title: 'Превышение скорости', sum: 75_000 },
  { title: 'Остановка под знаком', sum: 225_000 },
];

const decree = (values: Values, index: number) =>
  `1881017726${String(fingerprint(values['DOC_NUMBER'], String(index))).padStart(10, '0')}`;

function chosenFine(values: Values) {
  const fine = fines.find((_, index) => decree(values, index) === values['UIN']);
  if (!fine) throw new Refusal('3', 'Выберите постановление из списка');
  return fine;
}

/** A document, a step with nothing to show, the choice of a fine, and its sum, which is fixed. */
export const fineSteps: ((values: Values) => Step)[] = [
  () => ({
    fields: [
      input('DOC_TYPE', 'Документ', {
        Type: 'Select',
        DataType: 'List;Свидетельство о регистрации=STS;Водительское удостоверение=VU',
        Value: 'STS',
      }),
      input('DOC_NUMBER', 'Серия и номер', {
        Note: '10 цифр без пробелов',
        RegExp: '^\\d{10}$',
        Max: '10',
      }),
    ],
  }),
  (values) => {
    if (values['DOC_NUMBER'].endsWith('0000')) throw new Refusal('3', 'Штрафов не найдено');
    return { fields: [told('SEARCH_ID', 'Запрос', '1', { Visible: false, Print: false })] };
  },
  (values) => ({
    fields: [
      input('UIN', 'Постановление', {
        Type: 'Select',
        DataType: [
          'List',
          ...fines.map(
            ({ title, sum }, index) => `${title}, ${sum / 100} ₽=${decree(values, index)}`,
          ),
        ].join(';'),
      }),
    ],
  }),
  (values) => ({
    fixedSum: chosenFine(values).sum,
    fields: [
      told('VIOLATION', 'Нарушение', chosenFine(values).title),
      told('SumSTrs', 'Сумма', roubles(chosenFine(values).sum), { Note: 'Сумма по постановлению' }),
    ],
  }),
  (values) => ({
    fixedSum: chosenFine(values).sum,
    fields: [
      told('DOC_NUMBER', 'Серия и номер', values['DOC_NUMBER']),
      told('UIN', 'Постановление', values['UIN']),
      told('VIOLATION', 'Нарушение', chosenFine(values).title),
    ],
  }),
];

/** A card, then any amount between bounds. No sum is fixed, and the final step repeats the typed one. */
export const travelCardSteps: ((values: Values) => Step)[] = [
  () => ({
    fields: [
      input('CARD', 'Номер транспортной карты', {
        Note: '10 цифр с оборота карты',
        RegExp: '^\\d{10}$',
        Max: '10',
      }),
    ],
  }),
  (values) => {
    if (values['CARD'].endsWith('0000')) throw new Refusal('3', 'Карта не найдена');
    return {
      fields: [
        told('REST', 'Остаток на карте', `${fingerprint(values['CARD']) % 400} ₽`, {
          Print: false,
        }),
        input('SumSTrs', 'Сумма', { Min: '50', Max: '3000' }),
      ],
    };
  },
  (values) => ({
    fields: [
      told('CARD', 'Номер транспортной карты', values['CARD']),
      told('SumSTrs', 'Сумма', values['SumSTrs']),
    ],
  }),
];
