/*
 * Runs the payment order service against a fake network, so that both what it sends and how it
 * reads a reply are pinned down. The first test looks at the request body itself. The others pass
 * a stream and a made-up reply to one helper, which gives back either the value or the text of the
 * error. Each test starts with a service and a network of its own.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { AuthorizedRequestService } from '@bank/core/requests/authorized-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { UnknownOutcomeText } from '@bank/core/requests/lost-answer';
import { RequestService } from '@bank/core/requests/request.service';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { PaymentOrderService } from './payment-order.service';

describe('the wire of payment orders', () => {
  let orders: PaymentOrderService;
  let network: HttpTestingController;

  beforeEach(() => {
    EndpointConfig.setOptions({ apiEndpoint: 'https://bank.test/api/' });
    // The testing provider has to come after provideHttpClient, whose backend it replaces. With
    // useExisting, both request tokens give one and the same instance.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
      ],
    });
    orders = TestBed.inject(PaymentOrderService);
    network = TestBed.inject(HttpTestingController);
  });

  /** Answers the one call of a stream, and gives its outcome. */
  function answer(stream: Observable<unknown>, data: object): unknown {
    let outcome: unknown;
    stream.subscribe({
      next: (value) => (outcome = value),
      error: ({ ErrorText }: HttpError) => (outcome = ErrorText),
    });
    // Fails unless exactly one request is open. The flush answers synchronously, so the outcome is
    // already set when the helper returns.
    network.expectOne(() => true).flush({ code: '1', data });
    return outcome;
  }

  it('asks for the fields at the top of the envelope', () => {
    orders.getPaymentOrderFields([{ id: 'Bik', value: '1' }], 'LEGAL', undefined, true).subscribe();
    const { request } = network.expectOne(() => true);
    // The body is a form field named data that holds URL-encoded JSON. Parsed JSON can't hold
    // undefined, so the comparison also proves that the absent QR data leaves no key behind.
    const sent = decodeURIComponent((request.body as string).replace('data=', ''));
    expect(JSON.parse(sent)).toEqual({
      module: 'models/lyvPaymentService',
      action: 'server/GetPaymentOrderFields',
      language: 'RU',
      sessionId: expect.anything(),
      paymentDirection: 'LEGAL',
      paymentAttributesIn: [{ id: 'Bik', value: '1' }],
      isTemplate: '1',
      version: '3',
    });
  });

  it.each([
    ['true', true],
    ['True', false],
    [true, false],
  ])('takes a payment for free only at the word "true", not at %j', (free, isFree) => {
    const response = { paymentDirection: 'LEGAL', paymentAttributesOut: [], free };
    const fields = answer(orders.getPaymentOrderFields([], ''), { response });
    expect(fields).toMatchObject({ free: isFree });
  });

  const settings = (list: string) => ({
    settings: [
      `<MainConfig><ModulesSettings><PaymentOrders>${list}</PaymentOrders></ModulesSettings><ModulesSettings/></MainConfig>`,
    ],
  });
  // An empty list is a valid answer with no currencies, while a missing list is an error. The
  // space between two entries must not count as a currency.
  it.each([
    ['<AllowedCurrencyList><Currency Code="810"/></AllowedCurrencyList>', ['810']],
    [
      '<AllowedCurrencyList><Currency Code="810"/> <Currency Code="840"/></AllowedCurrencyList>',
      ['810', '840'],
    ],
    ['<AllowedCurrencyList/>', []],
    ['', 'Неизвестная ошибка'],
  ])('reads the currencies of %s', (list, outcome) => {
    expect(answer(orders.currencyDictionaryRequest(), settings(list))).toEqual(outcome);
  });

  it('drops budget codes without a code', () => {
    // The last value of each row is the record: the second item of a pair, or Properties after
    // Pid. So 182 and 153 are kept, and the second row falls out because its record is empty.
    const KBK = [
      [{ Id: 1 }, { Code: '182', Title: 'Налог' }],
      [{ Id: 2 }, {}],
      { Pid: { Id: 3 }, Properties: { Code: '153', Title: 'Пошлина' } },
    ];
    const response = { mcp: { Body: { SelectRs: { KBK } } } };
    expect(answer(orders.getKBKList(), { response })).toEqual([
      { Code: '182', Title: 'Налог' },
      { Code: '153', Title: 'Пошлина' },
    ]);
  });

  // A declined result becomes an error with the bank's own text, a fee of 0 stays a fee, and an
  // absent result inside a whole envelope gives an empty answer.
  it.each([
    [{ Result: 'Declined', Value: { ERRORMESSAGE: 'Нет тарифа' } }, 'Нет тарифа'],
    [{ IssuerFee: 0 }, { IssuerFee: 0 }],
    [undefined, {}],
  ])('never takes a refused pricing for a fee of nothing: %j', (ActionResult, outcome) => {
    const response = { mcp: { Body: { ActionRs: { ActionResult } } } };
    const fee = orders.preCalcFee(new PaymentOrderRequestModel());
    expect(answer(fee, { response })).toEqual(outcome);
  });

  // The identifier 303_17 comes back as 303_, whatever transaction the reply names. Without a
  // response the outcome counts as unknown, not as failed.
  it.each([
    [{ response: { thisTranId: '5' } }, '303_'],
    [{}, UnknownOutcomeText],
  ])('takes any answer, but not silence, for a cancelled schedule: %j', (data, end) => {
    expect(answer(orders.deletePlannedTemplate('303_17'), data)).toBe(end);
  });

  it('takes no answer at all for a failed pricing', () => {
    const fee = orders.preCalcFee(new PaymentOrderRequestModel());
    expect(answer(fee, {})).toBe('Неизвестная ошибка');
  });
});
