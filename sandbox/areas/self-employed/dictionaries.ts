/*
 * Holds the fixed lists that the self-employed service hands out and checks requests against, and
 * the texts of its refusals. Regions and activities serve both purposes, so an entry added here is
 * offered to clients and accepted at registration at the same time. Two taxpayer numbers are set
 * aside to bring about particular refusals.
 */
import { personInn } from '../../books/numbers.ts';

/**
 * The codes stay text: '03000000' would lose its leading zero as a number, and registration
 * compares with ===.
 */
export const regions = [
  { name: 'Москва', oktmo: '45000000' },
  { name: 'Санкт-Петербург', oktmo: '40000000' },
  { name: 'Московская область', oktmo: '46000000' },
  { name: 'Калужская область', oktmo: '29000000' },
  { name: 'Республика Татарстан', oktmo: '92000000' },
  { name: 'Свердловская область', oktmo: '65000000' },
  { name: 'Новосибирская область', oktmo: '50000000' },
  { name: 'Краснодарский край', oktmo: '03000000' },
];

/**
 * Registration looks each chosen activity up by `id`, also as text, so '8' matches and the number
 * 8 doesn't.
 */
export const activities = [
  { name: 'Репетитор', id: '25' },
  { name: 'Переводчик', id: '31' },
  { name: 'Парикмахер', id: '12' },
  { name: 'Ремонт бытовой техники', id: '8' },
  { name: 'Фотограф', id: '44' },
  { name: 'Кондитер', id: '17' },
  { name: 'Грузоперевозки', id: '5' },
  { name: 'Маркетинг и реклама', id: '29' },
  { name: 'Сдача квартиры в аренду', id: '2' },
];

/** Every code with which the service says no. */
export const reasons = {
  TAXPAYER_UNREGISTERED: 'Налогоплательщик не зарегистрирован как самозанятый',
  TAXPAYER_UNBOUND: 'Банк не подключён как партнёр в личном кабинете ФНС',
  TAXPAYER_ALREADY_REGISTERED: 'Вы уже зарегистрированы как самозанятый',
  TAXPAYER_OF_ANOTHER: 'ИНН принадлежит другому клиенту банка',
  PARTNER_NOT_CONFIRMED: 'Банк ещё не подтверждён в личном кабинете ФНС',
  PUBLIC_SERVANT: 'Государственные служащие не могут перейти на специальный налоговый режим',
  INN_NOT_FOUND: 'ИНН не найден. Проверьте номер и попробуйте снова',
  REQUEST_INVALID: 'Запрос заполнен с ошибками',
  RECEIPT_NOT_FOUND: 'Чек не найден',
  RECEIPT_EXISTS: 'По этой операции чек уже зарегистрирован',
  RECEIPT_CANCELLED: 'Чек уже аннулирован',
  PAYMENT_NOT_FOUND: 'Платёж не найден',
  NO_REFERENCE: 'За этот год справки нет: вы ещё не были самозанятым',
} as const;

/**
 * Taken from the keys above, so a new refusal needs an entry there first, and a misspelt code
 * doesn't compile.
 */
export type Reason = keyof typeof reasons;

/** Taxpayers whom the tax service turns down: at the check of restrictions, and at once. */
export const publicServant = personInn('7700000018');
/**
 * The status call answers INN_NOT_FOUND for this number before it looks for an owner or a
 * taxpayer.
 */
export const unknownInn = personInn('7700000025');
