/*
 * Expands a compact list of names and numbers into address book entries, once, when the module
 * loads.
 */
import { DeviceContact } from '../contacts';

/** Numbers as people save them: with and without the country, twice, or not at all. */
const PEOPLE: [name: string, ...numbers: string[]][] = [
  ['Анна Соколова', '+7 (916) 204-18-37'],
  ['Борис Лебедев', '8 903 551-20-66', '+79035512066'],
  ['Виктория Морозова', '+7 925 310-44-09', '+7 499 187-22-15'],
  ['Дедушка', '84951326407'],
  ['Екатерина Орлова', '+7-985-760-13-52'],
  ['Илья (сантехник)', '89261183074'],
  ['Мама', '+79104427581'],
  ['Мария Салтыкова-Щедрина', '+7 977 605 31 90'],
  ['Нурлан (Бишкек)', '+996 555 21-43-65'],
  ['Пётр Ильин', '8 (921) 555-44-18'],
  ['Такси'],
  ['Юрий Ким', '+7 (964) 518-02-73'],
];

/**
 * Ids are positions counted from 1, so a person inserted in the middle shifts the ids after it.
 * Somebody without numbers gets an empty list, not null.
 */
export const addressBook: readonly DeviceContact[] = PEOPLE.map(([name, ...numbers], index) => ({
  id: String(index + 1),
  displayName: name,
  name: { formatted: name },
  phoneNumbers: numbers.map((value) => ({ type: 'mobile', value })),
  emails: null,
}));
