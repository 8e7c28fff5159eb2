import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { BonusFlow, BonusHistoryEntryModel } from '../../model/bonus-history-entry-model';
import { bonusText } from '../../model/bonus-text';
import { isGain, signedBonus } from './bonus-figures';
import { BonusIconComponent } from './bonus-icon';

/** All that is known of one movement of bonuses. */
@Component({
  selector: 'bonus-statement-detail',
  imports: [BonusIconComponent, SvgComponent],
  template: `
    @if (operationStatement(); as entry) {
      <tv-svg class="bonus-detail__status" iconPath="sprite.svg#status-success-round" />
      <p class="bonus-detail__sum" [class.is-gain]="isGain(entry)">{{ signedBonus(entry) }}</p>
      <div class="bonus-detail__head">
        <bonus-icon [picture]="icon()" [kind]="entry.OperType" />
        <div>
          <h2>{{ entry.OperName }}</h2>
          <p>{{ entry.OperSubName }}</p>
        </div>
      </div>
      <dl>
        @if (entry.ExrtraInfo.AccNo; as account) {
          <dt>Номер счета</dt>
          <dd>{{ account }}</dd>
        }
        <dt>Сумма бонусов</dt>
        <dd>{{ amountOf(entry) }}</dd>
        @if (entry.ExrtraInfo.ConvertRubles; as roubles) {
          <dt>Сумма в рублях</dt>
          <dd>{{ bonusText(roubles) }} ₽</dd>
        }
        <dt>Комментарий</dt>
        <dd>{{ entry.ExrtraInfo.Comment }}</dd>
      </dl>
    }
  `,
  styleUrl: './bonus-statement.scss',
  host: { class: 'bonus-detail' },
  encapsulation: ViewEncapsulation.None,
})
export class BonusStatementDetailComponent extends ModalComponentBase {
  protected readonly operationStatement = signal<BonusHistoryEntryModel | null>(null);
  protected readonly icon = signal<string | undefined>(undefined);
  protected readonly bonusText = bonusText;
  protected readonly isGain = isGain;
  protected readonly signedBonus = signedBonus;

  override initialize(entry: BonusHistoryEntryModel, icon?: string): void {
    this.operationStatement.set(entry);
    this.icon.set(icon);
  }

  /** Only an income that is taken back has a sign here. */
  protected amountOf({ OperType, ConvertBonus }: BonusHistoryEntryModel): string {
    const isTaken = OperType === BonusFlow.INCOME && ConvertBonus < 0;
    return (isTaken ? '- ' : '') + bonusText(Math.abs(ConvertBonus));
  }
}
