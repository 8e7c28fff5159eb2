/*
 * Shows the options of a single select as rows, marks the chosen one and hands the tapped one back
 * through `submit`. The field that opens it must call `initialize`, since the signals start
 * without options or title. A row that fails `matches` is hidden rather than removed, so the
 * search never changes `options`.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { OptionList } from '../../../controls/choosing/option-list';
import { OptionRow } from '../../../controls/choosing/option-row.directive';
import { SearchControl } from '../../../controls/search-control/search-control';
import { SearchableList } from '../searchable-list';
import { SelectOption } from '../select-field';

@Component({
  selector: 'tv-select-simple-list',
  imports: [OptionList, OptionRow, SanitizeHtmlPipe, SearchControl, SvgComponent],
  template: `
    @if (title()) {
      <h2 class="modal__title">{{ title() }}</h2>
    }
    @if (searchMode()) {
      <search-control
        class="option-list-search"
        disable-margin
        [model]="searchModel"
        (onClearBtn)="clearSearchInputValue()"
      />
    }
    <option-list [attr.aria-label]="title()">
      @for (option of options(); track option) {
        <button
          optionRow
          [class.is-selected]="option === selected()"
          [isDisabled]="option.IsDisabled"
          [isLast]="$last"
          [hidden]="!matches(option.Name)"
          [isChosen]="option === selected()"
          (click)="selectValue(option)"
        >
          <span class="option-row__text">
            <span [innerHTML]="option.Name | sanitizeHtml"></span>
            @if (option.Description) {
              <span class="option-row__note">{{ option.Description }}</span>
            }
          </span>
          @if (option === selected()) {
            <tv-svg class="option-row__check" iconPath="sprite.svg#check-boxing" />
          }
        </button>
      }
    </option-list>
    @if (searchMode()) {
      <p class="option-list-empty" role="status">Ничего не найдено</p>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectSimpleList extends SearchableList {
  /**
   * Comes from the field's placeholder; when empty, no heading is drawn.
   */
  protected readonly title = signal('');

  /**
   * `selected` has to be one of the very objects in `options`: rows are marked by `===`, so an
   * equal copy would leave the list without a check mark.
   */
  override initialize(
    options: readonly SelectOption[],
    selected: SelectOption | null,
    searchMode: boolean,
    searchPlaceholder: string | undefined,
    placeholder: string,
  ): void {
    this.options.set(options);
    this.selected.set(selected);
    this.searchMode.set(searchMode);
    // `||` rather than `??`, so that an empty text also falls back to the default.
    this.searchModel.Placeholder = searchPlaceholder || 'Начните вводить значение';
    this.title.set(placeholder);
  }

  selectValue(option: SelectOption): void {
    // The click is bound on disabled rows too, so this check is what keeps such an option from
    // being submitted; the list then stays open.
    if (option.IsDisabled) return;
    // The mark moves first, so whoever hears `submit` finds the list already showing the new
    // choice.
    this.selected.set(option);
    this.submit.next(option);
  }
}
