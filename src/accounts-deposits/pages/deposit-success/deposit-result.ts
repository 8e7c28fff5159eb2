/*
 * Lays out the final screen of a deposit operation: an icon, the heading, whatever the parent
 * projects into it, and one button. Pressing the button goes to the main page of the cabinet and
 * closes the modals. The component keeps no state of the operation itself.
 */
import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';

/** The frame of "opened" and "closed": the tick, the title, the facts put into it, and the way to the main page. */
@Component({
  selector: 'deposit-result',
  imports: [OperationSuccessCss, StatementItemActionButtonsComponent, SvgComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content">
        <div class="operation-success__icon" style="background-color: var(--success)">
          <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
        </div>
        <h1 class="operation-success__title">{{ heading() }}</h1>
        <ng-content />
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <statement-item-action-buttons [actions]="actions" (executeAction)="toCabinet()" />
      </div>
    </div>
  `,
  styles: 'deposit-result { display: flex; flex: 1; flex-direction: column; }',
  encapsulation: ViewEncapsulation.None,
})
export class DepositResultComponent {
  readonly heading = input.required<string>();

  private readonly _navigation = inject(NavController);
  private readonly _modals = inject(ModalService);
  /** The buttons show what is not marked `disabled: false`. */
  protected readonly actions = [{ action: 'to-main', title: 'На главную', disabled: true }];

  /**
   * Ignores which action was pressed, which is enough while `actions` holds a single entry; a
   * second one would need the event's value here.
   */
  toCabinet(): void {
    // `replaceUrl` puts the main page in place of the current history entry, so going back does
    // not return to the finished operation.
    void this._navigation.navigateBack('/cabinet/main', { replaceUrl: true });
    // The frame is also used in a modal, which a change of route alone need not remove.
    void this._modals.closeAll();
  }
}
