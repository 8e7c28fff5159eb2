import { fullMonthsBetween } from '@bank/core/dates/calendar';
import { parseDate } from '@bank/core/dates/read-date';
import { PupilRecord } from './school-card-records';

const OLDEST = 20;
/** From this birthday on a pupil has a passport. */
const PASSPORT_AGE = 14;

/** In full years of the calendar; nothing without a birth date. */
export function ageOf({ BIRTHDATE }: PupilRecord, now = new Date()): number | undefined {
  const born = parseDate(dayOf(BIRTHDATE));
  return born ? Math.floor(fullMonthsBetween(born, now) / 12) : undefined;
}

export function birthDateText({ BIRTHDATE }: PupilRecord): string {
  return dayOf(BIRTHDATE).split('-').reverse().join('.');
}

/** What keeps the client from ordering a card for this pupil, and what they agree to by going on. */
export function messagesFor(pupil: PupilRecord, now?: Date): { error?: string; warning?: string } {
  const { FIO = '', CARDSTATUS, CARDDEPARTMENT = '', CARD = '' } = pupil;
  if (CARDSTATUS === 1) {
    return {
      error: `Ранее заказанная Вами карта ${FIO} еще не получена, приходите в отделение ${CARDDEPARTMENT} через 2 рабочих дня`,
    };
  }
  return {
    error:
      (ageOf(pupil, now) ?? 0) >= OLDEST
        ? 'Выпуск “Школьной карты” недоступен для учащихся старше 20 лет'
        : undefined,
    warning:
      CARDSTATUS === 0
        ? `У ${FIO} есть действующая школьная карта. Нажимая кнопку «Продолжить» Вы соглашаетесь с закрытием карты ${CARD} и выпуском новой школьной карты`
        : undefined,
  };
}

/** Of a pupil whom the bank knows, it wants a passport that it has not seen. */
export function needsPassport(pupil: PupilRecord | undefined, now?: Date): boolean {
  if (!pupil) return true;
  const isNewToBank = pupil.DOCTYPE !== 'Паспорт РФ' || pupil.EXPDOC === 1;
  return isNewToBank && (ageOf(pupil, now) ?? 0) >= PASSPORT_AGE;
}

const dayOf = (moment: string | null | undefined): string => (moment ?? '').split(' ')[0];
