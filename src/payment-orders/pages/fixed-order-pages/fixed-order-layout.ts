/*
 * Draws the common frame around the fields of either payment order, which the page projects into
 * it. The page passes in its flow and its kind; the flow supplies the loading state, the form and
 * the sending, while the kind marks the active tab. The tabs are left out when an order is
 * repeated, and the buttons appear once the flow has a form. Choosing the other tab replaces the
 * current page, keeping its query parameters.
 */
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { FixedOrderFormModel } from '../../model/fixed-order-form-model';
import { OrderFlow } from '../order-flow';

/**
 * These values are also the last segment of the pages' addresses, as `changeTab` builds them, so
 * they must match the routes.
 */
export type OrderKind = 'self' | 'tax';

/**
 * Names just the members that the template uses. `prepared` is narrowed to a `Load<unknown>`, so
 * the frame does not depend on what a flow loads.
 */
type ShownFlow = Pick<
  OrderFlow<FixedOrderFormModel>,
  'form' | 'isRepeat' | 'isBusy' | 'action' | 'canSend' | 'send'
> & { prepared: Pick<Load<unknown>, 'needsPlaceholder' | 'hasFailed' | 'isEmpty' | 'load'> };

/** The frame of the payment to an account and of the payment to the budget: title, tabs and buttons. */
@Component({
  selector: 'fixed-order-layout',
  imports: [IonContent, LoadComponent, NewHeaderComponent, TabsComponent, UiButtonComponent],
  template: `
    @let order = flow();
    <new-header
      [label]="order.isRepeat ? 'Повтор перевода' : 'Новое платёжное поручение'"
      [isNewLineLabel]="!order.isRepeat"
    />
    <ion-content>
      <div class="order-page">
        @if (!order.isRepeat) {
          <tv-tabs
            class="order-page__tabs"
            [isFullWidth]="true"
            [model]="tabs()"
            [attr.inert]="order.isBusy() || null"
            (onChangeTab)="changeTab($event)"
          />
        }
        <tv-load page shape="fields" [count]="5" [failed]="failure" [of]="order.prepared">
          <div [attr.inert]="order.isBusy() || null"><ng-content /></div>
        </tv-load>
        @if (order.form) {
          <div class="order-page__footer order-page__footer_last">
            <tv-ui-button
              [enabled]="order.canSend"
              [loading]="order.isBusy() && order.action() === 'pay'"
              (onClick)="order.send()"
              >Перевести</tv-ui-button
            >
            <tv-ui-button
              type="secondary"
              [icon]="star"
              [enabled]="order.canSend"
              [loading]="order.isBusy() && order.action() === 'create'"
              (onClick)="order.send('create')"
              >Сохранить шаблон поручения</tv-ui-button
            >
          </div>
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../order-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FixedOrderLayoutComponent {
  /**
   * While the flow is busy, the tabs and the fields are inert. The template writes `|| null`
   * because null removes the attribute, whereas a written "false" would still make the element
   * inert. `action` tells which of the two buttons shows the progress: 'pay' or 'create'.
   */
  readonly flow = input.required<ShownFlow>();
  readonly kind = input.required<OrderKind>();

  private readonly _route = inject(TransferNavigationService);
  private readonly _history = inject(RoutingState);

  protected readonly failure =
    'Сервис временно недоступен. Пожалуйста попробуйте позже или обратитесь в Банк';
  /**
   * `as const` keeps the literal types; otherwise 'left' would widen to a plain string.
   */
  protected readonly star = { iconName: 'star', iconPosition: 'left' } as const;
  /**
   * Recomputed when `kind` changes, so exactly one tab is active.
   */
  protected readonly tabs = computed(
    () =>
      new TabListModel([
        { action: 'self', title: 'Платеж на счет', isActive: this.kind() === 'self' },
        { action: 'tax', title: 'Платеж в бюджет', isActive: this.kind() === 'tax' },
      ]),
  );

  /** The other tab takes this one's place: a step back leaves both. */
  protected changeTab(action: string): void {
    // Choosing the open tab does nothing; otherwise the page would be replaced by itself.
    if (action === this.kind()) return;
    this._history.replaceBy(`/cabinet/transfer/payment-order/create/${action}`, {
      queryParams: this._route.QueryParams,
      animated: false,
    });
  }
}
