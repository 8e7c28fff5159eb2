/*
 * Shows the chosen option in a field and opens a list to choose another. Activating the field
 * calls `show`, which opens `SelectSimpleList` and fills it from the field's present state. The
 * form reaches the field as its value accessor, and the face is drawn from `selected`, falling
 * back to the placeholder when nothing is chosen.
 */
import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ModalHeight } from '@bank/core/modal/modal.service';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { ChoiceField } from '../../../controls/choosing/choice-field';
import { ProductSelectBase } from '../product-select-base';
import { SelectSimpleList } from './select-simple-list';

/** The ordinary choose-one field. */
@Component({
  selector: 'tv-select-simple',
  imports: [ChoiceField, SanitizeHtmlPipe],
  template: `
    <choice-field
      [size]="size()"
      [locked]="!canEdit()"
      [expanded]="sheet.isOpen()"
      [placeholder]="placeholder()"
      (activate)="show()"
    >
      @if (selected(); as option) {
        <span class="choice-field__lines">
          @if (showDescription() && option.Description) {
            <span class="choice-field__note">{{ option.Description }}</span>
          }
          <span class="choice-field__text">
            {{ valuePrefix() }}
            <span [innerHTML]="option.Name | sanitizeHtml"></span>
            {{ valueSuffix() }}
          </span>
        </span>
      } @else {
        <span class="choice-field__placeholder">{{ placeholder() }}</span>
      }
    </choice-field>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectSimple, multi: true }],
})
export class SelectSimple extends ProductSelectBase {
  /**
   * Concerns the opened list only; the field itself has no search line.
   */
  readonly searchMode = input(false, { transform: booleanAttribute });
  readonly searchPlaceholder = input<string>();
  readonly modalSize = input<ModalHeight>();

  /**
   * The list gets the values as they are at this moment: an input changed later shows up at the
   * next opening. When `openList` returns nothing, `?.` skips the filling.
   */
  show(): void {
    this.openList(SelectSimpleList, this.modalSize())?.initialize(
      this.getOptions(),
      this.selected(),
      this.searchMode(),
      this.searchPlaceholder(),
      this.placeholder(),
    );
  }
}
