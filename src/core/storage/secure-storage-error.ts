import { HttpError } from '@bank/core/requests/http-error';

/** The phone refuses its secure store, as one without a screen lock does. */
export class SecureStorageError extends HttpError {
  constructor(message: string) {
    super({ errorCode: '0', errorText: message });
  }
}
