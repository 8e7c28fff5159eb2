/*
 * Works out which fields a payment by bank details must show, from what the client has sent or
 * from a scanned code. Until both the BIC and the account are known, the answer holds the common
 * fields alone. Then the two settle the direction of the payment, the direction adds its own
 * fields, and a last pass gives each field its error and default. No state is kept here between
 * calls: the client sends back the values and the direction of the answer before.
 */
import type { Bank } from '../../bank.ts';
import { bank as ownBank, belongsTo } from '../../books/numbers.ts';
import type { Client } from '../../books/records.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { shortName } from '../transfers/orders.ts';
import { documentTypes, grounds, payerStatuses } from './budget-codes.ts';
import { bankBy } from './known-banks.ts';
import { organisations } from './organisations.ts';
import { type Direction, directionOf, readCode } from './recipient.ts';

/**
 * By field id. Undefined stands for a field that was sent empty.
 */
type Values = Record<string, string | undefined>;

interface Attribute {
  id: string;
  name: string;
  keyboard: string;
  filled?: string;
  hint?: string;
  /**
   * Goes out as text with the field; nothing here tests a value against it.
   */
  regexp?: string;
  /**
   * Goes out only when the direction has just changed, unlike `told`.
   */
  defaultvalue?: string;
  /** A default that holds in every answer: nobody can type it. */
  told?: string;
  visible?: boolean;
  required?: boolean;
  direction?: boolean;
  important?: boolean;
  recipient_details?: boolean;
  error?: string;
  options?: { Value: string; Name: string; Description?: string }[];
  depended_fields?: string[];
}

/**
 * The code serves as both value and name, and the title explains it.
 */
const select = (codes: readonly { Code: string; Title: string }[]) =>
  codes.map(({ Code, Title }) => ({ Value: Code, Name: Code, Description: Title }));

/** What every payment has: whose bank, which account, from where and how much. */
const common: readonly Attribute[] = [
  {
    id: 'Bik',
    name: 'БИК банка получателя',
    filled: 'Введите БИК',
    keyboard: 'dadata',
    regexp: '\\d{9}',
    required: true,
    direction: true,
    recipient_details: true,
  },
  {
    id: 'BankName',
    name: 'Название банка',
    keyboard: 'autocomplete',
    required: true,
    recipient_details: true,
  },
  {
    id: 'CorrAccNumber',
    name: 'Корреспондентский счет',
    keyboard: 'autocomplete',
    regexp: '0|\\d{20}',
    required: true,
    recipient_details: true,
  },
  {
    id: 'BeneficiaryAccNumber',
    name: 'Счет получателя',
    filled: 'Введите 20 цифр',
    keyboard: 'text',
    regexp: '\\d{20}',
    required: true,
    direction: true,
    recipient_details: true,
  },
  { id: 'SrcProduct', name: 'Счет списания', keyboard: 'select', required: true },
  { id: 'Amount', name: 'Сумма', keyboard: 'amount', required: true },
  { id: 'Currency', name: 'Валюта', keyboard: 'text', visible: false },
];

/**
 * `[\s\S]` lets line breaks through too, which a dot would not.
 */
const purpose: Attribute = {
  id: 'Comment',
  name: 'Назначение платежа',
  filled: 'За что вы платите',
  keyboard: 'autocomplete',
  regexp: '[\\s\\S]{1,210}',
  required: true,
};

const person: readonly Attribute[] = [
  {
    id: 'Addressee',
    name: 'ФИО получателя',
    filled: 'Фамилия, имя и отчество',
    keyboard: 'text',
    regexp: '[А-Яа-яЁёA-Za-z .\\-]{2,160}',
    required: true,
    important: true,
    recipient_details: true,
  },
];

/** This bank's own client, by their account. */
function holder(bank: Bank, account: string): Attribute {
  // An account that isn't in the books leads to no client, and the name then goes out with nothing
  // told.
  const login = bank.books.account(account)?.client;
  const client = bank.books.clients.find((one) => one.login === login);
  return { ...person[0], important: true, told: client && shortName(client) };
}

const toOneself: Attribute = { id: 'Me2Me', name: 'Себе на счет', keyboard: 'switchToggle' };

