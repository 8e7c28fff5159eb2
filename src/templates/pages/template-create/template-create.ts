import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PaymentStateKey, PaymentStateStore } from '@bank/payments/engine/payment-state-store';
import { PaymentGroupListComponent } from '@bank/payments/screens/widgets/catalogue/payment-group-list';
import { SmartSearchSubjectType } from '@bank/payments/search/model/smart-search-item';
import { templateMenu } from '@bank/transfers/model/transfer-kinds-catalogue';
import { TransferLinkComponent } from '@bank/transfers/widgets/transfer-link/transfer-link';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SmartSearchCss } from '@bank/ui-kit/shared-css/shared-css';
import { TemplateTypeConstants } from '../../model/template-type-constants';

const ORDER = '/cabinet/template/create/payment-order/new';

/** Where a new template starts: a search, the kinds of transfers, the groups of vendors. */
@Component({
  selector: 'template-create',
  imports: [
    IonContent,
    NewHeaderComponent,
    PaymentGroupListComponent,
    SmartSearchCss,
    SvgComponent,
    TransferLinkComponent,
  ],
  template: `
    <new-header label="Создание шаблона" />
    <ion-content>
      <div class="template-create">
        <button
          type="button"
          class="smart-search"
          smart-search-shared-css
          (click)="toSmartSearchPage()"
        >
          Услуга или данные получателя
          <tv-svg class="smart-search__search-icon" iconPath="sprite.svg#search" />
        </button>
        <h2 class="template-create__title">Переводы</h2>
        <div class="template-create__transfers">
          @for (kind of kinds; track kind.title) {
            <transfer-link [model]="kind" (navigate)="toTransfer($event)" />
          }
        </div>
        <payment-group-list
          class="template-create__panel"
          type="template"
          (selectGroup)="toGroup($event)"
        />
      </div>
    </ion-content>
  `,
  styleUrl: './template-create.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TemplateCreateComponent {
  private readonly _router = inject(Router);
  private readonly _state = inject(PaymentStateStore);

  protected readonly kinds = templateMenu();

  protected toTransfer(address: string): void {
    const kind = this.kinds.find(({ routeParams }) => routeParams === address);
    const isOrder = kind?.type === TemplateTypeConstants.Type.PaymentOrder;
    void this._router.navigateByUrl((isOrder ? ORDER : kind?.templateRouteParams) ?? ORDER);
  }

  protected toGroup({ id, name }: { id: string; name: string }): void {
    this._state.put(PaymentStateKey.paymentGroupName, name);
    void this._router.navigate(['/cabinet/template/create/payment', id], {
      state: { title: name },
    });
  }

  protected toSmartSearchPage(): void {
    const { Transfer, PaymentOrder, Vendor } = SmartSearchSubjectType;
    void this._router.navigate(['/cabinet/smart-search/find'], {
      queryParams: { searchSubjects: [Transfer, PaymentOrder, Vendor], type: 'createTemplate' },
    });
  }
}
