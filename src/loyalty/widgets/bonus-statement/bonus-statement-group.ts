import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { dayTitle, groupByDate } from '@bank/core/utils/lists';
import { HistoryGroupCss, HistoryItemCss } from '@bank/ui-kit/shared-css/shared-css';
import { BonusHistoryEntryModel, BonusIconRecord } from '../../model/bonus-history-entry-model';
import { isGain, signedBonus } from './bonus-figures';
import { BonusIconComponent } from './bonus-icon';
import { BonusStatementDetailComponent } from './bonus-statement-detail';

/** The movements of bonuses under their days; a tap tells more of one. */
@Component({
  selector: 'bonus-statement-group',
  imports: [BonusIconComponent, HistoryGroupCss, HistoryItemCss],
  template: `
    <div class="history-group" history-group-shared-css>
      @for (day of Groups(); track dayTitle(day)) {
        <section class="history-group__group" [class.is-last]="$last">
          <h2 class="history-group__date">{{ dayTitle(day) }}</h2>
          @for (entry of day.items.items.items; track $index) {
            <button type="button" class="bonus-statement-item" (click)="toDetailStatement(entry)">
              <span class="history-item" history-item-shared-css>
                <span class="history-item__container">
                  <bonus-icon [picture]="iconOf(entry)" [kind]="entry.OperType" />
                  <span class="bonus-statement-item__texts">
                    <span>{{ entry.OperName }}</span>
                    <span class="history-item__time">{{ entry.OperSubName }}</span>
                  </span>
                  <span class="history-item__params">
                    <span class="history-item__sum" [class.refill]="isGain(entry)">{{
                      signedBonus(entry)
                    }}</span>
                    <span class="history-item__time">{{
                      formatDate(entry.OperDate, 'HH:mm')
                    }}</span>
                  </span>
                </span>
              </span>
            </button>
          }
        </section>
      }
    </div>
  `,
  styleUrl: './bonus-statement.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BonusStatementGroupComponent {
  readonly items = input.required<readonly BonusHistoryEntryModel[]>();
  readonly icons = input<readonly BonusIconRecord[]>([]);
  private readonly _modals = inject(ModalService);

  protected readonly Groups = computed(() => groupByDate(this.items(), ({ OperDate }) => OperDate));
  private readonly _pictures = computed(
    () => new Map(this.icons().map(({ id, logo_base64 }) => [id, logo_base64])),
  );
  protected readonly dayTitle = dayTitle;
  protected readonly formatDate = formatDate;
  protected readonly isGain = isGain;
  protected readonly signedBonus = signedBonus;

  protected iconOf({ IconId }: BonusHistoryEntryModel): string | undefined {
    return IconId === undefined ? undefined : this._pictures().get(IconId);
  }

  protected toDetailStatement(entry: BonusHistoryEntryModel): void {
    openModal(this._modals, BonusStatementDetailComponent, [entry, this.iconOf(entry)], AsSheet);
  }
}
