/*
 * Lets a client keep a list of homes: look an account up, save what it finds, then view, rename or
 * delete a home. The lists live in the bank's state under the login, and the handlers reach them
 * through `housesOf`, or through `own` where one home is meant. Looking up stores nothing; saving
 * checks the same account and holder again, so it does not depend on an earlier look-up. A home's
 * view is put together on request from the vendor's debts and the meters, so a payment or a new
 * reading shows the next time it is opened.
 */
import type { HouseRecord } from '@bank/payments/engine/house.service';
import type { HouseProfile, HouseProfileItem } from '@bank/payments/screens/model/meter-records';
import type { Bank } from '../../bank.ts';
import type { Client } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse } from '../../calls/replies.ts';
import { HOUSE_VENDOR, vendorBy } from '../vendors/catalogue.ts';
import { accountOf } from '../vendors/prepared.ts';
import { idOf } from '../vendors/vendor.ts';
import { homesOf } from './accounts.ts';
import { meterGroups } from './meters.ts';
import { badge } from './pictures.ts';

/**
 * All four fields are strings, the identifier too, so it has to be compared as text.
 */
type House = Required<HouseRecord>;

const LONGEST_NAME = 90;

/** What each client has saved, by login. */
const saved = () => {
  // The identifier follows the account's place in this list, not the home's, so an account entered
  // here must have one home. These two get 50771 and 50772.
  const first = ['60АА419027', '71ВЕ208315'].flatMap((ELS, index) =>
    homesOf(ELS).map(({ name, holder }) => house(50_771 + index, ELS, name, holder)),
  );
  // Other logins have no entry until they save something; readers take that for an empty list.
  return new Map([['demo', first]]);
};
/**
 * An object and not a bare number, so that the increment stays in the bank's state. The first home
 * a client saves gets 50801, clear of the identifiers given at the start.
 */
const lastId = () => ({ value: 50_800 });

const house = (id: number, ELS: string, HouseName: string, FIO: string): House => ({
  HouseID: String(id),
  HouseName,
  ELS,
  FIO,
});

/**
 * The empty list of a client without an entry is not stored, so adding to it would be lost: a
 * changed list has to be put back with `set`.
 */
const housesOf = (bank: Bank, { login }: Client) => bank.state(saved).get(login) ?? [];

const done = (info: string, data?: unknown) => plainResponse({ code: '0', error: '', info, data });
const refused = (info: string) => plainResponse({ code: '2', error: '1', info });

/**
 * Looks through the homes of the calling client, so another client's identifier finds nothing. The
 * identifier may come as a number or as text; an absent one matches no home.
 */
function own({ bank, client, fields }: Call): House | undefined {
  return housesOf(bank, client).find(({ HouseID }) => HouseID === String(fields['HouseID']));
}

/**
 * A name of 90 characters passes and one of 91 does not. The length is taken with the outer
 * spaces, though the name is saved without them, so 90 letters and a space are refused.
 */
const isGoodName = (name: string) => !!name.trim() && name.length <= LONGEST_NAME;

/** What is due for a home at this moment, as the vendor's check will tell it. */
function debtOf(bank: Bank, ELS: string): number {
  // The debts are kept by service, under the account with a number added: the first service of
  // 71ВЕ208315 is 71ВЕ208315-01, the second 71ВЕ208315-02. Their order in the vendor's list
  // therefore decides which debt is whose. A vendor without bills gives 0.
  const vendor = vendorBy(idOf(HOUSE_VENDOR));
  const debts = (vendor.bills?.services ?? []).map(
    ({ price }, index) => accountOf(bank, vendor, `${ELS}-0${index + 1}`, price).debt,
  );
  return debts.reduce((sum, debt) => sum + debt, 0);
}

function profileOf(bank: Bank, { ELS, FIO }: House): HouseProfile {
  // Holds kopecks: 123450 is shown as 1 234,50, and 0 turns the payment button's message to "all
  // paid".
  const debt = debtOf(bank, ELS);
  const sum = (debt / 100).toLocaleString('ru-RU', { minimumFractionDigits: 2 });
  // Spread first in the buttons below, so that one of them can still switch itself off or hide.
  const button: HouseProfileItem = { Type: 'InProfileButton', Visible: true, ActiveButton: true };
  return {
    PictureFon: `resources/MyHouse/${ELS.startsWith('71') ? 'evening' : 'morning'}.svg`,
    // The application puts them in order.
    InterfaceProfile: [
      { Type: 'InProfileTitle', NameTitle: 'Показания счётчиков', Visible: true, InList: 3 },
      {
        ...button,
        NameButton: 'Холодная и горячая вода',
        Message: 'Принимаются до 25 числа',
        ColorMessage: '5D6B75',
        Picture: badge('blue', 'water_drop'),
        Action: 'counterWater',
        InList: 4,
      },
      {
        ...button,
        NameButton: 'Электроэнергия',
        Message: 'Принимаются до 25 числа',
        ColorMessage: '5D6B75',
        Picture: badge('violet', 'bolt'),
        Action: 'counterPower',
        InList: 5,
      },
      {
        ...button,
        ActiveButton: false,
        NameButton: 'Отопление',
        Message: 'Показания снимает управляющая компания',
        ColorMessage: '5D6B75',
        Picture: badge('orange', 'thermostat'),
        InList: 6,
      },
      { Type: 'InProfileTitle', NameTitle: 'Счета', Visible: true, InList: 1 },
      {
        ...button,
        NameButton: 'Оплатить услуги ЖКХ',
        Message: debt ? `К оплате ${sum} ₽` : 'Всё оплачено',
        ColorMessage: debt ? 'C4314B' : '0B6B50',
        Picture: badge('green', 'receipt_long'),
        Action: 'pay',
        InList: 2,
      },
      { ...button, NameButton: 'Вызов мастера', Visible: false, InList: 7 },
    ],
    InterfaceCounters: meterGroups(bank, ELS, `${ELS}-${FIO}`),
  };
}

