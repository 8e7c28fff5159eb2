import type { PupilRecord, SchoolRecord } from '@bank/card-issue/model/school-card-records';
import type { Bank } from '../bank.ts';
import { dayText } from '../books/dates.ts';
import { maskedCard } from '../books/numbers.ts';
import type { Account, Card } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';
import { issueCard, openAccount, schoolProduct } from './card-orders.ts';
import { branches } from './card-reissue.ts';

interface Pupil {
  id: string;
  parent: string;
  contract: string;
  name: string;
  born: Date;
  document: readonly [kind: string, number: string];
  grade: string;
  school: number;
  /** Their school card in the books, and where it waits or was handed over. */
  card?: Card;
  branch?: string;
}

const schools = [
  { ID: 57, NUMBER: 57 },
  { ID: 154, NUMBER: 'Гимназия № 154' },
  { ID: 1209, NUMBER: 'Школа № 1209' },
  { ID: 1387, NUMBER: 'Школа № 1387' },
  { ID: 2030, NUMBER: 'Лицей № 2030' },
] satisfies SchoolRecord[];

/** A birthday three months ago, so that nobody's age changes while somebody looks. */
function born(bank: Bank, age: number): Date {
  const today = bank.now();
  return new Date(today.getFullYear() - age, today.getMonth() - 3, 12);
}

const pupils = (bank: Bank): Pupil[] => [
  {
    id: '88041',
    parent: 'demo',
    contract: 'ШК-17/20418',
    name: 'Соколов Тимофей Денисович',
    born: born(bank, 11),
    document: ['Свидетельство о рождении', 'IV-МЮ 718204'],
    grade: '5Б',
    school: 1209,
  },
  {
    id: '88042',
    parent: 'demo',
    contract: 'ШК-17/20418',
    name: 'Соколова Полина Денисовна',
    born: born(bank, 15),
    document: ['Паспорт РФ', '4522 610937'],
    grade: '9А',
    school: 1209,
  },
];

/** The account that the contract's cards share. */
const accounts = () => new Map<string, Account>();

const pupilsOf = ({ bank, client }: Call) =>
  bank.state(pupils).filter(({ parent }) => parent === client.login);

/** 1: waits to be fetched; 0: in use. */
const statusOf = ({ card }: Pupil) =>
  !card || card.closed ? undefined : card.state === 'C' ? 1 : 0;

const good = { QUALITYRESULT: { STATE: 'normal' } };

function checkDocuments({ bank, client, fields }: Call, areNeeded: boolean): void {
  const documents = (fields['DOCUMENTS'] ?? []) as { DOC?: string }[];
  const areStored = documents.every(({ DOC }) => bank.books.files.get(client.login, String(DOC)));
  if (!areStored || (areNeeded && !documents.length)) {
    throw new Refusal(-20442, 'Приложите документы учащегося');
  }
}

export const schoolCards: Area = {
  services: {
    CB_GETSCHOOLCARDINFONEW: (call) => {
      const contracts = [...new Set(pupilsOf(call).map(({ contract }) => contract))];
      return {
        ...good,
        CONTRACTARRAY: contracts.map((SCHOOLCONTRACT) => ({
          SCHOOLCONTRACT,
          CHILDREN: pupilsOf(call)
            .filter(({ contract }) => contract === SCHOOLCONTRACT)
            .map((pupil): PupilRecord => ({
              ID: pupil.id,
              FIO: pupil.name,
              DOCTYPE: pupil.document[0],
              DOCNO: pupil.document[1],
              EXPDOC: 0,
              BIRTHDATE: `${dayText(pupil.born)} 00:00:00`,
              CARDSTATUS: statusOf(pupil),
              CARDDEPARTMENT: pupil.branch,
              CARD: pupil.card && !pupil.card.closed ? maskedCard(pupil.card.pan) : undefined,
              CLASS: pupil.grade,
              SCHOOL: pupil.school,
            })),
        })),
      };
    },

    /** The school cards that are in use or wait at a branch. */
    CB_SCGETCARDLIST: (call) => ({
      CARDS: pupilsOf(call).flatMap((pupil) =>
        pupil.card && !pupil.card.closed
          ? [{ IDCHILD: pupil.id, FIO: pupil.name, CARD: maskedCard(pupil.card.pan) }]
          : [],
      ),
    }),

    CB_GETSCHOOLLIST: () => ({ ...good, SCHOOLS: schools }),

    /** A pupil whom the bank doesn't know gets a contract once the documents have been checked at the branch. */
    CB_CREATESCHOOLCARD: (call) => {
      const { bank, client, fields } = call;
      const { id } = (fields['CARDDEPARTMENT'] ?? {}) as { id?: string };
      const branch = branches.find(({ ID }) => String(ID) === id);
      const design = schoolProduct.designs.find(
        (one) => String(one.id) === call.text('CARDDESIGN'),
      );
      const pupil = pupilsOf(call).find((one) => one.id === call.text('IDCHILD'));
      if (call.text('IDCHILD') && pupil?.contract !== call.text('SCHOOLCONTRACT')) {
        throw new Refusal(-20440, 'Договор школьной карты не найден');
      }
      if (!schools.some(({ ID }) => String(ID) === call.text('SCHOOL')) || !call.text('CLASS')) {
        throw new Refusal(-20441, 'Укажите школу и класс');
      }
      if (!branch || !design) throw new Refusal(-20443, 'Выберите отделение и дизайн карты');
      if (pupil && statusOf(pupil) === 1) throw new Refusal(-20767, 'Карта уже заказана');
      checkDocuments(call, !pupil);

      const known = pupil && bank.state(accounts).get(pupil.contract);
      const account = known ?? openAccount(bank, client, 'Счёт школьной карты');
      const ordered = {
        title: schoolProduct.name,
        type: 'school',
        form: 'plastic',
        picture: design.picture,
      } as const;
      const card = issueCard(call, account, ordered, branch);
      if (pupil) {
        bank.state(accounts).set(pupil.contract, account);
        if (pupil.card) pupil.card.closed ??= '5';
        Object.assign(pupil, { card, branch: branch.NAME, grade: call.text('CLASS') });
      }
      return {
        RESULT: `Карта будет готова через 2 рабочих дня в отделении: ${branch.NAME}`,
      };
    },
  },
};
