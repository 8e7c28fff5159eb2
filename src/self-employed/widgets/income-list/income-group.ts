import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { dayTitle, groupByDate } from '@bank/core/utils/lists';
import { Load } from '@bank/ui-kit/load/load';
import { SelfEmployedCheckDetailService } from '../../check-detail.service';
import { SelfEmployedReceiptModel } from '../../model/receipt-model';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { SelfEmployedIncomeItemComponent } from './income-item';

/** Receipts under their days; a tap opens one. */
@Component({
  selector: 'self-employed-income-group',
  imports: [SelfEmployedIncomeItemComponent],
  template: `
    @for (day of groups(); track day.title) {
      <section class="self-employed-day">
        @if (day.title) {
          <h3 class="self-employed-day__date">{{ day.title }}</h3>
        }
        @for (receipt of day.receipts; track receipt.receiptId) {
          <button type="button" class="self-employed-day__row" (click)="showCheckDetail(receipt)">
            <self-employed-income-item [model]="receipt" />
          </button>
        }
      </section>
    }
  `,
  styleUrl: './receipts.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeGroupComponent {
  /** The newest first. */
  readonly items = input.required<readonly SelfEmployedReceiptModel[]>();

  private readonly _service = inject(SelfEmployedService);
  private readonly _details = inject(SelfEmployedCheckDetailService);
  private readonly _navigation = inject(SectionNavigation);
  /** Where it fails, the receipt's page asks again. */
  private readonly _client = new Load(() => this._service.getuserbankStatus());

  protected readonly groups = computed(() =>
    groupByDate(this.items(), ({ Date: date }) => date).map((day) => ({
      title: dayTitle(day),
      receipts: day.items.items.items,
    })),
  );

  constructor() {
    this._client.load();
  }

  showCheckDetail(receipt: SelfEmployedReceiptModel): void {
    this._details.clientInfo = this._client.value() ?? null;
    this._details.incomeModel = receipt;
    this._navigation.open(`${SectionMain}/check-detail`);
  }
}
