import { afterNextRender, Directive, inject, signal } from '@angular/core';
import { Params, Router } from '@angular/router';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onEntry } from '@bank/core/navigation/on-entry';
import { BankChoiceState, TransferFormState } from '../../model/handed-state';

/** What the two pages share on which a phone's bank is chosen. Neither asks the server: they show what they are handed. */
@Directive()
export abstract class BankChoiceBase {
  protected readonly state = signal<BankChoiceState>({});

  private readonly _router = inject(Router);
  private readonly _back = inject(GoBackEventService);
  private _query: Params = {};

  constructor() {
    onEntry<BankChoiceState>((state, route) => {
      if (state.phone) this.state.set(state);
      this._query = route.snapshot.queryParams;
    });
    afterNextRender(() => {
      if (!this.state().phone) this._back.leave();
    });
  }

  protected openForm(choice: TransferFormState): void {
    this.open('/cabinet/transfer/phone/fast-payment-system', {
      phone: this.state().phone,
      bankSelectNotAviable: true,
      ...choice,
    });
  }

  protected open(path: string, state: BankChoiceState | TransferFormState): void {
    void this._router.navigate([path], { queryParams: this._query, state });
  }
}
