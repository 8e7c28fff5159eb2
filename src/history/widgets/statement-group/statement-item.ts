/*
 * Draws one record: picture, title, amount and a line of notes. What the record holds ready is
 * read straight from it in the template, and three computed values derive the rest from the model
 * input. A note without a value leaves no element behind, so a record may show any number of them,
 * or none.
 */
import { Component, computed, ViewEncapsulation } from '@angular/core';
import { formatTime } from '@bank/core/dates/date-format-utils';
import { StatementStatus, unusualStatus } from '../../model/operation-status';
import { StatementRecord } from '../../model/statement-record';
import { OperationAmountComponent } from '../operation-amount';
import { OperationBonusComponent } from '../operation-bonus';
import { StatementItemBaseDirective } from './statement-item-base.directive';

/** One row of a statement. */
@Component({
  selector: 'statement-item',
  imports: [OperationAmountComponent, OperationBonusComponent],
  template: `
    @let record = model();
    @if (record.IconPath) {
      <img class="statement-item__picture" alt="" decoding="async" [src]="record.IconPath" />
    }
    <span class="statement-item__title">{{ record.Title }}</span>
    <span class="statement-item__sum">
      <operation-amount [of]="record" />
      @if (isPending()) {
        <span class="operation-clock" role="img" aria-label="В обработке"></span>
      }
    </span>
    <span class="statement-item__notes">
      @if (status(); as status) {
        <span class="statement-item__status">{{ status }}</span>
      }
      @if (record.MCCTitle) {
        <span class="statement-item__category">{{ record.MCCTitle }}</span>
      }
      @if (record.CashbackInfo; as bonus) {
        <operation-bonus [of]="bonus" />
      }
      @if (time(); as time) {
        <span class="statement-item__time">{{ time }}</span>
      }
    </span>
  `,
  styleUrl: './statement-item.scss',
  host: { class: 'statement-item' },
  encapsulation: ViewEncapsulation.None,
})
export class StatementItemComponent extends StatementItemBaseDirective<StatementRecord> {
  /**
   * Computed again when the input gets another record; a plain field changed in place on the same
   * object does not trigger it.
   */
  protected readonly time = computed(() => formatTime(this.model().ExecutionDateTime));
  /**
   * Puts the clock beside the amount, independently of the status text among the notes.
   */
  protected readonly isPending = computed(() => this.model().Status === StatementStatus.inProcess);
  /**
   * An empty result hides the status note.
   */
  protected readonly status = computed(() => unusualStatus(this.model()));
}