/** The homes of "Мой дом". Refusals come inside good replies, in `error` and `info`. */
export const houses: Area = {
  actions: {
    /** `code` "1": the client has none, and `data` is no list. */
    'models/lyvMyHome server/lyvCheckHouse': ({ bank, client }) => {
      const data = housesOf(bank, client);
      return plainResponse(
        data.length ? { code: '0', error: '', data } : { code: '1', error: '', data: {} },
      );
    },

    /** `error` "1": several to choose from; "-1": saved already; "-2": nothing is billed under it. */
    'models/lyvMyHome server/lyvCheckELS': (call) => {
      // Homes are saved with the account in capitals, so the comparison below needs it in capitals
      // too.
      const ELS = call.text('ELS').toUpperCase();
      const mine = call.fields['skipCheckExisting'] ? [] : housesOf(call.bank, call.client);
      // The account alone does not tell homes apart, as several may share it; account and holder
      // together do.
      const isSaved = (holder: string) => mine.some((one) => one.ELS === ELS && one.FIO === holder);
      const homes = homesOf(ELS);
      const free = homes.filter(({ holder }) => !isSaved(holder));
      const HouseList = free.map(({ name, holder }) => ({ HouseName: name, ELS, FIO: holder }));
      const reply = (error: string, data: object) =>
        plainResponse({ code: error ? '2' : '0', error, data });

      // Has to come before the test of `free`, which is empty here as well and would report an
      // unknown account as saved already.
      if (!homes.length) {
        return reply('-2', {
          HouseList: [],
          MessageText:
            'Проверьте ЕЛС. Показания счётчиков можно передать и по <b>лицевому счёту</b> одной услуги.',
          textButton: 'Передать показания',
        });
      }
      if (!free.length) {
        return reply('-1', {
          HouseList: [],
          MessageText: 'Вы найдёте его в разделе <b>«Мой дом»</b>.',
          textButton: 'Понятно',
        });
      }
      // Counts all homes of the account, not the free ones: with two of the three under 45ОБ700214
      // saved, the last is still offered as a choice.
      if (homes.length === 1) return reply('', { HouseList });
      return reply('1', {
        HouseList,
        Header: 'Выберите получателя',
        MessageText:
          'По этому ЕЛС найдено несколько адресов. Отметьте те, которые хотите добавить.',
        WebMessageText: 'По этому ЕЛС найдено несколько адресов. Выберите, за какой вы платите.',
        textButton: 'Добавить',
      });
    },

    'models/lyvMyHome server/lyvSaveHouse': ({ bank, client, fields }) => {
      const ELS = String(fields['ELS']).toUpperCase();
      // Takes one home or a list of them; an absent field becomes an empty list.
      const wanted = [fields['HouseList'] ?? []].flat() as Partial<House>[];
      const mine = housesOf(bank, client);
      const isKnown = ({ FIO }: Partial<House>) =>
        homesOf(ELS).some(({ holder }) => holder === FIO) &&
        !mine.some((one) => one.ELS === ELS && one.FIO === FIO);
      // `every` is true of an empty list, hence the separate test. One unknown or already saved
      // home refuses the whole request.
      if (!wanted.length || !wanted.every(isKnown))
        return refused('Дом не найден или уже добавлен');
      if (!wanted.every(({ HouseName = '' }) => isGoodName(HouseName))) {
        return refused('Название дома должно быть не длиннее 90 символов');
      }
      // Numbers are drawn after the checks, so a refused request uses none up. The holder is kept
      // as sent, since it has just matched a billed one exactly.
      const added = wanted.map(({ HouseName = '', FIO = '' }) =>
        house(++bank.state(lastId).value, ELS, HouseName.trim(), FIO),
      );
      bank.state(saved).set(client.login, [...mine, ...added]);
      return done(added.length > 1 ? 'Дома добавлены' : 'Дом добавлен', added);
    },

    'models/lyvMyHome server/lyvCheckCounter': (call) => {
      const found = own(call);
      return found
        ? plainResponse({ code: '0', error: '', data: profileOf(call.bank, found) })
        : refused('Дом не найден');
    },

    'models/lyvMyHome server/lyvDeleteHouse': (call) => {
      const found = own(call);
      if (!found) return refused('Дом не найден');
      const { bank, client } = call;
      // `own` gives the very object from the list, so comparing by identity drops that home and no
      // other.
      const others = housesOf(bank, client).filter((one) => one !== found);
      bank.state(saved).set(client.login, others);
      return done('Дом удалён');
    },

    'models/lyvMyHome server/lyvEditHouseName': (call) => {
      const found = own(call);
      const name = call.text('HouseName');
      if (!found || !isGoodName(name)) return refused('Такое название сохранить нельзя');
      // Changes the object that the saved list holds, which is why nothing is put back with `set`.
      found.HouseName = name.trim();
      return done('Название изменено', { HouseName: found.HouseName });
    },
  },

  controls: {
    /** The homes that a client has saved. */
    houses: (bank, { login }) => bank.state(saved).get(String(login)) ?? [],
  },
};
