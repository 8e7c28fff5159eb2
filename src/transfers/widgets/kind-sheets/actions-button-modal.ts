/*
 * Puts a heading over the common list of actions and shows both in a modal. `initialize` stores
 * the items in a signal, an effect hands them to the inner list, and a tap there leaves through
 * `closeModal` as the modal's `submit`.
 */
import { Component, computed, effect, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ActionItem, ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';

/** The sub-kinds of a transfer; `submit` carries the chosen one's `Action`. The opener closes it. */
@Component({
  selector: 'actions-button-modal',
  imports: [ActionsModalComponent],
  template: `
    <h2 class="modal__title">
      @if (isPaymentOrder()) {
        Перевод по реквизитам
      } @else {
        Система быстрых платежей
        <img
          class="kind-sheet__mark"
          width="24"
          height="24"
          src="/static/defaultImg/fast_payment_system_small.svg"
          alt=""
        />
      }
    </h2>
    <actions-modal [class.kind-sheet__payment]="isPaymentOrder()" />
  `,
  styleUrl: './kind-sheets.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ActionsButtonModalComponent extends ModalComponentBase {
  private readonly _actions = signal<readonly ActionItem[]>([]);
  private readonly _list = viewChild.required(ActionsModalComponent);

  /**
   * Only the last item decides. A list that ends in `payment-order-uin` gets the heading for
   * requisites; any other, an empty one included, gets that of the fast payments.
   */
  protected readonly isPaymentOrder = computed(() =>
    ['payment-order', 'payment-order-uin'].includes(String(this._actions().at(-1)?.Action)),
  );

  constructor() {
    super();
    // The inner list exists only once the view is made, so reading it directly in the constructor
    // would throw. New items run the effect again, and the cleanup drops the old subscription
    // first: otherwise one tap would submit twice.
    effect((onCleanup) => {
      this._list().initialize(this._actions());
      const taps = this._list().submit.subscribe((Action) => this.closeModal({ Action }));
      onCleanup(() => taps.unsubscribe());
    });
  }

  override initialize(actions: readonly ActionItem[]): void {
    this._actions.set(actions);
  }

  closeModal({ Action }: Pick<ActionItem, 'Action'>): void {
    this.submit.next(Action);
  }
}
