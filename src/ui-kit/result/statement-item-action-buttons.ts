import { Component, computed, Input, output, signal, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '../icon/svg';
import { FilterArrayPipe } from '../pipes/filter-array.pipe';
import { ActionButtonEntry, OperationAction } from './action-button-entry';

type Entries = readonly ActionButtonEntry[] | null | undefined;

const pictures: Partial<Record<string, string>> = {
  [OperationAction.createTemplate]: 'sprite.svg#template',
  [OperationAction.toTemplates]: 'sprite.svg#template',
  [OperationAction.repeat]: 'sprite.svg#repeat',
  [OperationAction.share]: 'sprite.svg#export',
  [OperationAction.toMain]: 'sprite.svg#home',
};

/** The row of buttons under an operation. Of its two inputs, the one set last gives the buttons. */
@Component({
  selector: 'statement-item-action-buttons',
  imports: [FilterArrayPipe, SvgComponent],
  template: `
    @for (entry of entries() | filterArray: 'disabled' : false; track entry.action) {
      <button
        type="button"
        class="action-buttons__button"
        (click)="executeAction.emit(entry.action)"
      >
        @if (pictures[entry.action]; as picture) {
          <tv-svg svg_l class="action-buttons__picture" [iconPath]="picture" without-hover />
        }
        <span class="action-buttons__title">{{ entry.title }}</span>
      </button>
    }
  `,
  styleUrl: './statement-item-action-buttons.scss',
  host: { class: 'action-buttons' },
  encapsulation: ViewEncapsulation.None,
})
export class StatementItemActionButtonsComponent {
  readonly executeAction = output<string>();

  private readonly _source = signal<() => Entries>(() => []);
  protected readonly entries = computed(() => this._source()());
  protected readonly pictures = pictures;

  // Setters, since signal inputs don't tell which of them was set last.
  /** An operation of a statement; the buttons are those of its details. */
  @Input() set model(item: { StatementDetails?: { Actions?: Entries } } | null | undefined) {
    this._source.set(() => item?.StatementDetails?.Actions);
  }

  @Input() set actions(entries: Entries) {
    this._source.set(() => entries);
  }
}
