import { map } from 'rxjs';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { answerQueries } from '../answer-queries';
import { textItem } from '../model/field-control';
import { PaymentOrderNewFormModel as Form } from '../model/payment-order-new-form-model';
import { checkInnRecipient } from '../model/recipient-kpp';
import { PartyRecord, readParties } from '../model/suggested-banks';
import { PaymentOrderService } from '../payment-order.service';

/** Name and KPP come with the INN. They go with it, too, but for a name that the client has typed. */
export function wireRecipient(
  form: Form,
  control: Autocomplete,
  orders: PaymentOrderService,
): void {
  let former = control.CurrentValue;
  let parties: PartyRecord[] = [];
  const take = (party: PartyRecord | undefined): void => {
    // With another account the field is gone, though its last search may go on.
    if (!party || form.getControl('InnRecipient') !== control) return;
    setGiven(form, 'Kpp', party.Kpp);
    setGiven(form, 'Addressee', party.Addresse);
    checkKpp(form);
  };
  const takeOnly = (): void => {
    const matching = parties.filter(({ Inn }) => Inn === control.CurrentValue);
    if (matching.length === 1 && !form.getFormValue('Addressee')) take(matching[0]);
  };
  answerQueries(control, {
    find: (query) => orders.getInnListDadata(query).pipe(map(readParties)),
    itemOf: ({ Inn, Addresse }) => textItem(Inn, Addresse),
    found: (found) => {
      parties = found;
      takeOnly();
    },
    chosen: (party) => (party ? take(party) : takeOnly()),
  });
  control.ValueChanges.subscribe((inn) => {
    if (inn === former) return;
    if (former) {
      for (const name of ['Kpp', 'Addressee']) {
        if (!form.getControl(name)?.Control.dirty) setGiven(form, name, '');
      }
    }
    former = inn;
    checkKpp(form);
  });
  checkKpp(form);
}

export function checkKpp(form: Form, keepsValue = false): void {
  const [inn, kpp] = [form.getControl('InnRecipient'), form.getControl('Kpp')];
  if (inn && kpp) checkInnRecipient(inn, kpp, keepsValue);
}

/** A value that the client has not typed. */
function setGiven(form: Form, name: string, value: string): void {
  const control = form.getControl(name);
  control?.setValue(value, true, false);
  control?.Control.markAsPristine();
}
