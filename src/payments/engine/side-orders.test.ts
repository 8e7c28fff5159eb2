import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { HouseService } from './house.service';
import { MerchantCodeService } from './merchant-code.service';
import { VendorReceiptService } from './vendor-receipt.service';

/**
 * Each key both names the request that the bank has to match and picks the call that sends it. The
 * functions put off `inject` until a test runs, and `satisfies` keeps the literal keys, so a
 * mistyped one in the table doesn't compile.
 */
const calls = {
  'models/lyvMyHome server/lyvDeleteHouse': () => TestBed.inject(HouseService).deleteHouse('1'),
  'models/lyvVendorConnect server/connectVendor': () =>
    TestBed.inject(VendorReceiptService).setReject('Direct||a', '1'),
  'models/lyvSbpService server/POSRequest': () =>
    TestBed.inject(MerchantCodeService).POSRequest({ amount: '1', TranId: '1', QRPayload: 'a' }),
  'payments/FpsNspk/Model server/getAliasList': () =>
    TestBed.inject(MerchantCodeService).getAliasListOnlyC2B(),
} satisfies Record<string, () => Observable<unknown>>;

describe('the calls of houses, receipts and merchants', () => {
  const bank = new StandInBank();

  // An empty reply leaves the three orders `unknown`, but is a plain error for the alias list,
  // where even an empty `SelectRs` is enough for success.
  it.each<[keyof typeof calls, object, string]>([
    ['models/lyvMyHome server/lyvDeleteHouse', { code: '0', error: '' }, 'done'],
    ['models/lyvMyHome server/lyvDeleteHouse', { error: '', info: 'Дом удалён' }, 'done'],
    ['models/lyvMyHome server/lyvDeleteHouse', { code: '0', error: true, info: 'Нет' }, 'Нет'],
    ['models/lyvMyHome server/lyvDeleteHouse', {}, 'unknown'],
    ['models/lyvVendorConnect server/connectVendor', { result: true }, 'done'],
    ['models/lyvVendorConnect server/connectVendor', { result: false, description: 'Нет' }, 'Нет'],
    ['models/lyvSbpService server/POSRequest', { responseText: 'success' }, 'done'],
    ['models/lyvSbpService server/POSRequest', { responseText: 'wait', responseCode: 7 }, 'done'],
    ['models/lyvSbpService server/POSRequest', { responseText: 'Нет', responseCode: 1 }, 'Нет'],
    ['models/lyvSbpService server/POSRequest', {}, 'unknown'],
    ['payments/FpsNspk/Model server/getAliasList', { mcp: { Body: { SelectRs: {} } } }, 'done'],
    ['payments/FpsNspk/Model server/getAliasList', {}, 'Неизвестная ошибка'],
    [
      'payments/FpsNspk/Model server/getAliasList',
      { mcp: { Body: { ActionRs: { ActionResult: { Result: 'Declined' } } } } },
      'Неизвестная ошибка',
    ],
  ])('%s answered by %j is: %s', async (match, response, outcome) => {
    await bank.signIn('demo');
    // The reply is prepared first, since `firstValueFrom` subscribes at once.
    await bank.next({ match, answer: 'body', body: { data: { response } } });
    const ended = await firstValueFrom<unknown>(calls[match]()).then(
      () => 'done',
      (error: HttpError) => (error.OutcomeUnknown ? 'unknown' : error.ErrorText),
    );
    expect(ended).toBe(outcome);
  });
});
