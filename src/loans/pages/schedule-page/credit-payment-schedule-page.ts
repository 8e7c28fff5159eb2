import { Component, computed, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable, of, switchMap } from 'rxjs';
import { reasonOf } from '@bank/core/requests/reason-of';
import { findById } from '@bank/products/model/same-id';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditScheduleGroups } from '../../model/credit-schedule-groups';
import { CreditViewModel } from '../../model/credit-view-model';
import { CreditPageBase } from '../credit-page-base';
import { CreditPaymentScheduleRowComponent } from './credit-payment-schedule-row';

/** A loan's payments: past years, this year and the years to come. */
@Component({
  imports: [
    CreditPaymentScheduleRowComponent,
    EmptyStateComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    TabsComponent,
  ],
  template: `
    <new-header label="График платежей" />
    <ion-content>
      <tv-load
        class="payment-schedule"
        page
        empty="Кредит не найден"
        [failed]="reasonOf(load.error()) || 'Не удалось загрузить график платежей'"
        [of]="load"
      >
        @if (tabsModel().getActiveTab(); as tab) {
          <tv-tabs
            class="payment-schedule__tabs"
            [model]="tabsModel()"
            [isFullWidth]="true"
            (onChangeTab)="changeActiveTab($event)"
          />
          <credit-payment-schedule-row [group]="tab.group" />
        } @else {
          <tv-empty-state page text="Платежей по графику нет" />
        }
      </tv-load>
    </ion-content>
  `,
  styleUrl: './credit-payment-schedule.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditPaymentSchedulePageComponent extends CreditPageBase {
  protected readonly reasonOf = reasonOf;
  protected readonly tabsModel = computed(() => {
    const { Past, Current, Future } = new CreditScheduleGroups(this.product()?.Schedule ?? []);
    const tabs = Object.entries({ past: Past, current: Current, future: Future })
      .filter(([, group]) => group.Items.length)
      .map(([action, group]) => ({
        action,
        group,
        title: group.Title,
        isActive: action === 'current',
      }));
    return untracked(() => new TabListModel(tabs));
  });

  protected changeActiveTab(action: string): void {
    this.tabsModel().setActiveTab(action);
  }

  /** With its schedule in place of its details. */
  protected override getProduct(id: string): Observable<CreditViewModel | undefined> {
    return this.credits.getCreditsWithoutCards().pipe(
      switchMap((credits) => {
        const model = findById(credits, id);
        if (!model) return of(undefined);
        return this.credits.getCreditWithSchedule(model.ContractNo ?? '').pipe(
          map((rows) => {
            model.setSchedule(rows);
            return new CreditViewModel(model);
          }),
        );
      }),
    );
  }
}
