/*
 * Checks how the loan services write their requests and read the bank's replies, against a
 * scripted bank instead of a network. A table maps each service name to one call that triggers it,
 * and answered scripts the reply, makes the call and returns its first value. The tables of cases
 * then go through replies that are read, replies that fail with the bank's text, replies without a
 * value and the written parameters. Each test starts with a new bank and newly configured
 * providers.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable } from 'rxjs';
import { actionReply, ScriptedBank } from '@bank/auth/testing/scripted-bank';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { CreditCaseService } from './credit-case.service';
import { CreditProgramService } from './credit-program.service';
import { EarlyPayService } from './early-pay.service';
import { RestructuringService } from './restructuring.service';

/**
 * Replaced before each test, so neither scripted replies nor recorded requests pass from one case
 * to the next.
 */
let bank: ScriptedBank;
const showAttentionToast = vi.fn();

// The order matters: the bank has to exist before its providers are registered, and the providers
// have to be registered before the first inject, which builds the injector.
beforeEach(() => {
  bank = new ScriptedBank();
  TestBed.configureTestingModule({
    providers: [bank.providers, { provide: ToastsService, useValue: { showAttentionToast } }],
  });
  // A fixed customer for the calls, so that no test has to sign in first.
  vi.spyOn(TestBed.inject(BankCalls), 'CustomerId', 'get').mockReturnValue('7');
});

/**
 * Functions and not constants, because the services have to come from the injector of the running
 * test, which does not exist yet when the module loads.
 */
const cases = () => TestBed.inject(CreditCaseService);
const programs = () => TestBed.inject(CreditProgramService);
const restructuring = () => TestBed.inject(RestructuringService);
/**
 * Builds a new object for each call, so a service that changed its argument could not affect
 * another case.
 */
const target = () => ({ phone: '79135551234', caseId: 'C1' });
const contract = () => ({ CaseId: 15, ContractNO: '17-1', Phone: '79135551234' });

type Call = () => Observable<unknown>;

/**
 * The keys are the names under which the bank gets the calls, and they are also used to script
 * replies and to find requests. Each entry is a function, so nothing is injected or sent until a
 * test runs it. Using satisfies checks each entry but keeps the exact keys, from which Service is
 * derived; a misspelt name in a table below then does not compile.
 */
const calls = {
  CB_GETDETAILCREDITPROGRAM_BUS: () => programs().getCreditProgramList(),
  CB_GETCREDITANKETAADJ: () => programs().getCreditAnketa('1101'),
  CB_GETMONTHLYPAYMENT: () => programs().getMonthlyPayment({ program: '1101' }),
  CB_GETCREDITPRODUCTRATE: () =>
    programs().getCreditProductServiceInfo(
      { program: '1101' },
      { product: 1, productId: 1, chosenRate: '2' },
    ),
  CB_GETCREDITPRESCHEDULE: () => programs().doGetCreditSchedule('1101', { sum: '1', term: '2' }),
  CB_GETDADATAADDRESS: () => cases().saveAddress('C1', {}, {}),
  CB_CREDITCASECHECKAVAILABLESIGN: () => cases().creditCaseCheckAvailableSign({ caseId: '' }),
  CB_CREDITCASESENDSMS: () => cases().otpCreditCaseSendSMS(target(), 2),
  CB_CREDITCASECHECKSMSCODE: () => cases().otpCreditCaseCheckSMSCode(target(), '1', 2, 'signed'),
  CB_CREDITCASECREATECASE: () => cases().createCreditCase({ TERM: 12 }),
  CB_CONTRACTCHECKAVAILABLESIGN: () => cases().contractCheckAvailableSign(contract(), true),
  CB_CONTRACTSENDSMS: () => cases().contractSendSMS(contract(), 0),
  CB_CONTRACTCHECKSMSCODE: () => cases().contractCheckSmsCode(contract(), '1', 1),
  CB_REQUESTSIGN: () => cases().signPDNDoc('C1'),
  CB_CHECKSMSCODE: () => cases().checkSmsCodePdnSign('C1', '1'),
  CB_EARLYPAYMESSAGE: () => TestBed.inject(EarlyPayService).getEarlyPayMessages('cr1'),
  CB_CREDITRESTRUCTING: () => restructuring().creditRestructuring({ NAME: 'Анна' }),
  CB_SENDMAILRESTRUCTDOCS: () =>
    restructuring().sendRestructuringDocuments({}, '17-1', ['scan', 'statement']),
} satisfies Record<string, Call>;

type Service = keyof typeof calls;

