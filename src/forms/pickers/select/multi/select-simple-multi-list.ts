/*
 * Lets the client tick several options in a sheet and submits either the ticked options or a word
 * that the opening field turns into options. Ticks change only `selected`; `applied` keeps what
 * the field held on opening and drives the first row alone. Ticking each row by hand therefore
 * doesn't mark the first row.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { OptionBox } from '../../../controls/choosing/option-box';
import { OptionList } from '../../../controls/choosing/option-list';
import { OptionRow } from '../../../controls/choosing/option-row.directive';
import { SelectOption } from '../select-field';
import { holdsAll, toggled } from './several';

/**
 * An array is the ticks as they stand and may be empty. 'all' works as a switch: it empties a
 * field that already holds every option that isn't disabled. 'clear' empties it whatever it holds.
 */
export type MultiChoice = readonly SelectOption[] | 'all' | 'clear';

/** Ticks are the list's own until a button, or the first row, hands them over. */
@Component({
  selector: 'tv-select-simple-multi-list',
  imports: [OptionBox, OptionList, OptionRow, SanitizeHtmlPipe, UiButtonComponent],
  template: `
    <option-list aria-multiselectable="true" aria-label="Значения">
      @let isAll = holdsAll(applied(), options());
      <button optionRow [class.is-selected]="isAll" [isChosen]="isAll" (click)="submit.next('all')">
        <option-box [ticked]="isAll" />
        <span class="option-row__text">Все значения</span>
      </button>
      @for (option of options(); track option) {
        @let isTicked = selected().includes(option);
        <button
          optionRow
          [class.is-selected]="isTicked"
          [isDisabled]="option.IsDisabled"
          [isLast]="$last"
          [isChosen]="isTicked"
          (click)="selectValue(option)"
        >
          <option-box [ticked]="isTicked" />
          <span class="option-row__text">
            <span [innerHTML]="option.Name | sanitizeHtml"></span>
            @if (option.Description) {
              <span class="option-row__note">{{ option.Description }}</span>
            }
          </span>
        </button>
      }
    </option-list>
    <div class="option-list-footer">
      <tv-ui-button (onClick)="submit.next(selected())">Применить</tv-ui-button>
      <tv-ui-button type="secondary" (onClick)="submit.next('clear')">Сбросить</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectSimpleMultiList extends ModalComponentBase<MultiChoice> {
  protected readonly options = signal<readonly SelectOption[]>([]);
  protected readonly selected = signal<readonly SelectOption[]>([]);
  /** What the field holds: the first row chooses all, or none when this is all. */
  protected readonly applied = signal<readonly SelectOption[]>([]);
  protected readonly holdsAll = holdsAll;

  /**
   * Both signals start from the same array. That is harmless because `toggled` never changes the
   * array it is given, so ticking leaves `applied` as it was.
   */
  override initialize(options: readonly SelectOption[], chosen: readonly SelectOption[]): void {
    this.options.set(options);
    this.selected.set(chosen);
    this.applied.set(chosen);
  }

  /**
   * With A and B ticked, a tap on A leaves [B], and another tap gives [B, A]: an option ticked
   * again goes to the end.
   */
  protected selectValue(option: SelectOption): void {
    this.selected.update((ticked) => toggled(ticked, option));
  }
}
