/*
 * Keeps a list of chosen options, shows them as removable chips and opens a sheet to change them.
 * The sheet's answer and a chip's removal both end in `_change`, which updates the chips, then
 * tells the form, then marks the field as touched. Options are matched by identity, so the form's
 * value has to hold the same objects as `options`.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ChoiceField } from '../../../controls/choosing/choice-field';
import { ControlSheet } from '../../../controls/choosing/control-sheet';
import { SelectField, SelectOption } from '../select-field';
import { MultiChoice, SelectSimpleMultiList } from './select-simple-multi-list';
import { choosable, holdsAll, toggled } from './several';

/** The choose-several field: the form gets the list of the chosen options, which stand in it as chips. */
@Component({
  selector: 'tv-select-simple-multi',
  imports: [ChoiceField, SvgComponent],
  template: `
    <choice-field
      class="select-multi"
      [size]="size()"
      [locked]="!canEdit()"
      [expanded]="sheet.isOpen()"
      [placeholder]="placeholder()"
      (activate)="show()"
    >
      @for (option of selectedValues(); track option) {
        <button
          type="button"
          class="select-multi__chip"
          [disabled]="!canEdit()"
          [attr.aria-label]="'Убрать: ' + option.Name"
          (click)="deleteValue(option, $event)"
        >
          <span class="choice-field__text">{{ option.Name }}</span>
          @if (canEdit()) {
            <tv-svg iconPath="sprite.svg#x_small_16" svg_s />
          }
        </button>
      } @empty {
        <span class="choice-field__placeholder">{{ placeholder() }}</span>
      }
    </choice-field>
  `,
  styleUrl: './select-simple-multi.scss',
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectSimpleMulti, multi: true }],
})
export class SelectSimpleMulti extends SelectField<SelectOption> {
  /** In the order in which they were chosen. */
  protected readonly selectedValues = signal<readonly SelectOption[]>([]);
  protected readonly sheet = new ControlSheet();

  /**
   * Null, as after a form reset, becomes an empty list, so the other methods needn't check for it.
   */
  override writeValue(value: readonly SelectOption[] | null | undefined): void {
    this.selectedValues.set(value ?? []);
  }

  show(): void {
    if (!this.canEdit() || !this.getOptions().length) return;
    const list = this.sheet.open(SelectSimpleMultiList, { onDismiss: () => this.onTouched() });
    list?.initialize(this.getOptions(), this.selectedValues());
    list?.submit.subscribe((choice) => {
      this.sheet.close();
      this.selectValue(choice);
    });
  }

  selectValue(choice: MultiChoice): void {
    if (typeof choice !== 'string') return this._change(choice);
    // With A and B enabled and C disabled, 'all' turns [A] into [A, B], and [A, B] into [].
    // 'clear' takes the empty branch too.
    const takesAll = choice === 'all' && !holdsAll(this.selectedValues(), this.getOptions());
    this._change(takesAll ? choosable(this.getOptions()) : []);
  }

  protected deleteValue(option: SelectOption, event: Event): void {
    // The chip lies inside the field whose activation opens the list, so its click must not travel
    // up to it.
    event.stopPropagation();
    // The chip goes, and the keyboard's focus would be lost with it.
    (event.currentTarget as HTMLElement).parentElement?.focus({ preventScroll: true });
    this._change(toggled(this.selectedValues(), option));
  }

  private _change(choice: readonly SelectOption[]): void {
    // Checked again here because the field may have been locked while the sheet was open.
    if (!this.canEdit()) return;
    // Angular doesn't write a change back to the field that reported it, so the field updates its
    // own chips.
    this.writeValue(choice);
    // The form gets a copy, so changing that array in place can't alter the chips' list.
    this.propagateChange([...choice]);
    this.onTouched();
  }
}
