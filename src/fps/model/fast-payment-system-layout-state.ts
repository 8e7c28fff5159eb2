/*
 * Tells the states of the layout apart by `state`: only `NewBinding` and `BindingExists` carry a
 * `model`, so a caller has to narrow the state before it can read the form.
 */
import { FastPaymentSystemFormModel } from './fast-payment-system-model';

export enum FastPaymentSystemLayoutState {
  /** Nothing is bound yet. */
  Preview = 'Preview',
  NewBinding = 'NewBinding',
  BindingExists = 'BindingExists',
}

export type FastPaymentSystemLayout =
  | { state: FastPaymentSystemLayoutState.Preview }
  | {
      state: FastPaymentSystemLayoutState.NewBinding | FastPaymentSystemLayoutState.BindingExists;
      model: FastPaymentSystemFormModel;
    };
