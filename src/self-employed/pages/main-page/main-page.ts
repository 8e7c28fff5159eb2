/*
 * Draws the cabinet of a self-employed client: income, accruals and debts, the list of receipts,
 * and a menu of further services in the header. The blocks hang on a signal with the number of the
 * present visit; entering the page puts a new number there and leaving it empties the list, so the
 * blocks live no longer than one visit. The menu goes its own way: a chosen action closes the
 * sheet, is looked up in a table of addresses and opened under SectionMain.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedAccrualsAndDebtsComponent } from '../../widgets/accruals/accruals-and-debts';
import { SelfEmployedIncomeComponent } from '../../widgets/income/income';
import { SelfEmployedIncomeListComponent } from '../../widgets/income-list/income-list';

/**
 * Leads from the Action of a menu item to the last part of its address. The keys must match the
 * Action texts in additionalActions letter for letter, disableSevice included: the type is a plain
 * Record of strings, so the compiler reports no missing key, and the address would end in
 * "undefined".
 */
const addresses: Record<string, string> = {
  personalData: 'personal-data',
  reference: 'reference',
  disableSevice: 'disable',
};

/** The cabinet of a self-employed client. Its blocks are made anew at every visit, and so are their figures. */
@Component({
  imports: [
    IonContent,
    NewHeaderComponent,
    SelfEmployedAccrualsAndDebtsComponent,
    SelfEmployedIncomeComponent,
    SelfEmployedIncomeListComponent,
    SvgComponent,
  ],
  template: `
    <new-header label="Личный кабинет">
      <button
        type="button"
        class="self-employed-main__user"
        aria-label="Профиль и сервис"
        aria-haspopup="dialog"
        (click)="presentMenu()"
      >
        <tv-svg iconPath="sprite.svg#user" without-hover />
      </button>
    </new-header>
    <ion-content>
      @for (visit of visits(); track visit) {
        <div class="self-employed-main">
          <div class="self-employed-main__blocks">
            <self-employed-income class="self-employed-main__card" />
            <self-employed-accruals-and-debts />
          </div>
          <self-employed-income-list />
        </div>
      }
    </ion-content>
  `,
  styles: `
    .self-employed-main {
      display: flex;
      flex-direction: column;
      min-height: 100%;

      &__blocks {
        display: grid;
        gap: var(--gap-3);
        padding: var(--gap-2) var(--gutter) var(--gap-4);
      }

      &__card {
        display: block;
        overflow: hidden;
        border-radius: var(--radius-card);
        background: var(--surface);
        box-shadow: var(--shadow-card);
      }

      &__user {
        display: grid;
        place-items: center;
        width: 44px;
        height: 44px;
        padding: 0;
        border: 0;
        background: none;
        color: var(--accent-strong);
        cursor: pointer;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedMainPageComponent {
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);
  /** The present visit, or none: a new one makes the blocks anew, also when nothing was drawn between two. */
  protected readonly visits = signal<readonly number[]>([]);
  /**
   * Grows for as long as the page lives and is not set back on leaving, so no number comes twice.
   */
  private _count = 0;

  /**
   * A new item here needs an entry in addresses as well.
   */
  private readonly additionalActions = [
    { Action: 'personalData', Title: 'Мой профиль', Icon: 'product-context-menu-info' },
    { Action: 'reference', Title: 'Запросить справку', Icon: 'product-context-menu-requisites' },
    {
      Action: 'disableSevice',
      Title: 'Отключить сервис',
      Icon: 'product-context-menu-close',
      CssClass: 'secondary',
    },
  ];

  ionViewWillEnter(): void {
    // The template tracks by this number. If [1] turned into [] and then [1] again before anything
    // was drawn, Angular would see the same item and keep the old blocks; [2] makes it drop them
    // and build new ones.
    this.visits.set([++this._count]);
  }

  /**
   * Done after leaving, not before, so the blocks stay in view while the page moves away.
   */
  ionViewDidLeave(): void {
    this.visits.set([]);
  }

  presentMenu(): void {
    // The dialog gets an array of its own, though the items in it are shared with this page.
    const actions = [...this.additionalActions];
    const menu = openModal(
      this._modals,
      ActionsModalComponent,
      [actions, 'Профиль и сервис'],
      AsSheet,
    );
    // openModal may give no menu, and then nothing is subscribed. The sheet is closed before the
    // navigation starts, so it does not stay open over the next page.
    menu?.content.submit.subscribe((action) => {
      menu.close();
      this.toAction(String(action));
    });
  }

  toAction(action: string): void {
    // For 'reference' this opens SectionMain followed by /reference.
    this._navigation.open(`${SectionMain}/${addresses[action]}`);
  }
}
