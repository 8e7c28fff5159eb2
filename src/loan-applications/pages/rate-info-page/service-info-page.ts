import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { CreditService } from '@bank/loans/credit.service';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditCreateFormManagerService } from '../../credit-create-form-manager.service';

/** What a service that lowers the rate gives and costs. It stands above the form that opened it. */
@Component({
  selector: 'service-info-page',
  imports: [IonContent, NewHeaderComponent, SanitizeHtmlPipe, TabsComponent],
  template: `
    <new-header [label]="info?.title" />
    <ion-content>
      <div class="service-info">
        @if (showMain) {
          <div [innerHTML]="info?.subtitle | sanitizeHtml"></div>
          <h2 class="service-info__heading">Если снизить ставку на</h2>
          <tv-tabs [model]="tabs" [newDesign]="true" (onChangeTab)="changeTab($event)" />
        }
        @if (selected(); as markup) {
          <div class="service-info__text" [innerHTML]="markup | sanitizeHtml"></div>
        }
      </div>
    </ion-content>
  `,
  styles: `
    .service-info {
      padding: var(--gap-2) var(--gutter) calc(var(--gap-6) + var(--safe-bottom));
      font: var(--type-row);

      p {
        margin-block: var(--gap-3);
      }

      img {
        max-width: 100%;
        vertical-align: middle;
      }

      &__heading {
        margin-block: var(--gap-4) var(--gap-2);
        color: var(--title);
        font: var(--type-h3);
      }

      &__text {
        margin-top: var(--gap-4);
        padding: var(--gap-4);
        border-radius: var(--radius-card);
        background: var(--surface);
        box-shadow: var(--shadow-card);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ServiceInfoPageComponent {
  private readonly _back = inject(GoBackEventService);
  private readonly _modals = inject(ModalService);
  private readonly _markup = inject(CreditService).htmlOptionName;

  protected readonly info = inject(CreditCreateFormManagerService).takeRateInfo();
  private readonly _items = this.info?.rateInfoItems ?? [];
  /** A single rate needs no choice. */
  protected readonly showMain = this._items.length > 1;
  protected readonly tabs = new TabListModel(
    this._items.map(({ id, name = '' }) => ({ action: String(id), title: name })),
  );
  protected readonly selected = signal('');

  constructor() {
    this.changeTab(String(this._items.at(-1)?.id));
  }

  ionViewDidEnter(): void {
    if (this._items.length) return;
    this._back.leave();
    this._modals.showError(HttpError.create('Информация не найдена', 1));
  }

  changeTab(action: unknown): void {
    this.tabs.setActiveTab(action as string);
    const item = this._items.find(({ id }) => String(id) === action);
    this.selected.set(this.makeHtml(item?.[this._markup]));
  }

  /** The bank names its pictures and papers from the root of its own server. */
  makeHtml(markup = ''): string {
    return markup.replace(
      /(\b(?:src|href)\s*=\s*["']?)\/(?=resources\b)/gi,
      (_, attribute: string) => attribute + EndpointConfig.BasePathWithoutJson,
    );
  }
}
