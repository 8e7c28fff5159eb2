/*
 * Checks how `HttpError` is built from whatever was caught, and how it reads the confirmations
 * that a reply asks for. The first table feeds `safeCast` plain values and HTTP failures, the
 * second feeds `checkConfirm` reply bodies that differ in `ActionRs` alone.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { HttpError } from './http-error';

const failure = (error: unknown, status = 500) => new HttpErrorResponse({ error, status });

describe('HttpError', () => {
  // The code differs by path: a plain text gets '0', an unreadable HTTP body the number 0, and a
  // missing body no code at all.
  it.each<[string, unknown, Partial<HttpError>]>([
    ['a text', 'Нет связи', { ErrorCode: '0', ErrorText: 'Нет связи' }],
    ['a record', { errorCode: 12, errorText: 'Отказ' }, { ErrorCode: 12, ErrorText: 'Отказ' }],
    ['something else', { message: '?' }, { ErrorCode: '0', ErrorText: 'Неизвестная ошибка' }],
    [
      'a JSON text in a failure',
      failure('{"errorCode":"12","errorText":"Отказ"}', 409),
      { ErrorCode: '12', ErrorText: 'Отказ', StatusCode: 409 },
    ],
    [
      'a read body in a failure',
      failure({ errorCode: '12', errorText: 'Отказ' }),
      { ErrorCode: '12', ErrorText: 'Отказ' },
    ],
    [
      'a page in a failure',
      failure('<html>'),
      { ErrorCode: 0, ErrorText: 'Неизвестная ошибка', StatusCode: 500 },
    ],
    ['a failure without a body', failure(null), { ErrorCode: undefined, ErrorText: undefined }],
  ])('is made of %s', (_, origin, expected) => {
    const error = HttpError.safeCast(origin);
    expect(error).toMatchObject(expected);
    expect(error.OriginError).toBe(origin);
    // A second cast must return the same object, or `OriginError` would point to the error instead
    // of its cause.
    expect(HttpError.safeCast(error)).toBe(error);
  });

  // Without `OTP` and `CustomerConfirmation`, the values of all entries are flattened into
  // `CustomerConfirmation`: ['c'] and 'p' become ['c', 'p']. That is why `SecretWord` alone fills
  // two fields.
  it.each([
    [
      { OTP: ['a'], OTPAddress: ['b'] },
      { OTP: ['a'], OTPAddress: ['b'] },
    ],
    [{ SecretWord: ['w'] }, { SecretWord: ['w'], CustomerConfirmation: ['w'] }],
    [{ Card: ['c'], Phone: 'p' }, { CustomerConfirmation: ['c', 'p'] }],
    [undefined, {}],
  ])('reads the wanted confirmations of %j', (ActionRs, expected) => {
    const error = new HttpError();
    error.checkConfirm({ data: { response: { thisTranId: '4', mcp: { Body: { ActionRs } } } } });
    const { CustomerConfirmation, SecretWord, OTPAddress, OTP } = error;
    const found = Object.entries({ CustomerConfirmation, SecretWord, OTPAddress, OTP })
      .filter(([, request]) => request)
      .map(([name, request]) => [name, request?.ConfirmData]);
    expect(Object.fromEntries(found)).toEqual(expected);
  });
});