/** Name and KPP come with the INN, unless the client has picked them along with it. */
function organisation(sent: Values, length: string): Attribute[] {
  // `length` is a string because it goes into the pattern: 12 digits for an entrepreneur, 10 for
  // an organisation. No INN yet means no payee and no error either.
  const { InnRecipient: inn = '', BeneficiaryAccNumber: account, Addressee: name } = sent;
  const found = organisations.filter((one) => one.inn === inn);
  // Several organisations may share an INN, and the account tells them apart. For «Книжный двор»
  // the branch's account gives KPP 784143001; an account that fits neither falls back to the first
  // entry, with 770201001. A payee outside the directory is accepted once a name is sent.
  const payee = found.find((one) => one.account === account) ?? found.at(0);
  return [
    {
      id: 'InnRecipient',
      name: 'ИНН получателя',
      filled: 'Введите ИНН',
      keyboard: 'autocomplete',
      regexp: `\\d{${length}}`,
      required: true,
      important: true,
      recipient_details: true,
      error: inn && !payee && !name ? 'Организация с таким ИНН не найдена' : undefined,
    },
    {
      id: 'Addressee',
      name: 'Получатель',
      keyboard: 'text',
      important: true,
      recipient_details: true,
      told: name ? undefined : payee?.name,
    },
    {
      id: 'Kpp',
      name: 'КПП',
      keyboard: 'text',
      recipient_details: true,
      told: name ? undefined : payee?.kpp,
    },
  ];
}

const vat: readonly Attribute[] = [
  { id: 'WithNds', name: 'НДС', keyboard: 'switch' },
  { id: 'Nds', name: 'Ставка НДС', keyboard: 'select', required: true },
];

/**
 * `uin` is empty until the field is filled, and then there is no error. The payer's own INN is
 * offered as a default, but `0` is allowed in its place.
 */
const budget = (uin: string, client: Client): Attribute[] => [
  {
    id: 'Uin',
    name: 'УИН',
    filled: 'Если не знаете – укажите 0',
    hint: 'Уникальный идентификатор начисления из 20 или 25 цифр. Он стоит на квитанции',
    keyboard: 'text',
    regexp: '0|\\d{20}|\\d{25}',
    required: true,
    important: true,
    error: uin.startsWith('182')
      ? 'По этому УИН можно заплатить только в личном кабинете налогоплательщика'
      : undefined,
  },
  {
    id: 'Inn',
    name: 'ИНН плательщика',
    filled: '12 цифр или 0',
    keyboard: 'text',
    regexp: '0|\\d{12}',
    required: true,
    defaultvalue: client.inn,
  },
];

/**
 * A lone `0` fits the patterns of the period, the document's number and its date, so it can be
 * their default. Besides that, the period takes eight digits or a form such as `КВ.02.2025`.
 */
const taxes: readonly Attribute[] = [
  {
    id: 'Kbk',
    name: 'КБК',
    filled: 'Введите код или название',
    keyboard: 'autocomplete',
    regexp: '0|\\d{20}',
    required: true,
    important: true,
  },
  {
    id: 'Oktmo',
    name: 'ОКТМО',
    filled: 'Введите код или место',
    keyboard: 'autocomplete',
    regexp: '\\d{1,11}',
    required: true,
  },
  {
    id: 'PayerStatus',
    name: 'Статус плательщика',
    keyboard: 'select',
    required: true,
    options: select(payerStatuses),
    defaultvalue: '13',
  },
  {
    id: 'Ground',
    name: 'Основание платежа',
    keyboard: 'select',
    required: true,
    options: select(grounds),
    defaultvalue: '0',
  },
  {
    id: 'taxPeriod',
    name: 'Налоговый период или код таможни',
    filled: 'Например, ГД.00.2025 или 0',
    keyboard: 'text',
    regexp: '0|\\d{8}|(\\d\\d|МС|КВ|ПЛ|ГД)\\.\\d\\d\\.\\d{4}',
    required: true,
    defaultvalue: '0',
  },
  {
    id: 'taxDocType',
    name: 'Тип документа',
    keyboard: 'select',
    options: select(documentTypes),
  },
  {
    id: 'taxDocNumber',
    name: 'Номер документа',
    keyboard: 'text',
    regexp: '[\\dА-Яа-я/\\-]{1,15}',
    required: true,
    defaultvalue: '0',
  },
  {
    id: 'taxDocDate',
    name: 'Дата документа',
    keyboard: 'text',
    regexp: '0|\\d\\d\\.\\d\\d\\.\\d{4}',
    required: true,
    defaultvalue: '0',
  },
];

/**
 * Keyed by `Direction`, so a new direction won't compile without a header.
 */
const headers: Record<Direction, string> = {
  INDIVIDUAL: 'Перевод человеку на счёт в другом банке',
  INTRABANK_TRANSFERS: 'Перевод клиенту нашего банка, без комиссии',
  INDIVIDUAL_ENTREPRENEUR: 'Платёж индивидуальному предпринимателю',
  LEGAL: 'Платёж организации',
  GOVERNANCE2: 'Платёж бюджетной организации',
  TAX_CUSTOM: 'Налоги, пошлины и другие платежи в бюджет',
};

/**
 * The order of each list is the order in which the fields go out, after the common ones. `sent`
 * holds a code's values as well, so a scanned INN finds its payee in the first answer.
 */
