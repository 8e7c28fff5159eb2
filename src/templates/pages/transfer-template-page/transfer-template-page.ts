import { Component, computed, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { transferKind } from '@bank/operations/transfer-kinds';
import { TransferType } from '@bank/operations/transfer-type';
import { TransferTitleModel } from '@bank/transfers/model/transfer-title-model';
import { TransferTypeSlugs } from '@bank/transfers/model/transfer-type-slugs';
import { TransferCorrectionService } from '@bank/transfers/transfer-correction.service';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { showTransferResult } from '@bank/transfers/widgets/transfer-result/transfer-result';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ScrollButtonComponent } from '@bank/ui-kit/widgets/scroll-button';
import { listedTemplateName } from '../../widgets/listed-template-name';
import { parentPage, TEMPLATE_LIST } from '../../widgets/parent-page';
import { templateDeletion } from '../../widgets/template-deletion';
import { TransferTemplateCreateComponent } from './transfer-template-create';

/** The frame of a transfer's template: its name and deletion, the tabs of a new one, and the way out. */
@Component({
  selector: 'transfer-template-page',
  imports: [
    IonContent,
    NewHeaderComponent,
    NewTabsComponent,
    ScrollButtonComponent,
    SvgComponent,
    TransferTemplateCreateComponent,
  ],
  template: `
    <new-header [label]="name()" [isNewLineLabel]="isNewTemplate">
      @if (!isNewTemplate) {
        <button
          type="button"
          class="header-button"
          aria-label="Удалить шаблон"
          (click)="deleteTemplate()"
        >
          <tv-svg iconPath="sprite.svg#trash" />
        </button>
      }
    </new-header>
    <ion-content #content>
      <div class="transfer-template">
        @if (showTabs) {
          <new-tabs
            class="transfer-template__tabs"
            [model]="tabModel"
            [attr.inert]="_form().loading() || null"
            (onChangeTab)="changeTab($event)"
          />
        }
        <tv-transfer-template-create
          (success)="transferSuccess($event)"
          (outcomeUnknown)="parent.openWithNews()"
          (successCreate)="parent.openWithNews()"
          (successEdit)="parent.openWithNews()"
          (toTemplates)="parent.openWithNews(list)"
        />
      </div>
    </ion-content>
    <scroll-button [content]="content" />
  `,
  styles: `
    .transfer-template {
      display: flex;
      flex-direction: column;
      min-height: 100%;

      &__tabs {
        padding: var(--gap-1) var(--gutter) var(--gap-3);
      }

      .template-form {
        flex: 1 0 auto;
        min-height: 0;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class TransferTemplatePageComponent {
  private readonly _history = inject(RoutingState);
  private readonly _modals = inject(ModalService);
  private readonly _route = inject(TransferNavigationService);
  private readonly _address = inject(ActivatedRoute);
  private readonly _correction = inject(TransferCorrectionService);
  protected readonly parent = parentPage();
  private readonly _delete = templateDeletion(this.parent);
  private readonly _listedName = listedTemplateName(this._address.snapshot.params['templateId']);
  private readonly _direction?: string = this._address.snapshot.params['transferDirection'];
  protected readonly _form = viewChild.required(TransferTemplateCreateComponent);

  protected readonly list = TEMPLATE_LIST;
  protected readonly isNewTemplate = !this._address.snapshot.params['templateId'];
  protected readonly showTabs = this._direction === 'internal';
  protected readonly tabModel: TabListModel;
  protected readonly name = computed(() => {
    if (this._route.edit) return 'Редактирование шаблона';
    if (this.isNewTemplate) return this._newTitle();
    return this._form().Model?.TemplateName ?? this._listedName();
  });

  constructor() {
    // Before the form reads it.
    this._route.setRouteParams(this._address, true);
    const isByAccount = this._route.TransferType === 'to-account';
    this.tabModel = new TabListModel([
      { action: 'to-card', title: 'По номеру карты', isActive: !isByAccount },
      { action: 'to-account', title: 'По номеру счёта', isActive: isByAccount },
    ]);
  }

  /** The other tab takes this one's place: a step back leaves both. */
  protected changeTab(action: unknown): void {
    if (action === this._route.TransferType) return;
    this._correction.leave(this._form().Model);
    this._history.replaceBy(`/cabinet/template/create/transfer/internal/${String(action)}`, {
      queryParams: this._route.QueryParams,
      state: { isCorrection: true },
      animated: false,
    });
  }

  protected async transferSuccess(operation: TransferTitleModel): Promise<void> {
    await showTransferResult(this._modals, operation, true);
    this.parent.open(this.parent.opener);
  }

  protected deleteTemplate(): void {
    // A saved schedule may have given it another identifier than that of the address.
    const { Model, loading } = this._form();
    this._delete(Model?.TemplateId ?? this._route.TemplateId, loading);
  }

  private _newTitle(): string {
    const slug = this._route.TransferType ?? '';
    const kind = TransferTypeSlugs[slug] ?? slug;
    const isToClient = kind === TransferType.ToCard && this._direction === 'internal';
    const { newTemplate } = transferKind(isToClient ? TransferType.ToAccount : kind) ?? {};
    return newTemplate ?? 'Новый шаблон перевода';
  }
}
