import { startWith } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { ControlModel } from '@bank/forms/model/control-model';
import { OwnAccountSuggestionMessage } from '@bank/transfers/model/own-account-suggestion-message';
import { ClientName, fullName, getClientNameVariations, plainName } from '../model/client-names';
import { PaymentOrderNewFormModel as Form } from '../model/payment-order-new-form-model';

/** A payment to the client's own account is free: it is offered to whoever types their own name. */
export function wireOwnAccount(
  form: Form,
  me2me: ControlModel,
  client: ClientName,
  modals: ModalService,
): void {
  const names = getClientNameVariations(client);
  const recipient = form.getControl('Addressee');
  if (!recipient) return;
  /** Whom the money was for before the switch was turned on. */
  let former: string | undefined;
  me2me.ValueChanges.pipe(startWith(me2me.CurrentValue)).subscribe((isOn: boolean) => {
    recipient.setReadonly(isOn);
    if (isOn) {
      former ??= String(recipient.CurrentValue ?? '');
      recipient.setValue(fullName(client));
    } else if (former !== undefined) {
      recipient.setValue(former, true, !!former);
      former = undefined;
    }
    form.showRecipient();
  });
  recipient.OnBlur.subscribe(() => {
    const typed = plainName(String(recipient.CurrentValue ?? ''));
    if (recipient.Readonly || form.isOwnAccountOffered || !names.includes(typed)) return;
    form.isOwnAccountOffered = true;
    suggest(me2me, modals);
  });
}

function suggest(me2me: ControlModel, modals: ModalService): void {
  const { title, message, acceptButtonText } = OwnAccountSuggestionMessage;
  const accept = new ButtonModel(acceptButtonText);
  accept.onClick = () => me2me.setValue(true);
  modals.showConfirmNew(title, accept, null, message);
}
