/*
 * Puts whole applications together from described fields and checks them as one form: which steps
 * come out and in what order, what toDto() sends, when unsent work counts as begun, and how fields
 * lock, hide or become mandatory. applicationOf() takes the groups, what the bank knows and the
 * client; the tests then act on the controls and read values or validity back. The clock is fake,
 * because a test has to move it on before conditions between fields show.
 */
import { CreditAnketaRecord } from '@bank/loans/model/credit-anketa';
import { applicationOf, field } from '../testing/described';
import { CreditCreateAddInfoStepModel, CreditCreateOverallStepModel } from './credit-create-steps';

/**
 * A consent with these two codes sends Y when ticked and N when not.
 */
const yesNo = { VALUELIST: { Да: 'Y', Нет: 'N' } };

describe('the form of an application', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('has a step for each group, in the order of their numbers', () => {
    // The numbers run against the order in which the form builds its steps: creditProgram is built
    // first but has 3, so it must end up last. CONTACTS would lead with 0, yet the form builds no
    // step for a group of that name. PERSONALDATA gets its step, between the two others, only with
    // an expired passport.
    const groups: CreditAnketaRecord = {
      CREDITPROGRAM: [field('CREDITSUM', 'Slider', { GROUPID: 3 })],
      PERSONALDATA: [field('FIO', 'String200', { GROUPID: 2 })],
      ADDRESSES: [field('REGADDRESS', 'DaData')],
      CONTACTS: [field('PHONE', 'Phone', { GROUPID: 0 })],
    };
    const namesOf = (isPasportExpired: boolean) =>
      applicationOf({ groups, client: { isPasportExpired } }).steps.map((step) => step.stepName);
    expect(namesOf(false)).toEqual(['addresses', 'creditProgram']);
    expect(namesOf(true)).toEqual(['addresses', 'personalData', 'creditProgram']);
  });

  it('sends each kind of field in its own way, and nothing that is empty', () => {
    const form = applicationOf({
      groups: {
        ADDINFO: [
          field('CHILDREN', 'Integer'),
          field('CAR', 'Checkbox', yesNo),
          field('HOUSE', 'Checkbox', yesNo),
          field('MARRIED', 'Switch'),
          field('BORN', 'Date'),
          field('EDUCATION', 'Select', { VALUELIST: { Высшее: '3' } }),
          field('AVERAGEINCOME', 'Integer'),
          field('AGREE1CHECKBOX', 'Checkbox', { ...yesNo, ORDER: 160 }),
          field('AGREE2CHECKBOX', 'Checkbox', { ...yesNo, ORDER: 150 }),
          field('LOST', 'Select', { ...yesNo, ORDER: 170 }),
        ],
      },
      known: {
        BORN: '1990-05-17',
        CAR: true,
        EDUCATION: '3',
        AVERAGEINCOME: 50_000,
        SALARYBANK: 1,
      },
    });
    // The consents are sorted by order, so the first one is AGREE2CHECKBOX with 150, though it is
    // described after AGREE1CHECKBOX.
    form.step(CreditCreateAddInfoStepModel)?.agreementControls[0].setValue(true);
    form.attachedFileGroup = [{ controlName: 'SNILS_UUID', uuid: 'f1' }];
    // CHILDREN and HOUSE have no answer and are left out, while the switch MARRIED sends its
    // false. LOST is missing because from order 150 on only checkboxes are taken. FIO comes from
    // the client's name, as the passport has not expired.
    expect(form.toDto()).toEqual({
      CREDITPROGRAM: '5',
      FIO: 'Анна Орлова',
      CAR: 'Y',
      MARRIED: false,
      BORN: new Date(1990, 4, 17),
      EDUCATION: '3',
      AVERAGEINCOME: 50_000,
      AGREE1CHECKBOX: 'N',
      AGREE2CHECKBOX: 'Y',
      SNILS_UUID: 'f1',
    });
  });

  it('is begun by any field or box, also by the limit of a card that the last step names again', () => {
    const groups: CreditAnketaRecord = {
      CREDITPROGRAM: [field('CREDITSUM', 'Slider')],
      ADDINFO: [field('AGREE1CHECKBOX', 'Checkbox', { ...yesNo, GROUPID: 2, ORDER: 150 })],
      OVERALL: [field('CREDITSUM', 'Info', { GROUPID: 3 })],
    };
    for (const name of ['CREDITSUM', 'AGREE1CHECKBOX']) {
      const form = applicationOf({ groups });
      expect(form.isBegun).toBe(false);
      // The steps are searched one by one, because the form itself gathers just their
      // genericControls, and the consents are not among them.
      const step = form.steps.find((one) => one.getControl(name));
      step?.getControl(name)?.Control.markAsDirty();
      expect(form.isBegun).toBe(true);
      // Sending ends it although the control stays dirty.
      form.isSent = true;
      expect(form.isBegun).toBe(false);
    }
  });

  it('is not begun by the terms alone while the data of the client are missing', () => {
    const form = applicationOf({
      groups: {
        ADDRESSES: [field('REGADDRESS', 'DaData', { GROUPID: 1 })],
        CREDITPROGRAM: [field('CREDITSUM', 'Slider', { GROUPID: 2 })],
      },
      known: {},
    });
    // With nothing known of the client, isBegun leaves the programme step out, so this dirty sum
    // doesn't count; the address in the other step does.
    form.getControl('CREDITSUM')?.Control.markAsDirty();
    expect(form.isBegun).toBe(false);
    form.getControl('REGADDRESS')?.Control.markAsDirty();
    expect(form.isBegun).toBe(true);
  });

  it('says what a step still waits for: first the fields, then the consents', () => {
    const required = { MANDATORY: 1 };
    const form = applicationOf({
      groups: {
        ADDINFO: [
          field('EMPLOYER', 'String200', required),
          field('CHILDREN', 'Integer'),
          field('AGREE1CHECKBOX', 'Checkbox', { ...required, ORDER: 150 }),
        ],
      },
    });
    const step = form.step(CreditCreateAddInfoStepModel);
    // CHILDREN is empty too, but not mandatory, and the missing consent waits until no field is
    // left to name.
    expect(step?.advice).toBe('Осталось заполнить: EMPLOYER');
    form.getControl('EMPLOYER')?.setValue('ООО «Ромашка»');
    expect(step?.advice).toBe('Отметьте обязательные согласия');
    step?.agreementControls[0].setValue(true);
    expect(step?.advice).toBe('');
  });

  it('counts the blank that a phone puts behind a word as no part of the answer', () => {
    const employer = field('EMPLOYER', 'String200', { MANDATORY: 1 });
    const form = applicationOf({ groups: { ADDINFO: [employer] } });
    const write = (text: string) => {
      const control = form.getControl('EMPLOYER');
      control?.setValue(text);
      control?.OnBlur.next(undefined);
      return [form.toDto()['EMPLOYER'], form.steps[0].isValid];
    };
    expect(write('ООО «Ромашка» ')).toEqual(['ООО «Ромашка»', true]);
    // A lone blank is no answer: nothing is sent, and the mandatory field holds the step up.
    expect(write(' ')).toEqual([undefined, false]);
  });

  describe('a field that follows another one', () => {
    type State = [value: string | null, isLocked: boolean, isRequired: boolean];
    const when = (target: string, compare: unknown, of = 'KIND') => ({
      field: of,
      target,
      compare,
    });
    // Builds a form where EMPLOYER depends on KIND and is filled already, then hands back a
    // function that chooses a KIND and reports what became of EMPLOYER. The form lives on between
    // calls, so one choice can follow another.
    const follow = (...conditions: ReturnType<typeof when>[]) => {
      const form = applicationOf({
        groups: {
          ADDINFO: [
            field('KIND', 'Select', { VALUELIST: { Работа: '1', Пенсия: '2' } }),
            // The key begins with a Cyrillic letter.
            field('EMPLOYER', 'String200', { MANDATORY: 1, СONDITIONS: conditions }),
          ],
        },
      });
      form.setFormValue('EMPLOYER', 'Ромашка');
      return (kind: string) => {
        form.setFormValue('KIND', kind);
        vi.advanceTimersByTime(100);
        const employer = form.getControl('EMPLOYER');
        const state = [employer?.CurrentValue, employer?.Readonly, employer?.IsRequired];
        return { state, isValid: form.steps[0].isValid };
      };
    };

    // Values are compared strictly: the number 1 doesn't equal the text '1', so that field is
    // locked. Several conditions for one target are met when one of them holds. A target without a
    // condition on the changed field is left as it was, which is why the last row keeps its text.
    it.each<[string, ReturnType<typeof when>[], string, State]>([
      ['is open at the value it names', [when('EDIT', '1')], '1', ['Ромашка', false, true]],
      ['is emptied and locked at another', [when('EDIT', '1')], '2', [null, true, true]],
      ['takes a number for no text', [when('EDIT', 1)], '1', [null, true, true]],
      ['may name several', [when('EDIT', '1'), when('EDIT', '2')], '2', ['Ромашка', false, true]],
      [
        'is demanded at the value it names',
        [when('MANDATORY', '1')],
        '1',
        ['Ромашка', false, true],
      ],
      ['is not demanded at another', [when('MANDATORY', '1')], '2', ['Ромашка', false, false]],
      [
        'heeds neither other fields nor other targets',
        [when('EDIT', '1', 'OTHER'), when('HINT', '1')],
        '2',
        ['Ромашка', false, true],
      ],
    ])('%s', (_, conditions, kind, state) => {
      // The rows with an emptied mandatory field are valid as well: it is locked, and the step
      // doesn't wait for an answer that the client can't give.
      expect(follow(...conditions)(kind)).toEqual({ state, isValid: true });
    });

    it('is empty when it opens again, and only then holds the step up', () => {
      // Choosing 2 empties and locks the field; going back to 1 opens it but doesn't bring Ромашка
      // back, so now a mandatory answer is missing.
      const choose = follow(when('EDIT', '1'));
      expect(choose('2').isValid).toBe(true);
      expect(choose('1')).toEqual({ state: [null, false, true], isValid: false });
    });
  });

  it.each([
    [{}, false],
    [{ ERRORCODE: 0, ERRORMESSAGE: '' }, false],
    [{ PHONEMOBILE: '7' }, true],
  ])(
    'with %j known of the client, a field that the bank fills is locked: %s',
    (known, isLocked) => {
      // EDIT 0 describes a locked field, which opens when nothing is known of the client.
      // ERRORCODE and ERRORMESSAGE are dropped before that is decided, while a single entry such
      // as PHONEMOBILE keeps the lock, even without a control of that name.
      const groups = { ADDRESSES: [field('REGION', 'String50', { EDIT: 0 })] };
      expect(applicationOf({ groups, known }).getControl('REGION')?.Readonly).toBe(isLocked);
    },
  );

  it.each([
    ['1', true],
    ['0', false],
    [1, false],
  ])(
    'reads the family status %j as %s, and asks only the married for their spouse',
    (status, is) => {
      // Only the text '1' means married: prefilling compares strictly and turns the number 1 into
      // false.
      const form = applicationOf({
        groups: { ADDINFO: [field('FAMILYSTATUS', 'Switch'), field('SPOUSEJOB', 'String50')] },
        known: { FAMILYSTATUS: status },
      });
      const spouse = () => form.getControl('SPOUSEJOB');
      expect([spouse()?.Visible, spouse()?.Enabled]).toEqual([is, is]);
      form.setFormValue('FAMILYSTATUS', !is);
      expect([spouse()?.Visible, spouse()?.Enabled]).toEqual([!is, !is]);
    },
  );

  it.each([
    [1, true],
    [0, false],
    [undefined, false],
  ])(
    'takes the consent to advertising of %s as given: %s, also after new conditions',
    (advertAgree, is) => {
      const form = applicationOf({
        groups: {
          OVERALL: [
            field('SUM', 'Info'),
            field('AGREE4CHECKBOX', 'Checkbox', { ...yesNo, ORDER: 150 }),
            field('AGREE5CHECKBOX', 'Checkbox', { ...yesNo, ORDER: 151, MANDATORY: 1 }),
          ],
        },
        client: { advertAgree },
      });
      const step = form.step(CreditCreateOverallStepModel);
      const [advertising, last] = step?.agreementControls ?? [];
      last.setValue(true);
      expect(step?.isValid).toBe(true);
      step?.showSummary({ SUM: 300_000 });
      expect(step?.getControl('SUM')?.CurrentValue).toBe(300_000);
      // The new summary has unticked AGREE5CHECKBOX, ticked above, but left the advertising
      // consent as it was. Being mandatory, the unticked one makes the step invalid again.
      expect([advertising.CurrentValue, !advertising.Visible, last.CurrentValue]).toEqual([
        is,
        is,
        false,
      ]);
      expect(step?.isValid).toBe(false);
    },
  );

  it('asks for a scan only where the bank lacks it, and for an income where it knows no salary', () => {
    const groups = {
      ADDINFO: [field('EMAIL', 'String50'), field('AVERAGEINCOME', 'Integer', { MANDATORY: 1 })],
    };
    const shown = (known: object) => {
      const form = applicationOf({ groups, known });
      const names = form.Controls.filter(({ Visible }) => Visible).map(({ Name }) => Name);
      return [names, form.steps[0].isValid];
    };
    // The income is described as mandatory, yet while hidden it doesn't hold the step up. A '0'
    // counts as not known, for SNILS and SALARYBANK alike, and SNILS_UUID appears although no
    // group describes it.
    expect(shown({ SNILS: '112', SALARYBANK: '1' })).toEqual([['EMAIL'], true]);
    expect(shown({ SNILS: '0', SALARYBANK: '0' })).toEqual([
      ['EMAIL', 'SNILS_UUID', 'AVERAGEINCOME'],
      false,
    ]);
  });
});
