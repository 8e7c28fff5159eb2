import { Component, input, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PaymentOrderFormBase } from '@bank/payment-orders/model/payment-order-form-base';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { FormBodyComponent } from '@bank/ui-kit/layout/form-body';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { ScheduleWarningsComponent } from '../../widgets/schedule-warnings';
import { TemplateScheduleComponent } from '../../widgets/template-schedule';
import { OrderTemplateFlow } from './order-template-flow';

type ShownFlow = Pick<
  OrderTemplateFlow<PaymentOrderFormBase>,
  'title' | 'isNew' | 'isBusy' | 'template' | 'deleteTemplate'
> & { prepared: Pick<Load<unknown>, 'needsPlaceholder' | 'hasFailed' | 'isEmpty' | 'load'> };

/** The frame of every payment order's template: title, deletion, the schedule under the fields, the buttons. */
@Component({
  selector: 'order-template-layout',
  imports: [
    FormBodyComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    ScheduleWarningsComponent,
    SvgComponent,
    TemplateScheduleComponent,
  ],
  template: `
    @let order = flow();
    <new-header [label]="order.title" [isNewLineLabel]="order.isNew">
      @if (!order.isNew) {
        <button
          type="button"
          class="header-button"
          aria-label="Удалить шаблон"
          (click)="order.deleteTemplate()"
        >
          <tv-svg iconPath="sprite.svg#trash" />
        </button>
      }
    </new-header>
    <ion-content>
      <div class="template-form">
        <loader [loading]="order.isBusy()" />
        <tv-load
          page
          shape="fields"
          failed="Сервис временно недоступен. Пожалуйста попробуйте позже или обратитесь в Банк"
          [of]="order.prepared"
          [count]="5"
        >
          <tv-form-body [disabledParts]="['Header']" [attr.inert]="order.isBusy() ? '' : null">
            <div form-body-content>
              <schedule-warnings [warnings]="order.template.PlanForm?.Warnings ?? []" />
              <ng-content />
              @if (hasSchedule()) {
                <template-schedule
                  [isPlanned]="order.template.getControl('IsPlanned')"
                  [form]="order.template.Form"
                  [plan]="order.template.PlanForm"
                />
              }
            </div>
            <div form-body-footer>
              <ng-content select="[order-buttons]" />
            </div>
          </tv-form-body>
        </tv-load>
      </div>
    </ion-content>
  `,
  styleUrl: '../template-form.scss',
  styles: 'order-template-layout { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class OrderTemplateLayoutComponent {
  readonly flow = input.required<ShownFlow>();
  readonly hasSchedule = input(true);
}
