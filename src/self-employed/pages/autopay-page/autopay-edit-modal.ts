/*
 * Lets the client pick another account for a running autopayment and carries out the change.
 * `initialize` hands over the autopayment and the page's guard, then loads the accounts. Saving
 * stops the former autopayment and creates a new one as a single guarded order. The outcome, good
 * or bad, goes to the page through `submit`; the page closes the window and tells the client.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { map, switchMap, tap, throwIfEmpty } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { OrderGuard } from '@bank/operations/order-guard';
import { ProductService } from '@bank/products/product.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedAutopayment } from '../../model/records';
import { SelfEmployedService } from '../../self-employed.service';
import { accountChoice } from './account-choice';

/** How a change of the account has ended. */
export interface AutopaymentChange {
  newProduct: AccountModel;
  /** The new autopayment, unless an error has come first. */
  newCreateModel?: Partial<Pick<SelfEmployedAutopayment, 'id'>>;
  /**
   * Read together with `isStopped`: with the mark set, the former autopayment is gone and no new
   * one is confirmed; without it, the stop itself has not been confirmed.
   */
  error?: HttpError;
  /** The former one has ended by then. */
  isStopped: boolean;
}

/** Moves the autopayment to another account: the bank ends it and makes a new one. */
@Component({
  selector: 'self-employed-autopay-edit-modal',
  imports: [LoadComponent, SelectProductControl, UiButtonComponent],
  template: `
    <h2 class="modal__title">Редактирование</h2>
    <tv-load shape="fields" failed="Не удалось загрузить счета" [count]="1" [of]="srcControl">
      <select-product-control [model]="srcControl.value()" [attr.inert]="loading() || null" />
    </tv-load>
    <tv-ui-button
      [enabled]="!!srcControl.value()?.CurrentValue && !loading()"
      [loading]="loading()"
      (onClick)="onSubmit()"
      >Сохранить</tv-ui-button
    >
    <tv-ui-button type="link" (onClick)="onCancel()">Отменить</tv-ui-button>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedAutoPayEditModalComponent extends ModalComponentBase<AutopaymentChange> {
  private readonly _products = inject(ProductService);
  private readonly _service = inject(SelfEmployedService);
  private _guard?: OrderGuard;

  protected currentAutopaymentModel?: SelfEmployedAutopayment;
  protected readonly loading = signal(false);
  /**
   * The function runs on `load()`, not here, so it finds the autopayment that `initialize` has
   * stored by then.
   */
  protected readonly srcControl = new Load(() =>
    this._products
      .getList()
      .pipe(
        map(({ Accounts }) =>
          accountChoice(Accounts, this.currentAutopaymentModel, { isOffIfEmpty: true }),
        ),
      ),
  );

  /** The guard is the page's: that stays busy when the client closes this modal too early. */
  override initialize(autopayment: SelfEmployedAutopayment, guard: OrderGuard): void {
    // Stored before `load()`, since the loader reads it to preselect the present account.
    this.currentAutopaymentModel = autopayment;
    this._guard = guard;
    this.srcControl.load();
  }

  protected onSubmit(): void {
    const newProduct = this.srcControl.value()?.CurrentValue;
    const former = this.currentAutopaymentModel;
    // Also refuses a second tap while the first change is under way.
    if (!newProduct || !former || !this._guard || this.loading()) return;
    this.loading.set(true);
    // Lives outside the stream because the error handler needs it too: an error does not tell
    // which of the two steps it came from.
    let isStopped = false;
    // The order matters: the new autopayment is requested only after the stop has been answered.
    // If the stop fails, nothing is created and the former one is kept.
    const change = () =>
      this._service.stopClientAutopayment(former.id).pipe(
        tap(() => (isStopped = true)),
        switchMap(() => this._service.createClientAutopayment(newProduct.Number)),
        // A creation that never went out: the page has to hear that the former one has ended.
        throwIfEmpty(() => HttpError.create(EmptyErrorText)),
      );
    // Both requests go out as one order, so the guard covers the gap between them, when the client
    // has no autopayment at all.
    this._guard
      .send(change, { movesMoney: false, unknownAdvice: 'Проверьте, подключен ли автоплатеж.' })
      .subscribe({
        // The mark is read when the answer arrives, so it tells how far the change has come.
        next: (newCreateModel) => this.submit.next({ newProduct, newCreateModel, isStopped }),
        error: (error: HttpError) => this.submit.next({ newProduct, error, isStopped }),
        // Frees the button also when the order completes without any answer and nothing is
        // submitted. After an error the button stays busy, as the page closes the window.
        complete: () => this.loading.set(false),
      });
  }

  protected onCancel(): void {
    this.cancel.next(undefined);
  }
}
