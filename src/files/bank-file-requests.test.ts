/*
 * Checks the requests that the PDF service sends, down to the order of their members, which is why
 * the parameters are compared as text and not as a parsed object. Each row holds the expected
 * members, the call to make and whether the envelope names the customer.
 */
import { TestBed } from '@angular/core/testing';
import { DateRange } from '@bank/core/dates/date-range';
import { AppOptions } from '@bank/core/settings/app-options';
import { AppOptionsPreset } from '@bank/core/settings/app-options-preset';
import { Stage } from '@bank/operations/testing/stage';
import { PdfService } from './pdf.service';

const period = new DateRange({ from: new Date(2024, 2, 1), to: new Date(2024, 2, 15) });
/**
 * The period ends on 15 March at midnight, yet the request must reach 23:59:59 of that day.
 */
const DATES = '"DATEFROM":"2024.03.01 00:00:00","DATETILL":"2024.03.15 23:59:59"';

describe("requests for the bank's files", () => {
  beforeEach(() => {
    // Months count from zero, so this is noon on 31 March 2024. A month back there is no 31
    // February, and the default period starts on the 29th, the last day of that leap year's
    // February.
    vi.useFakeTimers({ now: new Date(2024, 2, 31, 12) });
    AppOptions.setOptions(AppOptionsPreset);
  });
  afterEach(() => vi.useRealTimers());

  it.each<[string, (pdf: PdfService) => unknown, boolean]>([
    [
      '"CB_GETPDFFILE","LANG":"RU",CLIENT,"ACCOUNT":"1","STATEMENTTYPE":"requisites"',
      (pdf) => pdf.getPdfFile('1'),
      false,
    ],
    [
      '"CB_GETPDFFILE",CLIENT,"STATEMENTTYPE":"balance_of_score","ACCOUNTLIST":["1","2"],"LANGUAGE":"EN","LANG":"RU"',
      (pdf) => pdf.getAvailableBalance(['1', '2'], 'EN'),
      false,
    ],
    [
      '"CB_GETSTATEMENTFILE","STATEMENTTYPE":"full","DATEFROM":"2024.02.29 00:00:00","DATETILL":"2024.03.31 23:59:59","ACCOUNTNO":"1",CLIENT,"LANG":"RU"',
      (pdf) => pdf.getAccountStatementPdf('1', { StatementType: 'full' }),
      true,
    ],
    [
      `"CB_GETSTATEMENTFILE",CLIENT,"STATEMENTTYPE":"short",${DATES},"ACCOUNTNO":"1","LANG":"RU"`,
      (pdf) => pdf.getMovementsStatement('1', period),
      true,
    ],
    [
      '"CB_GETSTATEMENTFILE",CLIENT,"STATEMENTTYPE":"remains","DATEFROM":"a","DATETILL":"b","ACCOUNTNO":"1","LANG":"RU"',
      (pdf) => pdf.getBalanceStatement('1', 'a', 'b'),
      false,
    ],
  ])('sends %s', async (members, ask, namesCustomer) => {
    const stage = new Stage();
    ask(TestBed.inject(PdfService));
    await stage.pass();
    const { body } = stage.network.expectOne(() => true).request;
    const envelope = JSON.parse(new URLSearchParams(body as string).get('data') ?? '');
    // The customer's id becomes a bare `CLIENT`, whatever its value. The pattern runs up to the
    // next comma, so it suits only requests where `IDCLIENT` is not the last member.
    const parameters = envelope.data.parameters.replace(/"IDCLIENT":[^,]*/, 'CLIENT');
    expect(parameters).toBe(`{"SERVICE":${members}}`);
    expect('token' in envelope).toBe(namesCustomer);
    expect(envelope.tbCustomerPan).toBe(namesCustomer ? '000000000' : undefined);
  });
});
