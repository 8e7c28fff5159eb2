import { ControlModel } from '@bank/forms/model/control-model';

const PERSONS_INN = 12;

/** A person and an entrepreneur have no KPP: after every change of the recipient's INN. */
export function checkInnRecipient(
  inn: ControlModel<string | null>,
  kpp: ControlModel<string | null>,
  keepsValue = false,
): void {
  const isPerson = inn.CurrentValue?.length === PERSONS_INN && !inn.Control.invalid;
  if (isPerson && !keepsValue) kpp.setValue('', true, false);
  if (isPerson || kpp.Readonly) kpp.replaceOptions({ required: !isPerson, readonly: isPerson });
}
