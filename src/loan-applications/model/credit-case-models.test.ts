/*
 * Builds credit cases from small records and checks what the client gets to read: status and
 * colour, title, terms, programme facts, and the consents form made from such a case. caseOf()
 * takes a record through CreditCaseDto into CreditCaseModel, so a test names just the fields that
 * matter to it. The tests share these helpers and no state.
 */
import { CreditCaseDto, CreditCaseRecord } from '@bank/loans/model/credit-case-dto';
import { CreditCaseAgreementsFormModel } from './credit-case-agreements-form-model';
import { CreditCaseModel } from './credit-case-model';

const caseOf = (record: CreditCaseRecord, isContract = false) =>
  new CreditCaseModel(new CreditCaseDto(record), isContract);
const papers = (...kinds: string[]) => kinds.map((DOCEXTID) => ({ DOCEXTID }));

// The first two rows differ in UVED_O_PDN alone, and that paper turns the same status from
// attention to success. Upper or lower case in the record makes no difference to the text, and a
// missing status gives an empty one.
it.each([
  ['НА ОФОРМЛЕНИИ', ['CREDITCASE_ANKETA'], 'На оформлении', 'attention'],
  ['НА ОФОРМЛЕНИИ', ['CREDITCASE_ANKETA', 'UVED_O_PDN'], 'На оформлении', 'success'],
  ['получен отказ', [], 'Получен отказ', 'error'],
  ['ОФОРМЛЕН', [], 'Оформлен', 'success'],
  [undefined, [], '', 'attention'],
])('a case %s with the documents %j is "%s" in the colour %s', (STATUS, kinds, text, colour) => {
  const { Status, StatusCss } = caseOf({ STATUS, DOCUMENTS: papers(...kinds) });
  expect([Status, StatusCss]).toEqual([text, colour]);
});

it('leads on to an unsigned contract alone', () => {
  expect([
    caseOf({}, true).title,
    caseOf({ CONTRACTSIGNED: 1 }, true).title,
    caseOf({}).title,
  ]).toEqual(['Продолжить оформление', 'О заявке', 'О заявке']);
});

it.each([
  [{ VALUE: 200_000, CURRENCY: 810 }, 'Одобренная сумма кредита', 200_000, '2 года'],
  [undefined, 'Требуемая сумма кредита', 300_000, '3 года'],
])('shows with the approved sum %j "%s" %i for %s', (CREDITSUM, title, sum, term) => {
  const CREDITSUMREQ = { VALUE: 300_000, CURRENCY: 810 };
  const wishes = { CREDITSUMREQ, CREDITDURATIONREQ: 36 };
  // Both rows carry an approved term of 24 months, yet it counts only beside an approved sum:
  // without CREDITSUM the wish of 36 months is shown, as 3 года.
  const { Terms } = caseOf({ ...wishes, CREDITSUM, CREDITDURATION: 24 });
  expect([Terms.sumTitle, Terms.sum?.VALUE, Terms.term]).toEqual([title, sum, term]);
});

it('names the facts of a programme that the bank gives, and hides its full cost beside a rate', () => {
  const program = {
    PROGRAMTITLE: 'Кредит <наличными>',
    MIN_TERM: { VALUE: 3, HINT: 'Короче не бывает' },
    MIN_RATE: { VALUE: 9.9 },
    MAX_PSK: { VALUE: 24 },
    MAX_SUM: { VALUE: { VALUE: 750_000, CURRENCY: 810 } },
  };
  // Hidden facts drop out through the empty list. Tags are cut from the value, so a programme name
  // with unescaped brackets would lose its last word here and fail the comparison. A fact without
  // a value gives the upper end of its range, as Psk does with 24.
  const facts = ({ CreditProgramInfo }: CreditCaseModel) =>
    CreditProgramInfo.items?.flatMap(({ title, value, range, show }) =>
      show ? [[title, value?.join().replace(/<.*?>/g, '') ?? range?.max]] : [],
    );
  const shown = [
    ['ProgramTitle', 'Кредит &lt;наличными&gt;'],
    ['MinTerm', '3 месяца'],
    ['MinRate', '9.9%'],
    ['MaxSum', expect.stringMatching(/^750.000.*₽/)],
  ];
  expect(facts(caseOf({ CREDITPROGRAM: program, RATE: 17 }))).toEqual(shown);
  expect(facts(caseOf({ CREDITPROGRAM: program }))).toContainEqual(['Psk', 24]);
});

it('keeps the consent and its choice in step, and asks for both acquaintances', () => {
  const form = new CreditCaseAgreementsFormModel(caseOf({ CREDITPROGRAM: { DIRECTIONID: 14 } }));
  form.AssignmentRights.setValue(true);
  expect(form.AssignmentRightsConfirm.CurrentValue).toBe('1');
  form.AssignmentRightsConfirm.setValue('0');
  expect(form.AssignmentRights.CurrentValue).toBe(false);
  form.AgreeGeneralRules.setValue(true);
  expect(form.isAgreeRules).toBe(false);
  form.AgreeDocumentRules.setValue(true);
  expect(form.isAgreeRules).toBe(true);
  expect(form.AgreeGeneralRulesLink).toContain('resources/Documents/obch_uslovia_mortgage.pdf');
  // Without a DIRECTIONID the link leads to the consumer rules.
  const unnamed = new CreditCaseAgreementsFormModel(caseOf({}));
  expect(unnamed.AgreeGeneralRulesLink).toContain('obch_uslovia_consumer.pdf');
});
