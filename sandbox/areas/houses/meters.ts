import type { CounterGroupInfo } from '@bank/payments/screens/model/meter-records';
import type { Bank } from '../../bank.ts';
import type { Area } from '../../calls/area.ts';
import { plainResponse } from '../../calls/replies.ts';
import { fingerprint } from '../vendors/vendor.ts';
import { badge } from './pictures.ts';

interface Kind {
  code: string;
  name: string;
  place: string;
  picture: string;
  /** What a month may add at most. */
  most: number;
  /** Shown in a group of its own: the service that it is read for. */
  service: Service;
}

type Service = 'water' | 'power' | 'gas';

const kinds: readonly Kind[] = [
  {
    code: 'CW',
    name: 'Холодная вода',
    place: 'Кухня',
    picture: badge('blue', 'water_drop'),
    most: 40,
    service: 'water',
  },
  {
    code: 'HW',
    name: 'Горячая вода',
    place: 'Кухня',
    picture: badge('orange', 'water_drop'),
    most: 30,
    service: 'water',
  },
  {
    code: 'EL',
    name: 'Электроэнергия',
    place: 'Этажный щиток',
    picture: badge('violet', 'bolt'),
    most: 900,
    service: 'power',
  },
  {
    code: 'GS',
    name: 'Газ',
    place: 'Кухня',
    picture: badge('green', 'local_fire_department'),
    most: 200,
    service: 'gas',
  },
];

const services: Record<Service, { title: string; group: number; alert?: string }> = {
  water: { title: 'Показания воды', group: 4 },
  power: { title: 'Показания электроэнергии', group: 5 },
  gas: {
    title: 'Показания газа',
    group: 1,
    alert: 'Срок поверки счётчика скоро закончится. Договоритесь с газовой службой о поверке',
  },
};

/** Meters by what has been read of them last, in thousandths: they are no money. */
const readings = () => new Map<string, number>();

/** A meter's identifier is its kind, a hyphen and its home. */
function lastOf(bank: Bank, id: string): number {
  const known = bank.state(readings).get(id);
  return known ?? 60_000 + (fingerprint(id) % 300_000);
}

const written = (reading: number) => (reading / 1000).toFixed(3);

/** Readings are told with a comma, limits with a point. */
function meterRecord(bank: Bank, account: string, home: string, kind: Kind) {
  const id = `${kind.code}-${home}`;
  const last = lastOf(bank, id);
  const rule = (Name: string, Result: number, Text?: string) => ({
    Name,
    Validate: true,
    Result: written(Result),
    Text,
  });
  return {
    Account: account,
    Widget: {
      id,
      Picture: kind.picture,
      Name: kind.name,
      Title1: `${kind.place}, № ${String(fingerprint(id)).padStart(8, '0')}`,
      Title2: `Поверка до ${bank.now().getFullYear() + 3} года`,
      ColorTitle2: '0B6B50',
    },
    InputFields: {
      FieldLeft: {
        Name: 'Показание',
        Validate: [
          rule('min', last),
          rule('max', last + kind.most * 1000),
          rule('repeat', last, 'Это показание уже передано'),
        ],
      },
      FieldRight: { Name: 'Расход' },
    },
    Field: { Title: 'Предыдущее показание', Text: written(last).replace('.', ',') },
  };
}

/** What the application asks for to read the meters of a home, or of an account with one service. */
export function meterGroups(
  bank: Bank,
  account: string,
  home: string,
  wanted: readonly Service[] = ['water', 'power'],
): CounterGroupInfo[] {
  return wanted.map((service) => {
    const { title, group, alert } = services[service];
    return {
      ForInList: group,
      Header: { mobile: title },
      Buttons: { TextButton: 'Передать показания', Action: service },
      Counters: kinds
        .filter((kind) => kind.service === service)
        .map((kind) => meterRecord(bank, account, home, kind)),
      Message: {
        Text: 'Вы заполнили <b>не все счётчики</b>. Остальные показания можно передать позже, до 25 числа.',
        TextButton: 'Передать заполненные',
      },
      MessageAlert: alert,
      BannerPay: {
        Picture: badge('green', 'receipt_long'),
        Text: 'Счета за коммунальные услуги',
        NameHyperButton: 'Перейти к оплате',
      },
    };
  });
}

interface Reading {
  id?: string;
  val?: unknown;
}

/** Why the bank does not take a reading; nothing when it does. */
function faultOf(bank: Bank, { id = '', val }: Reading): string | undefined {
  const kind = kinds.find(({ code }) => id.startsWith(`${code}-`));
  if (!kind || typeof val !== 'number') return 'Счётчик не найден';
  const last = lastOf(bank, id);
  const reading = Math.round(val * 1000);
  if (reading <= last) return `${kind.name}: показание не больше предыдущего`;
  if (reading > last + kind.most * 1000) return `${kind.name}: показание слишком велико`;
  return undefined;
}

export const meters: Area = {
  actions: {
    /** Any account of ten digits is known, except for those that end in 0000. */
    'models/lyvMyHome server/lyvLS': (call) => {
      const account = call.text('EXTERNAL').trim();
      if (!/^\d{10}$/.test(account) || account.endsWith('0000')) {
        return plainResponse({
          code: '1',
          error: '',
          info: 'Лицевой счёт не найден. Проверьте номер и попробуйте ещё раз',
        });
      }
      const InterfaceCounters = meterGroups(call.bank, account, account, ['gas']);
      return plainResponse({ code: '0', error: '', data: { InterfaceCounters } });
    },

    /** What is taken becomes the previous reading; each refused one has a line of its own. */
    'models/lyvMyHome server/lyvSendReading': ({ bank, fields }) => {
      const sent = [fields['counter'] ?? []].flat() as Reading[];
      const faults = sent.flatMap((reading) => faultOf(bank, reading) ?? []);
      const taken = sent.filter((reading) => !faultOf(bank, reading));
      for (const { id = '', val } of taken) {
        bank.state(readings).set(id, Math.round(Number(val) * 1000));
      }
      const InterfaceSuccess = [
        taken.length && { Type: 'Success', TextHead: 'Показания приняты' },
        faults.length && {
          Type: 'NotSuccess',
          TextHead: taken.length ? 'Приняты не все показания' : 'Показания не приняты',
          Text: faults.join('. '),
        },
        taken.length && {
          Type: 'BannerPay',
          Picture: badge('green', 'receipt_long'),
          Text: 'Счета за коммунальные услуги',
          NameHyperButton: 'Перейти к оплате',
        },
      ].filter(Boolean);
      return plainResponse({ code: '0', error: '', data: { InterfaceSuccess } });
    },
  },

  controls: {
    /** The last readings that clients have handed in, by the meters' identifiers. */
    readings: (bank) =>
      Object.fromEntries([...bank.state(readings)].map(([id, last]) => [id, last / 1000])),
  },
};