/**
 * The reply is stored before the call is made, so it is there when the request goes out. Result is
 * the outcome of the action as a whole, apart from the ERRORCODE inside Value, and a test can set
 * the two independently. The promise rejects if the call fails.
 */
function answered(service: Service, Value: unknown, Result = 'Approved'): Promise<unknown> {
  bank.replies[service] = actionReply({ Result, Value });
  // The cast brings the differently typed calls under one signature, so that a single helper can
  // run them all.
  return firstValueFrom((calls[service] as Call)());
}

/**
 * ERRORCODE 0 means no error in these replies; the fields of a case are added to it and could
 * override it.
 */
const ok = (fields: object = {}) => ({ ERRORCODE: 0, ...fields });
/**
 * A refusal inside the value. Some calls turn it into an error, while others return an empty list
 * or the code itself, as the tables below show.
 */
const no = { ERRORCODE: 1, ERRORMESSAGE: 'Отказано' };

// Several rows pin down types: RESULT '1' signs a case but the number 1 does not, and
// ADJUSTED_RATE follows the same rule. CB_REQUESTSIGN, on the contrary, succeeds with RESULT 0.
// Others pin down shapes: a single CREDITPROGRAM becomes a list of one, and of two HTMLCONSTRUCTOR
// entries with ID 2 the first one, 'a', is used. An ATTEMPTLEFT of 0 has to survive as a number,
// and an empty PHONE stays an empty string and does not turn into false.
it.each<[Service, unknown, unknown]>([
  ['CB_GETDETAILCREDITPROGRAM_BUS', ok({ CREDITPROGRAM: { PROGRAMID: 5 } }), [{ programId: 5 }]],
  ['CB_GETDETAILCREDITPROGRAM_BUS', no, []],
  ['CB_GETCREDITANKETAADJ', ok({ ADJUSTED_RATE: '1' }), { adjustableRate: true }],
  ['CB_GETCREDITANKETAADJ', ok({ ADJUSTED_RATE: 1 }), { adjustableRate: false }],
  ['CB_GETMONTHLYPAYMENT', undefined, null],
  [
    'CB_GETMONTHLYPAYMENT',
    { PAY: [{ SERVICE: [{ STATUS: 'true' }, { STATUS: '0' }, {}] }] },
    {
      serviceInfo: undefined,
      payList: [{ service: [{ status: true }, { status: 0 }, { status: undefined }] }],
    },
  ],
  [
    'CB_GETCREDITPRODUCTRATE',
    {
      RATE: [{ ID: 1 }, { ID: 2 }],
      HTMLCONSTRUCTOR: [
        { ID: 2, INNERHTML_M: 'a' },
        { ID: 2, INNERHTML_M: 'b' },
      ],
    },
    { rateInfoItems: [{ innerHtmlM: undefined }, { innerHtmlM: 'a' }] },
  ],
  ['CB_CREDITCASECHECKAVAILABLESIGN', ok({ CASEID: 'C2' }), { caseId: 'C2' }],
  ['CB_CREDITCASESENDSMS', JSON.stringify(ok({ ATTEMPTLEFT: 0 })), { ATTEMPTLEFT: 0 }],
  ['CB_CREDITCASECHECKSMSCODE', ok({ RESULT: '1' }), 'signed'],
  ['CB_CREDITCASECHECKSMSCODE', ok({ RESULT: 1 }), false],
  ['CB_CONTRACTCHECKAVAILABLESIGN', ok({ RESULT: '1', PHONE: '7913' }), '7913'],
  ['CB_CONTRACTCHECKAVAILABLESIGN', ok({ RESULT: '1', PHONE: '' }), ''],
  ['CB_CONTRACTSENDSMS', ok({ RESULT: '1', ATTEMPTLEFT: 0 }), { ATTEMPTLEFT: 0 }],
  ['CB_CONTRACTSENDSMS', ok({ RESULT: '0' }), false],
  ['CB_REQUESTSIGN', ok({ RESULT: 0, ATTEMPTNO: 2 }), { ATTEMPTNO: 2 }],
  [
    'CB_REQUESTSIGN',
    ok({ RESULT: 1, RESULTTEXT: 'Позже' }),
    { ErrorCode: '0', ErrorText: 'Позже' },
  ],
  ['CB_CHECKSMSCODE', no, { ERRORCODE: 1 }],
  [
    'CB_EARLYPAYMESSAGE',
    ok({ MESSAGES: [{ NO: '3', TEXT: 'а' }] }),
    { messages: ['а'], canEarlyPay: true },
  ],
  ['CB_EARLYPAYMESSAGE', ok({ MESSAGES: [{ NO: 1 }, { NO: 3 }] }), { canEarlyPay: false }],
])('%s makes of %j: %j', async (service, value, expected) => {
  // Both sides are wrapped in an array because toMatchObject takes only objects, while some
  // outcomes are null, false or a string. Objects are compared by the listed fields alone, so
  // extra ones do not fail a case.
  expect([await answered(service, value)]).toMatchObject([expected]);
});

