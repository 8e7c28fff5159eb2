import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { OperationActionMenuItemModel } from '@bank/history/model/operation-action-menu-item-model';
import { swipeMenu } from '@bank/history/model/operation-menus';
import { HistorySwipeMenuComponent } from '@bank/history/widgets/swipe-menu/history-swipe-menu';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { AlertProductComponent } from '@bank/ui-kit/alerts/alert-product';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { ResultModalComponent } from '@bank/ui-kit/result/result-modal';
import {
  HistoryItemCss,
  HistoryItemDetailsCss,
  PaymentSystemCss,
  ProductStatementCss,
} from '@bank/ui-kit/shared-css/shared-css';
import { ScrollButtonComponent } from '@bank/ui-kit/widgets/scroll-button';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

/** What the pages of a product and of its statement are made of. */
@Component({
  imports: [
    AlertComponent,
    AlertProductComponent,
    GuideGroupTitleComponent,
    HistoryItemCss,
    HistoryItemDetailsCss,
    HistorySwipeMenuComponent,
    ImageChangerDirective,
    PaymentSystemCss,
    ProductStatementCss,
    ScrollButtonComponent,
    ShowcasePageComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './statement-showcase-page.html',
  styleUrl: './statement-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StatementShowcasePage {
  private readonly _modals = inject(ModalService);

  protected readonly statuses = [
    { kind: 'approved', title: 'Исполнено' },
    { kind: 'in-process', title: 'В обработке' },
    { kind: 'reversed', title: 'Отменено' },
    { kind: 'declined', title: 'Отклонено' },
  ];
  protected readonly swipeActions = [
    ...swipeMenu(true),
    new OperationActionMenuItemModel({ title: 'Удалить', action: 'delete', active: false }),
  ];
  protected readonly networks = ['mir', 'visa', 'mastercard', 'unionpay'];
  protected readonly pictures = [
    'card-default.png',
    'account-default.png',
    'cat-error.svg',
    'plug_icon.svg',
    'fast_payment_system.svg',
    'fast_payment_system_error_account.svg',
    'fast_payment_system_error_connect.svg',
    'template-default.svg',
    'payment-order.svg',
    'other-bank.svg',
    'gos.svg',
    'pdf.svg',
  ];

  protected showResult(): void {
    openModal(this._modals, ResultModalComponent, [
      'Шаблон удален',
      null,
      [
        { title: 'К шаблонам', action: OperationAction.toTemplates },
        { title: 'На главную', action: OperationAction.toMain },
      ],
    ]);
  }
}
