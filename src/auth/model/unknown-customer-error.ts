import { HttpError } from '@bank/core/requests/http-error';
import { NoInformationText } from './sign-in-texts';

/** The bank answered, but names no client for this session. */
export class UnknownCustomerError extends HttpError {
  constructor() {
    super({ errorCode: '0', errorText: ` ${NoInformationText}` });
  }
}
