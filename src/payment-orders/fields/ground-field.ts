import { distinctUntilChanged, skip, startWith } from 'rxjs';
import { ControlModel } from '@bank/forms/model/control-model';
import { PaymentOrderNewFormModel as Form } from '../model/payment-order-new-form-model';

export function wireGround(form: Form, control: ControlModel): void {
  // When it is drawn, the list announces its choice once more: the record's is no change.
  control.ValueChanges.pipe(
    startWith(form.DefModel && control.CurrentValue),
    distinctUntilChanged(),
    skip(1),
  ).subscribe(documentOfGround(form));
}

/**
 * Some grounds have no document, or one without a date. With another ground, what stood there before
 * comes back. With its own ground, which the list announces as it is drawn, a scanned bill keeps what
 * it names.
 */
function documentOfGround(form: Form): (ground: string) => void {
  const withoutIt = { taxDocNumber: ['ТП', 'ЗД'], taxDocDate: ['БФ', 'ЗТ', 'ЗД'] };
  const former = new Map<string, unknown>();
  const scanned = form.qrText && form.getFormValue<string | null>('Ground');
  const named = Object.keys(withoutIt).filter(
    (name) => (form.getFormValue<unknown>(name) || '0') !== '0',
  );
  return (ground) => {
    for (const [name, grounds] of Object.entries(withoutIt)) {
      const value = form.getFormValue<unknown>(name);
      const isNamed = ground === scanned && named.includes(name);
      if (grounds.includes(ground) && !isNamed) {
        if (value !== '0' || !former.has(name)) former.set(name, value);
        form.setFormValue(name, '0');
      } else {
        if (value === '0' && former.has(name)) form.setFormValue(name, former.get(name));
        former.delete(name);
      }
    }
  };
}
