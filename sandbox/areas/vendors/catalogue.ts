import { Refusal } from '../../refusals.ts';
import { fineSteps, travelCardSteps } from './steps.ts';
import { type Field, type Group, idOf, type Vendor } from './vendor.ts';

const [city, suburbs, chelyabinsk, bashkortostan] = ['45', '46', '75', '80'].map((code) =>
  code.padEnd(11, '0'),
);
const capital = [city, suburbs];

type GroupRow = [code: string, name: string, symbol: string, colour: string, parent?: string];

const sector = (category: string, mcc: string, ...rows: GroupRow[]): Group[] =>
  rows.map(([code, name, symbol, colour, parent]) => {
    return { code, name, symbol, colour, parent, category, mcc };
  });

/** In the order in which they are shown. */
export const groups: readonly Group[] = [
  ...sector('Связь', '4814', ['Mobile', 'Мобильная связь', 'mobile_2', '#0077bd']),
  ...sector(
    'Дом и ЖКУ',
    '4900',
    ['CommunalServicesD', 'Коммунальные услуги', 'apartment', '#d9730d'],
    ['Electricity', 'Электроэнергия', 'bolt', '#c28a00', 'CommunalServicesD'],
    ['Gas', 'Газ', 'local_fire_department', '#2f7fd1', 'CommunalServicesD'],
  ),
  ...sector('Связь', '4899', ['Internet', 'Интернет и ТВ', 'wifi', '#6254be']),
  ...sector('Налоги и штрафы', '9311', [
    'Group_Gos',
    'Налоги и штрафы',
    'account_balance',
    '#a50235',
  ]),
  ...sector('Транспорт', '4111', ['Transport', 'Транспорт', 'directions_bus', '#12925d']),
  ...sector('Дети', '8299', ['Education', 'Образование и дети', 'school', '#0b8f9c']),
  ...sector('Страхование', '6300', ['Insurance', 'Страхование', 'health_and_safety', '#3f5fc4']),
  ...sector('Подписки', '5815', ['Leisure', 'Игры и подписки', 'sports_esports', '#b0399b']),
  ...sector('Благотворительность', '8398', ['Charity', 'Добрые дела', 'favorite', '#d6454f']),
];

const digits = (name: string, title: string, length: number): Field => ({
  name,
  title,
  role: 'asked',
  hint: `${length} цифр`,
  pattern: `^\\d{${length}}$`,
  length,
  keyboard: '%Integer',
  fromCode: 'PersAcc',
});

const phone = (name: string): Field => ({
  name,
  title: 'Номер телефона',
  role: 'asked',
  pattern: '^\\d{10}$',
  keyboard: '%Number_Phone',
  mask: { mask: '+7 (000) 000-00-00', rules: { 0: '[0-9]' }, unMask: true, printMask: '+7' },
});

const meter = (name: string, title: string): Field => ({
  name,
  title,
  role: 'optional',
  pattern: '^\\d{1,6}$',
  length: 6,
  keyboard: '%Integer',
});

const account = digits('ACCOUNT_NO', 'Лицевой счёт', 10);
const contract = digits('CONTRACT', 'Номер договора', 8);
const uin = { ...digits('UIN', 'Индекс документа (УИН)', 20), fromCode: 'UIN' };
/** Two policies may differ by the hyphen alone. */
const policy: Field = {
  name: 'POLICY',
  title: 'Номер полиса',
  role: 'asked',
  pattern: '^\\d{7,8}(-\\d)?$',
  length: 10,
};
const payer: Field = { name: 'FIO', title: 'Плательщик', role: 'told' };
const address: Field = { name: 'ADR', title: 'Адрес', role: 'told' };
const pupil: Field = { name: 'PUPIL', title: 'Фамилия и имя ребёнка', role: 'asked', length: 60 };

type Row = [code: string, name: string, symbol: string, more?: Partial<Vendor>];

/** The vendors of a group, with what they have in common. */
const of = (group: string, common: Pick<Vendor, 'fields'> & Partial<Vendor>, ...rows: Row[]) =>
  rows.map(([code, name, symbol, more]): Vendor => {
    return { ...common, group, code, name, symbol, ...more };
  });

const utility = { fields: [account, payer, address], fee: { percent: 1 }, words: 'жкх жку' };

export const UNIVERSAL_VENDOR = 'getProviderByPhone';
export const HOUSE_VENDOR = 'smart_city';

