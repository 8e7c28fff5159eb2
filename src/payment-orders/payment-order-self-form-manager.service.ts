/*
 * Builds the form first, then asks for the currencies, the VAT rates and the client's data
 * together. The same form object is filled and handed on, not a copy. From then on the recipient's
 * name follows the ToSelf switch.
 */
import { inject, Service } from '@angular/core';
import { forkJoin, map, Observable, switchMap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { FixedOrderManager } from './fixed-order-manager';
import { PaymentOrderSelfFormModel as Form } from './model/payment-order-self-form-model';

/** Leads a payment to an account by its full requisites. */
@Service()
export class PaymentOrderSelfFormManagerService extends FixedOrderManager<Form> {
  private readonly _user = inject(UserService);

  override initOperation(form: Form): Observable<Form> {
    return this.build(form).pipe(switchMap(() => this.fillModelDictionary(form)));
  }

  private fillModelDictionary(form: Form): Observable<Form> {
    // Delivers once, when all three have completed; if one of them fails, the form gets none of
    // the values and the error goes on to the caller.
    return forkJoin({
      currencies: this.orders.currencyDictionaryRequest(),
      rates: this.orders.ndsDictionaryRequest(),
      client: this._user.getUserInfo(),
    }).pipe(
      map(({ currencies, rates, client }) => {
        form.setCurrencies(currencies);
        form.setVatRates(rates);
        form.userFIO = client.Name ?? '';
        this.ulNameControlInit(form);
        return form;
      }),
    );
  }

  /** A payment to the client's own account has the client's name. */
  private ulNameControlInit(form: Form): void {
    const name = form.getControl('UlName');
    // Switching off empties the name whatever it held, and the emptied field counts as untouched
    // again.
    form.valueChanges<boolean>('ToSelf').subscribe((isOn) => {
      name?.setValue(isOn ? form.userFIO : '', true, false);
      if (!isOn) name?.Control.markAsUntouched();
    });
  }
}