// The failure can sit in different places: in ERRORCODE, in a reply that is itself a JSON string,
// in a 'Declined' result despite ERRORCODE 0, or in an ERRORMESSAGE beside ERRORCODE 0 and RESULT
// '1'. A row without a third entry passes undefined, so the default 'Approved' applies.
it.each<[Service, unknown, string?]>([
  ['CB_GETCREDITANKETAADJ', no],
  ['CB_GETDADATAADDRESS', no],
  ['CB_CREDITCASECHECKSMSCODE', no],
  ['CB_CONTRACTCHECKSMSCODE', no],
  ['CB_CREDITCASESENDSMS', JSON.stringify(no)],
  ['CB_GETCREDITPRESCHEDULE', ok({ ERRORMESSAGE: 'Отказано' }), 'Declined'],
  ['CB_SENDMAILRESTRUCTDOCS', ok({ RESULT: '1', ERRORMESSAGE: 'Отказано' })],
])("%s fails on %j with the bank's text", async (service, value, result) => {
  // The bank's own words have to reach ErrorText unchanged, whichever way the failure came.
  await expect(answered(service, value, result)).rejects.toMatchObject({ ErrorText: 'Отказано' });
});

// An approved reply with no value is neither a success nor a refusal for these calls.
// CB_GETMONTHLYPAYMENT differs: in the first table the same reply gives null.
it.each<Service>([
  'CB_CREDITCASECREATECASE',
  'CB_CONTRACTCHECKSMSCODE',
  'CB_CHECKSMSCODE',
  'CB_SENDMAILRESTRUCTDOCS',
])('%s without a value names no outcome', async (service) => {
  // Checks the flag for being truthy and not for an exact value; a call that resolved would fail
  // the test too.
  await expect(answered(service, undefined)).rejects.toSatisfy(
    (error: HttpError) => !!error.OutcomeUnknown,
  );
});

// Here the refusal must not reject: the call resolves with an empty caseId and carries the error
// along as refusal.
it('goes on without a case, and says why, when an application may not be signed', async () => {
  const refused = { ERRORCODE: -20600, ERRORMESSAGE: 'Телефон не подтвержден' };
  const target = await answered('CB_CREDITCASECHECKAVAILABLESIGN', refused);
  // IsTold goes together with the toast checked below: the client has seen the reason, so a caller
  // can tell that it need not be shown again.
  expect(target).toMatchObject({ caseId: '', refusal: { IsTold: true } });
  expect(showAttentionToast).toHaveBeenCalledWith('Телефон не подтвержден');
});

// The parameters are matched as serialized text, so the order of the fields counts as well as
// their types. Attempt 2 is written as "2", attempt 0 as "0" and case 15 as "15", while TERM stays
// the number 12. A new case sends an empty CASEID, and the list of files becomes an object with
// numbered keys starting at fileUuid0.
it.each<[Service, RegExp]>([
  ['CB_CREDITCASESENDSMS', /^{"dataType":"json","SERVICE":.*"TRYING":"2","CASEID":"C1"}$/],
  ['CB_GETDADATAADDRESS', /^{"SERVICE":.*"LIVEADDRESSDADATA":{},"LANG":"RU"}$/],
  ['CB_CREDITCASECREATECASE', /"USERDATA":{"TERM":12},"CASEID":"","VERSION":2,/],
  ['CB_CONTRACTSENDSMS', /"TRYING":"0","CASEID":"15","CONTRACTNO":"17-1"}$/],
  ['CB_CREDITRESTRUCTING', /^{"NAME":"Анна","SERVICE":/],
  ['CB_SENDMAILRESTRUCTDOCS', /"FILEUUID":{"fileUuid0":"scan","fileUuid1":"statement"}/],
])('writes the fields of %s as the bank wants them', async (service, fields) => {
  // One plain successful reply does for all six calls. It is awaited first, so a call that rejects
  // fails the test before its request is looked at. CB_CREDITCASESENDSMS gets an object here and a
  // JSON string above, so it has to accept both.
  await answered(service, ok({ RESULT: 1 }));
  // Looks at the first request sent under this name. If it has no data, the match fails on
  // undefined.
  expect(bank.sent(service)[0].data?.['parameters']).toMatch(fields);
});