export const vendors: readonly Vendor[] = [
  ...of(
    'Mobile',
    { fields: [phone('MPHONE')], limits: [10, 15_000], words: 'телефон сотовая связь' },
    [UNIVERSAL_VENDOR, 'По номеру телефона', 'call', { fields: [phone('ActualPhone')] }],
    ['raduga', 'Радуга Связь', 'cell_tower', { numbers: /^9[18]/ }],
    ['kometa', 'Комета Мобайл', 'sim_card', { numbers: /^9[23]/ }],
    ['ladoga', 'Ладога Телеком', 'mobile_2', { numbers: /^9[06]/ }],
    ['allo', 'Алло-Регион', 'call', { numbers: /^9[59]/, fee: { percent: 2, least: 10 } }],
  ),
  ...of(
    'CommunalServicesD',
    utility,
    [
      HOUSE_VENDOR,
      'Единый платёжный документ',
      'home_work',
      {
        words: 'жкх жку квартплата умный город',
        properties: { CheckELS: 'true', digitalKvit: 'true' },
        fields: [
          {
            name: 'EXTERNAL',
            title: 'Единый лицевой счёт',
            role: 'asked',
            hint: 'Как в квитанции',
            // A home's account has two Russian letters, one with a single service only digits.
            pattern: '^(\\d{2}[А-Яа-яЁё]{2}|\\d{4})\\d{6}$',
            length: 10,
            fromCode: 'PersAcc',
          },
          { name: 'FIO', title: 'Плательщик', role: 'optional', length: 60 },
          meter('COLD_WATER', 'Счётчик холодной воды, м³'),
          meter('HOT_WATER', 'Счётчик горячей воды, м³'),
        ],
        bills: {
          kind: 'debt',
          services: [
            { name: 'Содержание жилья', price: 3_400 },
            { name: 'Вывоз отходов', price: 420 },
            { name: 'Холодная вода', price: 760, meter: 'COLD_WATER' },
            { name: 'Горячая вода', price: 1_500, meter: 'HOT_WATER' },
          ],
        },
      },
    ],
    [
      'uyut',
      'УК «Сущёвский двор»',
      'apartment',
      { regions: [city], debt: 8_900, words: 'жкх жку квартплата' },
    ],
    ['rodnik', 'Водоканал «Родник»', 'water_drop', { regions: capital, debt: 1_400 }],
    ['teplo', 'Теплосеть «Очаг»', 'thermostat', { regions: capital, debt: 3_600 }],
    ['kapremont', 'Фонд ремонта «Кровля»', 'build', { debt: 1_300, words: 'жкх капремонт' }],
    [
      'domofon',
      'Домофоны «Ключик»',
      'doorbell',
      { fields: [contract], fee: { percent: 1, least: 15 } },
    ],
    ['chistota', 'Вывоз отходов «Чистый двор»', 'delete', { regions: [suburbs], debt: 600 }],
    ['ural_dom', 'УК «Уральский квартал»', 'apartment', { regions: [chelyabinsk], debt: 5_200 }],
    ['belaya', 'Водоканал «Белая река»', 'water_drop', { regions: [bashkortostan], debt: 900 }],
  ),
  ...of(
    'Electricity',
    {
      ...utility,
      fields: [...utility.fields, meter('METER', 'Показания счётчика, кВт·ч')],
      debt: 1_700,
      words: 'жкх свет электричество электроэнергия',
    },
    ['svetoch', 'Энергосбыт «Светоч»', 'bolt', { regions: capital }],
    ['iskra', 'Энергосбыт «Искра Урала»', 'bolt', { regions: [chelyabinsk, bashkortostan] }],
    ['zarya_energo', 'Электросети «Заря»', 'speed'],
  ),
  ...of(
    'Gas',
    { ...utility, debt: 700, words: 'жкх газ' },
    ['ogonyok', 'Газоснабжение «Огонёк»', 'local_fire_department'],
    ['konforka', 'Газовая служба «Конфорка»', 'build', { regions: capital }],
  ),
  ...of(
    'Internet',
    { fields: [contract], limits: [10, 15_000], words: 'интернет телевидение провайдер' },
    ['pautinka', 'Интернет «Паутинка»', 'wifi'],
    ['optika', 'Оптика-Дом', 'router', { regions: capital }],
    ['zenit_tv', 'Спутниковое ТВ «Небосвод»', 'satellite_alt'],
    ['ural_net', 'Сети Таганая', 'language', { regions: [chelyabinsk] }],
    ['ekran', 'Кабельное ТВ «Экран»', 'tv', { fee: { percent: 1.5 } }],
  ),
  ...of(
    'Group_Gos',
    { fields: [uin, payer], limits: [1, 500_000], debt: 6_000 },
    [
      'fines',
      'Штрафы за нарушение ПДД',
      'directions_car',
      {
        fields: [
          digits('DOC_NUMBER', 'Серия и номер', 10),
          { name: 'UIN', title: 'Постановление', role: 'told' },
          { name: 'VIOLATION', title: 'Нарушение', role: 'told' },
        ],
        steps: fineSteps,
        debt: undefined,
        fee: { percent: 1, least: 20 },
        words: 'автомобиль',
      },
    ],
    ['taxes', 'Налоги по индексу документа', 'percent', { words: 'уин' }],
    ['bailiffs', 'Судебная задолженность', 'gavel', { words: 'приставы' }],
    [
      'duties',
      'Государственные пошлины',
      'badge',
      {
        debt: undefined,
        words: 'госпошлина паспорт',
        fields: [
          { ...digits('PASSPORT', 'Серия и номер паспорта', 10), fromCode: undefined },
          {
            name: 'DUTY',
            title: 'За что',
            role: 'asked',
            type: 'MaskList',
            choices: ['Паспорт', 'Заграничный паспорт', 'Водительское удостоверение'],
          },
          { name: 'APPLIED', title: 'Дата заявления', role: 'asked', type: 'Date' },
        ],
      },
    ],
  ),
  ...of(
    'Transport',
    { fields: [digits('CARD', 'Номер транспортной карты', 10)], limits: [10, 15_000] },
    [
      'travel_card',
      'Транспортная карта «Попутчик»',
      'directions_bus',
      { steps: travelCardSteps, words: 'проездной метро' },
    ],
    ['suburban', 'Электрички «Пригород»', 'train', { regions: capital }],
    ['parking', 'Городские парковки', 'local_parking', { fields: [phone('MPHONE')] }],
    ['toll', 'Платные дороги «Магистраль»', 'toll', { fields: [account] }],
  ),
  ...of(
    'Education',
    { fields: [contract, pupil], fee: { percent: 0.5 } },
    [
      'school_meals',
      'Школьное питание «Переменка»',
      'restaurant',
      {
        fields: [digits('PAYCODE', 'Код плательщика', 10)],
        limits: [10, 15_000],
        bills: {
          kind: 'balance',
          services: [
            { name: 'Горячее питание', price: 900 },
            { name: 'Буфет', price: 300 },
          ],
        },
      },
    ],
    ['delfin', 'Секция плавания «Дельфин»', 'pool', { fee: undefined }],
    ['teremok', 'Детский сад «Светлячок»', 'child_care'],
    ['kamerton', 'Музыкальная школа «Камертон»', 'music_note', { regions: capital }],
  ),
  ...of(
    'Insurance',
    { fields: [digits('POLICY', 'Номер полиса', 10), payer], debt: 9_000, words: 'полис' },
    ['opora', 'Страховой дом «Тихая гавань»', 'shield'],
    ['zontik', 'Страхование «Зонтик»', 'health_and_safety', { fields: [policy] }],
  ),
  ...of(
    'Leisure',
    {
      fields: [{ name: 'LOGIN', title: 'Логин', role: 'asked', length: 40 }],
      limits: [50, 15_000],
    },
    ['kinozal', 'Онлайн-кинотеатр «Последний ряд»', 'movie'],
    ['igroteka', 'Игры «Восьмой уровень»', 'sports_esports', { fee: { percent: 3 } }],
    ['polka', 'Библиотека «Закладка»', 'menu_book'],
  ),
  ...of('Charity', { fields: [{ name: 'DONOR', title: 'Ваше имя', role: 'asked', length: 60 }] }, [
    'lapa',
    'Приют «Тёплая лапа»',
    'pets',
    { words: 'благотворительность' },
  ]),
];

export const findVendor = (id: unknown) => vendors.find(({ code }) => idOf(code) === id);

export function vendorBy(id: unknown): Vendor {
  const vendor = findVendor(id);
  if (!vendor) throw new Refusal('2', 'Получатель не найден');
  return vendor;
}

export function groupOf(vendor: Vendor): Group {
  const group = groups.find(({ code }) => code === vendor.group);
  if (!group) throw new Error(`Vendor ${vendor.code} has no group`);
  return group;
}
