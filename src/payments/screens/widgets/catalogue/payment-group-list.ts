import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import {
  PaymentGroupItemModel,
  PaymentGroupListModel,
} from '../../../engine/model/payment-list-models';
import { VendorCatalogueService } from '../../../engine/vendor-catalogue.service';
import { PaymentGroupItemComponent } from './payment-group-item';

const headings: Partial<Record<string, string>> = {
  '': 'Оплатить услуги',
  template: 'Оплата услуг',
};

/** The top level of the catalogue, read once. What is put into it stands above the groups. */
@Component({
  selector: 'payment-group-list',
  imports: [LoadComponent, PaymentGroupItemComponent, UiButtonComponent],
  template: `
    @if (headings[type()]; as heading) {
      <h2>{{ heading }}</h2>
    }
    <tv-load
      failed="Не удалось загрузить список услуг"
      empty="По вашему запросу ничего не найдено"
      [of]="groups"
      [count]="4"
    >
      <ng-content />
      @if (groups.value(); as Model) {
        @for (group of Model.PaymentGroups; track $index) {
          <payment-group-item
            [model]="group"
            [useSmallIcon]="useSmallIcon()"
            (click)="onClick(group)"
          />
        }
        @if (Model.IsShowMore) {
          <tv-ui-button type="secondary" (onClick)="Model.showMore()">Показать ещё</tv-ui-button>
        }
      }
    </tv-load>
  `,
  styles: `
    payment-group-list {
      display: block;

      h2 {
        margin: 0 0 var(--gap-2);
        font: var(--type-h2);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentGroupListComponent {
  /** Chooses the heading; an unknown one has none. */
  readonly type = input('');
  readonly useSmallIcon = input(false, { transform: booleanAttribute });
  readonly selectGroup = output<{ id: string; name: string }>();

  private readonly _catalogue = inject(VendorCatalogueService);

  protected readonly headings = headings;
  protected readonly groups = new Load(
    () =>
      this._catalogue.getTopGroups().pipe(map(({ Groups }) => new PaymentGroupListModel(Groups))),
    (list) => !list.PaymentGroups.length,
  );

  constructor() {
    this.groups.load();
  }

  protected onClick({ Id, Name }: PaymentGroupItemModel): void {
    this.selectGroup.emit({ id: Id, name: Name });
  }
}
