/*
 * Tests the rules for a pupil and the completeness of the school card form, mostly by tables whose
 * rows are a title, the input and the expected outcome. Ages are measured against a fixed moment,
 * so the results don't depend on the day of the run. The form tests use the real form and its real
 * upload checks.
 */
import { birthDateText, messagesFor, needsPassport } from './pupil-rules';
import { SchoolCardFormModel } from './school-card-form-model';
import { PupilRecord, pupilsOf } from './school-card-records';

/**
 * Months count from 0, so this is noon on 9 March 2026, local time. The birthdays below are chosen
 * around it.
 */
const NOW = new Date(2026, 2, 9, 12);
/**
 * By default a pupil with a passport that the bank accepts; `more` comes last and so overrides any
 * of it.
 */
const born = (BIRTHDATE: string, more: PupilRecord = {}): PupilRecord => ({
  BIRTHDATE,
  FIO: 'Аня',
  DOCTYPE: 'Паспорт РФ',
  EXPDOC: 0,
  ...more,
});

describe('a pupil', () => {
  // The patterns are the expected error and warning. Born on 2006-03-11, a pupil has lived 239
  // full months, which rounds down to 19 years; born on 2006-03-09 it is 240, exactly 20. The
  // pupil with a card to fetch is over 20 too, which shows that this message goes before the one
  // about age.
  it.each<[string, PupilRecord, RegExp | null, RegExp | null]>([
    ['two days before the 20th birthday', born('2006-03-11'), null, null],
    ['on it', born('2006-03-09 00:00:00'), /старше 20 лет/, null],
    [
      'with a card to fetch',
      born('2000-01-01', { CARDSTATUS: 1, CARDDEPARTMENT: 'Центр' }),
      /отделение Центр/,
      null,
    ],
    [
      'with a card in use',
      born('2015-01-01', { CARDSTATUS: 0, CARD: '*17' }),
      null,
      /закрытием карты \*17/,
    ],
    [
      'too old, with a card in use',
      born('2000-01-01', { CARDSTATUS: 0 }),
      /старше 20/,
      /действующая/,
    ],
    ['without a card', born('2015-01-01', { CARDSTATUS: null }), null, null],
    ['whose birth date is not known', born(null as never), null, null],
  ])('%s', (_, pupil, error, warning) => {
    const told = messagesFor(pupil, NOW);
    // A null pattern means that there must be no text at all.
    expect(told.error ?? '').toMatch(error ?? /^$/);
    expect(told.warning ?? '').toMatch(warning ?? /^$/);
  });

  // Born on 2012-03-09 makes 168 full months, so 14 years; two days later makes 167, so 13.
  it.each<[string, PupilRecord | undefined, boolean]>([
    ['whom the bank does not know', undefined, true],
    ['of 15 with a passport', born('2011-01-01'), false],
    ['whose passport has run out', born('2011-01-01', { EXPDOC: 1 }), true],
    ['of 14 with a birth certificate', born('2012-03-09', { DOCTYPE: 'Свидетельство' }), true],
    ['two days before the 14th birthday', born('2012-03-11', { DOCTYPE: 'Свидетельство' }), false],
  ])('%s is asked for a passport: %#', (_, pupil, isAsked) => {
    expect(needsPassport(pupil, NOW)).toBe(isAsked);
  });

  it('belongs to the contract that lists them', () => {
    const CONTRACTARRAY = [
      { SCHOOLCONTRACT: 'A', CHILDREN: [born('2012-03-09 10:00:00')] },
      { SCHOOLCONTRACT: 'B' },
    ];
    // The second contract has no CHILDREN and must add nobody, so `rest` is empty.
    const [pupil, ...rest] = pupilsOf({ CONTRACTARRAY });
    expect([pupil.SCHOOLCONTRACT, birthDateText(pupil), rest]).toEqual(['A', '09.03.2012', []]);
    expect(pupilsOf({})).toEqual([]);
  });
});

describe('the form of a school card', () => {
  const file = (name: string, size = 1) => new File([new Uint8Array(size)], name);
  // Has to agree with the form's own size limit; the rows below test it to the byte.
  const LIMIT = 10 * 1024 * 1024;

  function filled(): SchoolCardFormModel {
    const form = new SchoolCardFormModel();
    form.school.setValue({ Value: 1 } as never);
    form.class.setValue('6А');
    return form;
  }

  it.each<[string, File[], File[], boolean, boolean]>([
    ['no document', [], [], true, false],
    ['a birth certificate', [file('a.pdf', LIMIT)], [], true, true],
    ['one a byte too large', [file('a.pdf', LIMIT + 1)], [], true, false],
    ['a wrong file beside a good one', [file('a.exe')], [file('b.HEIC')], true, false],
    ['no consent', [file('a.pdf')], [], false, false],
  ])('of a new pupil, with %s', (_, certificate, passport, agrees, isComplete) => {
    const form = filled();
    form.birthCertificate.setValue(certificate);
    form.passport.setValue(passport);
    form.agreement.setValue(agrees);
    expect(form.isComplete({ isNew: true, needsPassport: true })).toBe(isComplete);
  });

  // The consent is never given here, so the `true` results also show that a known pupil needs
  // none.
  it('of a known pupil needs the passport only where it is asked for', () => {
    const form = filled();
    const isComplete = (needed: boolean) =>
      form.isComplete({ isNew: false, needsPassport: needed });
    expect([isComplete(false), isComplete(true)]).toEqual([true, false]);
    form.passport.setValue([file('a.png')]);
    expect(isComplete(true)).toBe(true);
    form.class.setValue('');
    expect(isComplete(false)).toBe(false);
  });
});
