/*
 * Shows the operations of one account within a page frame and lets the client save them as a file.
 * The page component owns a stream of commands: the frame's download event puts "pdf" into it, and
 * the inner component hands the stream on to the statement. Wishes to pay or transfer travel the
 * other way, as outputs of the statement.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductStatementComponent } from '@bank/history/widgets/product-statement/product-statement';
import { HistoryFrameComponent } from '@bank/products/widgets/product-page/history-frame';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { AccountPageBase } from '../account-page-base';

@Component({
  selector: 'account-history',
  imports: [LoadComponent, ProductStatementComponent],
  template: `
    <tv-load page failed="Не удалось загрузить счет" empty="Счет не найден" [of]="load">
      @if (product(); as account) {
        <product-statement
          [product]="account"
          [eventEmitter]="eventEmitter()"
          (toPayment)="toPayments()"
          (toTransfer)="toPayments()"
        />
      }
    </tv-load>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountHistoryComponent extends AccountPageBase {
  /**
   * Both outputs of the statement end here, so a transfer opens the same action as a payment.
   */
  protected toPayments(): void {
    this.toAction(ProductActionType.pay);
  }
}

/** The operations of an account, and their statement as a file. */
@Component({
  selector: 'account-history-page',
  imports: [AccountHistoryComponent, HistoryFrameComponent],
  template: `<product-history-frame (download)="commands.next('pdf')"
    ><account-history [eventEmitter]="commands"
  /></product-history-frame>`,
  encapsulation: ViewEncapsulation.None,
})
export class AccountHistoryPageComponent {
  /**
   * A stream and not a stored value, so a second download counts as a new command although the
   * text is the same.
   */
  protected readonly commands = new Subject<string>();
}
