/*
 * Joins two sources by login as the module loads: `demoClients` gives the login and password,
 * `people` the personal data.
 */
import { demoClients } from '../../demo-clients.ts';
import { personInn } from '../numbers.ts';
import type { Client } from '../records.ts';

/**
 * Keyed by login. The phones of `demo` and `second` are repeated as `MPHONE` in their mobile
 * payments in habits.ts, so a changed number has to be changed there too.
 */
const people: Record<string, Omit<Client, 'login' | 'password'>> = {
  demo: {
    customerId: '3148027',
    surname: 'Соколова',
    name: 'Мария',
    patronymic: 'Андреевна',
    latinName: 'MARIIA SOKOLOVA',
    sex: 'F',
    birthday: '1991-04-17',
    phone: '9135551234',
    email: 'maria.sokolova@example.com',
    emailConfirmed: true,
    passport: '4511 305482',
    inn: personInn('7715034861'),
    address: '127018, г. Москва, ул. Сущёвский Вал, д. 23, кв. 84',
    codeWord: 'Подорожник7',
    codeOnNewDevice: true,
    advertising: true,
  },
  second: {
    customerId: '3150944',
    surname: 'Ильин',
    name: 'Пётр',
    patronymic: 'Сергеевич',
    latinName: 'PETR ILIN',
    sex: 'M',
    birthday: '1984-11-02',
    phone: '9215554418',
    email: 'p.ilin@example.com',
    emailConfirmed: true,
    passport: '4005 718236',
    inn: personInn('7804119527'),
    address: '196084, г. Санкт-Петербург, ул. Заставская, д. 7, кв. 112',
    codeOnNewDevice: false,
    advertising: false,
  },
  novice: {
    customerId: '3203316',
    surname: 'Мельник',
    name: 'Дарья',
    patronymic: 'Олеговна',
    latinName: 'DARIA MELNIK',
    sex: 'F',
    birthday: '2004-08-29',
    phone: '9035557705',
    email: '',
    emailConfirmed: false,
    passport: '4624 190553',
    inn: personInn('5024067183'),
    address: '143401, Московская обл., г. Красногорск, ул. Речная, д. 20, кв. 15',
    codeOnNewDevice: false,
    advertising: false,
  },
};

/**
 * `demoClients` decides who exists and in what order; an entry in `people` alone creates nobody. A
 * login without an entry raises no error here: spreading undefined adds no fields, leaving just
 * login and password.
 */
export const clients: Client[] = demoClients.map(({ login, password }) => ({
  login,
  password,
  ...people[login],
}));
