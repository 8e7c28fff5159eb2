/*
 * Offers the accounts that suit the ordered card and keeps the chosen one in the order service.
 * The bank's reply is filtered for the product into a list of records, and a choice model is built
 * from them and kept on the step. On submitting, the chosen tile's id is matched against the
 * records again.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Observable, of, switchMap } from 'rxjs';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { CardCreatePrefillService } from '../../card-create-prefill.service';
import {
  accountsForCard,
  accountTile,
  CardAccountRecord,
  newAccount,
} from '../../model/card-accounts';
import { CardChoiceModel, choiceModel } from '../../model/card-choices';
import { CardCreateStep, CardCreateStepUrl } from '../../model/card-create-step';
import { CardOrderProduct } from '../../model/card-order-product';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardCreateStepBase } from './card-create-step-base';

/** The account to which the card is tied: one of the client's, or a new one. */
@Component({
  imports: [CardCreateStepHostComponent, RadioButtonControl],
  template: `
    <card-create-step-host
      header="Счет"
      failed="Не удалось загрузить счета"
      [load]="load"
      [enabled]="!!load.value()?.CurrentValue"
      (next)="submit()"
    >
      @if (load.value(); as model) {
        <radio-button-control [model]="model" />
      }
    </card-create-step-host>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateAccountStepComponent extends CardCreateStepBase<CardChoiceModel> {
  protected readonly url = CardCreateStepUrl.account;
  private readonly _prefill = inject(CardCreatePrefillService);
  private _accounts: readonly CardAccountRecord[] = [];

  protected submit(): void {
    const id = this.load.value()?.CurrentValue?.id;
    // The model knows tiles, while the order needs the whole record. An id that is missing from
    // the latest list finds nothing, and the client stays on this step.
    const account = this._accounts.find(({ ACCOUNT_NO }) => ACCOUNT_NO === id);
    if (!account) return;
    this.service.account = account;
    this.toNextStep();
  }

  protected read(product: CardOrderProduct, step: CardCreateStep): Observable<CardChoiceModel> {
    return this.service.getAccountCreateCard().pipe(
      switchMap((reply) => {
        // Refreshed at each reply, even when an older model is reused below, since submit()
        // searches this list.
        this._accounts = accountsForCard(reply, product);
        if (!this._accounts.length) {
          this.service.resetStep(this.url);
          return this.stepBack('Не найдено счетов доступных для карты');
        }
        // The model stays on the step, so a client who comes back finds their earlier choice still
        // made.
        return of((step.model ??= this._buildModel()));
      }),
    );
  }

  private _buildModel(): CardChoiceModel {
    const model = choiceModel('CardAccount', 'Выберите счет', this._accounts.map(accountTile));
    const { prefillAccNo } = this._prefill;
    // A prefilled number is used up once there is an account besides newAccount; with newAccount
    // alone it is kept. It is erased even if no tile matches it, so it gets one try.
    const hasOwn = this._accounts.some((account) => account !== newAccount);
    if (prefillAccNo && hasOwn) {
      this._prefill.erasePrefillAccNo();
      const wanted = model.Items.find(({ Model }) => Model.id === prefillAccNo);
      if (wanted) model.setValue(wanted.Model);
    }
    return model;
  }
}
