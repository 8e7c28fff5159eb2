import { InjectionToken, Type } from '@angular/core';
import { AnyModal } from '@bank/core/modal/modal-component-base';

/**
 * The dialog that explains the switching of SMS notices, loaded on use. It is initialised with the
 * product's type, whether the notices are on, the fee and whether the card is the account's only
 * one with notices; it submits the reply of `requestSign`, or that request's error.
 */
export const TOGGLE_NOTIFICATION_MODAL = new InjectionToken<{
  component(): Promise<Type<AnyModal>>;
}>('TOGGLE_NOTIFICATION_MODAL');
