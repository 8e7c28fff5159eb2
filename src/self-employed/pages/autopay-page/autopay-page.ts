/*
 * Shows the client's tax autopayment and lets them connect, move or stop it. Loading asks for the
 * autopayments and the accounts together and needs both answers; it sets `autopaymentModel` and
 * builds the account field. All orders go through one guard, which the edit window borrows, and
 * going back is blocked while it is busy. Afterwards the page either shows the new state itself
 * or, where that state is uncertain, loads everything anew.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { onBack } from '@bank/core/navigation/back-hooks';
import { HttpError } from '@bank/core/requests/http-error';
import { stopEvent } from '@bank/core/utils/events';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductService } from '@bank/products/product.service';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedAutopayment } from '../../model/records';
import { SelfEmployedService } from '../../self-employed.service';
import { accountChoice } from './account-choice';
import { AutopaymentChange, SelfEmployedAutoPayEditModalComponent } from './autopay-edit-modal';

const unknownAdvice = 'Проверьте, подключен ли автоплатеж.';

/** Lets the bank pay the tax by itself. Of several autopayments only the first is shown. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SelectProductControl,
    SettingsPageCss,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './autopay-page.html',
  styleUrl: './autopay-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedAutoPayPageComponent {
  private readonly _service = inject(SelfEmployedService);
  private readonly _products = inject(ProductService);
  private readonly _modals = inject(ModalService);
  protected readonly guard = orderGuard();

  /**
   * Undefined both before the first answer and when the bank has no autopayment, so on its own it
   * does not tell the two apart.
   */
  protected readonly autopaymentModel = signal<SelfEmployedAutopayment | undefined>(undefined);
  /** What the bank has, and the choice of the account. Without an answer there is nothing to connect. */
  protected readonly srcControl = new Load(() =>
    forkJoin([this._service.getClientAutopaymentList(), this._products.getListForOperation()]).pipe(
      map(([[first], { Accounts }]) => {
        // The account of one that has ended stays chosen.
        const shown = first ?? this.autopaymentModel();
        // Has to follow the reading of `shown`. After a stop the list comes back empty, and only
        // the former value still names the account to preselect; set earlier, it would be lost.
        this.autopaymentModel.set(first);
        return accountChoice(Accounts, shown, { required: true, readonly: !!first });
      }),
    ),
  );
  /**
   * Needs the loaded field as well: an autopayment kept from an earlier answer does not count
   * while there is no field to show it with.
   */
  protected readonly isConnected = computed(
    () => !!this.srcControl.value() && !!this.autopaymentModel(),
  );

  constructor() {
    // Opened anew meanwhile, the page would find none yet, and offer to connect a second one.
    onBack(() => !this.guard.isBusy());
    this.srcControl.load();
  }

  protected openModal(event: Event): void {
    stopEvent(event);
    const button = new ButtonModel('Ок');
    button.onClick = () => void this._modals.closeAll();
    this._modals.showConfirm(
      'Автоплатеж',
      button,
      null,
      'Чтобы оплачивать задолженность вовремя, активируйте сервис автоматического платежа.',
    );
  }

  protected createAutopay(): void {
    const control = this.srcControl.value();
    // The field may be loaded and still hold no account, hence the two separate checks below.
    const account = control?.CurrentValue;
    if (!control) return;
    if (!account) {
      // The tap shows that the account is missing.
      control.setValue(account, false);
      return;
    }
    this.guard
      .send(() => this._service.createClientAutopayment(account.Number), {
        movesMoney: false,
        unknownAdvice,
      })
      .subscribe({
        // The number comes from the bank's reply, the account from the choice that was sent;
        // together they make the shown autopayment without another load.
        next: ({ id }) => {
          this._show(id, account.Number);
          this._modals.showSuccess('Платеж успешно подключен');
        },
        error: (error: HttpError) => this._refuse(error),
      });
  }

  protected stopAutopay(): void {
    // Taken once, so the order stops the autopayment that was shown at the tap.
    const autopayment = this.autopaymentModel();
    if (!autopayment) return;
    this.guard
      .send(() => this._service.stopClientAutopayment(autopayment.id), {
        movesMoney: false,
        unknownAdvice,
      })
      .subscribe({
        next: () => {
          // Another one may go on, perhaps connected on another device meanwhile.
          this.srcControl.loadAnew();
          this._modals.showSuccess('Платеж успешно отключен');
        },
        error: (error: HttpError) => this._refuse(error),
      });
  }

  /**
   * No window opens during a running order, since both would need the same guard.
   */
  protected toEdit(): void {
    const autopayment = this.autopaymentModel();
    if (!autopayment || this.guard.isBusy()) return;
    const modal = openModal(this._modals, SelfEmployedAutoPayEditModalComponent, [
      autopayment,
      this.guard,
    ]);
    // The window reports and does not close itself. It is closed first, so that the message does
    // not appear along with it.
    modal?.content.submit.subscribe((change) => {
      modal.close();
      this._follow(change);
    });
  }

  /**
   * Sorts the outcome from the least certain to the plainest: an unknown result, a full success, a
   * stop without a new autopayment, and a change that has failed before the stop.
   */
  private _follow({ newProduct, newCreateModel, error, isStopped }: AutopaymentChange): void {
    const control = this.srcControl.value();
    // A lost answer makes `isStopped` unreliable, so this check comes before it is used. Without a
    // loaded field there is nothing to update, and even a success ends in a fresh load.
    if (error?.OutcomeUnknown || !control) return this._refuse(error);
    if (!error) {
      // The page has a list of its own models.
      const account = control.ListItems.find(({ Id }) => Id === newProduct.Id) ?? newProduct;
      control.setValue(account, true, false);
      // The reply may lack the number; `_show` then asks the bank.
      this._show(newCreateModel?.id, newProduct.Number);
      this._modals.showSuccess('Платеж успешно изменен');
    } else if (isStopped) {
      // The shown autopayment no longer exists, so the page must not go on offering to stop or
      // edit it.
      this.srcControl.loadAnew();
      this._modals.showError('Автоплатеж отключен, подключить новый не удалось');
    } else {
      // The stop was refused, so what the page shows still holds and no load is needed.
      this._modals.showError(error);
    }
  }

  /** Without its number an autopayment could not be stopped: the bank's list has it. */
  private _show(id: SelfEmployedAutopayment['id'] | undefined, accountNumber: string): void {
    if (!id) return this.srcControl.loadAnew();
    this.autopaymentModel.set({ id, accountNumber });
    // The same state that a fresh load gives with an autopayment present: its account can be
    // changed through the edit window alone.
    this.srcControl.value()?.setReadonly(true);
  }

  /** Nobody knows what an order with a lost answer has left: the bank is asked. */
  private _refuse(error: HttpError | undefined): void {
    // Three cases: a definite error is only shown, an unknown outcome is shown and followed by a
    // load, and no error at all means a load without a message.
    if (error) this._modals.showError(error);
    if (!error || error.OutcomeUnknown) this.srcControl.loadAnew();
  }
}
