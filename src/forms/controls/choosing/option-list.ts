import { afterNextRender, Component, ElementRef, inject, ViewEncapsulation } from '@angular/core';

/**
 * The rows of a list in a sheet: buttons marked `optionRow`. The arrow keys walk them from
 * anywhere in that sheet, starting at the chosen row, which is also in sight when the sheet opens.
 */
@Component({
  selector: 'option-list',
  template: '<ng-content />',
  styleUrl: './option-list.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'option-list',
    role: 'listbox',
    '(document:keydown.arrowdown)': 'walk($event, 1)',
    '(document:keydown.arrowup)': 'walk($event, -1)',
  },
})
export class OptionList {
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => this._showChosen());
  }

  protected walk(event: Event, step: 1 | -1): void {
    const from = event.target as HTMLElement;
    if (!this._host.closest('.modal')?.contains(from)) return;
    // In a text of several lines the arrows move the caret, until it stands at the end.
    if (from instanceof HTMLTextAreaElement && (step < 0 || from.selectionEnd < from.textLength)) {
      return;
    }
    event.preventDefault();
    const rows = [...this._host.querySelectorAll<HTMLElement>('.option-row:not([hidden])')];
    const index = rows.indexOf(from);
    (index < 0 ? (this._chosen() ?? rows[0]) : rows[index + step])?.focus();
  }

  private _chosen(): HTMLElement | null {
    if (this._host.getAttribute('aria-multiselectable')) return null;
    return this._host.querySelector('[aria-selected="true"]:not([hidden])');
  }

  private _showChosen(): void {
    const row = this._chosen()?.getBoundingClientRect();
    const scroller = this._host.closest('.modal__container');
    if (!row || !scroller) return;
    const { top, bottom } = scroller.getBoundingClientRect();
    if (row.bottom > bottom) scroller.scrollTop += row.top - (top + bottom) / 2;
  }
}