function fieldsOf({ bank, client }: Call, direction: Direction, sent: Values): Attribute[] {
  switch (direction) {
    case 'INDIVIDUAL':
      return [...person, toOneself, purpose];
    case 'INTRABANK_TRANSFERS':
      return [holder(bank, sent['BeneficiaryAccNumber'] ?? ''), purpose];
    case 'INDIVIDUAL_ENTREPRENEUR':
      return [...organisation(sent, '12'), purpose, ...vat];
    case 'LEGAL':
      return [...organisation(sent, '10'), purpose, ...vat];
    case 'GOVERNANCE2':
      return [...organisation(sent, '10'), ...budget(sent['Uin'] ?? '', client), purpose];
    case 'TAX_CUSTOM':
      return [...organisation(sent, '10'), ...budget(sent['Uin'] ?? '', client), ...taxes, purpose];
  }
}

/** A code's values, by the fields that they fill. */
const fromCode = (code: Record<string, string>): Values => ({
  Bik: code['BIC'],
  BeneficiaryAccNumber: code['PersonalAcc'],
  BankName: code['BankName'],
  CorrAccNumber: code['CorrespAcc'],
  Addressee: code['Name'],
  InnRecipient: code['PayeeINN'],
  Kpp: code['KPP'],
  Comment: code['Purpose'],
  Kbk: code['CBC'],
  Oktmo: code['OKTMO'],
  Uin: code['UIN'] ?? '0',
  Amount: Number(code['Sum']) ? (Number(code['Sum']) / 100).toFixed(2) : undefined,
});

/**
 * The account must fit the BIC in any case. Being in the books is asked only of this bank's
 * accounts that start with 40817: one that starts with 40702 passes without it, and other banks'
 * accounts can't be looked up here.
 */
function isAccountOf({ bank }: Call, bic: string, account: string): boolean {
  return (
    belongsTo(bic, account) &&
    (bic !== ownBank.bic || !!bank.books.account(account) || !/^40817/.test(account))
  );
}

/**
 * The fields that a payment by bank details needs. A default replaces what stands in a field: what
 * the client has sent already is never answered with one, and a code fills the first answer only.
 */
export function getPaymentOrderFields(call: Call) {
  const envelope: Record<string, unknown> = { ...call.incoming.envelope };
  const asked = (envelope['paymentAttributesIn'] ?? []) as { id: string; value: unknown }[];
  // Null and a missing value refuse the whole request, while an empty string is fine: it becomes
  // undefined just below.
  const unreadable = asked.find(({ value }) => value === null || value === undefined);
  if (unreadable) throw new Refusal('PaymentOrder.Fields', `Нет значения поля ${unreadable.id}`);
  const sent: Values = Object.fromEntries(
    asked.map(({ id, value }) => [id, value ? String(value) : undefined]),
  );
  // A request with even one field, be it an empty one, leaves `QrData` unread.
  const code = asked.length ? undefined : readCode(String(envelope['QrData'] ?? ''));
  // A code's sum is in kopecks and the field's in roubles: `123450` becomes `1234.50`. A sum that
  // is missing, zero or not a number leaves `Amount` undefined.
  const given = code ? fromCode(code) : {};
  const { Bik: bic, BeneficiaryAccNumber: account } = { ...given, ...sent };
  if (!bic || !account) {
    return plainResponse({
      paymentDirection: '',
      paymentHeader: 'Введите реквизиты – мы подскажем, что ещё понадобится',
      paymentAttributesOut: common,
      free: 'false',
    });
  }

  const direction = directionOf(bic, account);
  // The client returns the direction it was last told. When a new account turns `LEGAL` into
  // `TAX_CUSTOM`, the payer's status gets its default `13`; the next request brings `TAX_CUSTOM`
  // back, and the client's own choice is left alone.
  const isNew = envelope['paymentDirection'] !== direction;
  // At most one of the two holds anything, since a code is read only when no fields were sent.
  const known = { ...given, ...sent };
  const errors: Values = {
    Bik: bankBy(bic) ? undefined : 'Банка с таким БИК нет',
    BeneficiaryAccNumber: isAccountOf(call, bic, account) ? undefined : 'Такого счёта нет',
  };
  // Found by INN alone, so entries that share one are judged by the first of them.
  const payee = organisations.find((one) => one.inn === known['InnRecipient']);
  // Order matters in the spread below. `visible` and `error` come before the field's own, so
  // `Currency` stays hidden and the INN keeps its own error. The default comes last: the code's
  // value, then what is told, then the ordinary default if the direction is new.
  return plainResponse({
    paymentDirection: direction,
    paymentHeader: headers[direction],
    paymentAttributesOut: [...common, ...fieldsOf(call, direction, known)].map(
      ({ told, defaultvalue, ...field }) => ({
        visible: true,
        error: errors[field.id],
        ...field,
        defaultvalue: given[field.id] ?? told ?? (isNew ? defaultvalue : undefined),
      }),
    ),
    free: String(!!payee?.isFree),
  });
}
