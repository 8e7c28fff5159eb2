import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { PartsDirective } from '@bank/core/modal/parts.directive';

/** Controls under a common title, which is marked `form-group-title`. Part: "Title". */
@Component({
  selector: 'tv-form-group',
  template: `
    <div
      class="form-group"
      [class.form-group_is-last]="isLast()"
      [class.form-group_is-first]="isFirst()"
      [class.form-group_is-full]="isFull()"
      [class.form-group_with-control-message]="withControlMessages()"
    >
      @if (isPartEnabled('Title')) {
        <div class="form-group__title"><ng-content select="[form-group-title]" /></div>
      }
      <ng-content />
    </div>
  `,
  styleUrl: './form-group.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FormGroupComponent extends PartsDirective {
  readonly isLast = input(false, { transform: booleanAttribute });
  readonly isFirst = input(false, { transform: booleanAttribute });
  /** A white card of its own. */
  readonly isFull = input(false, { transform: booleanAttribute });
  /** The messages of the last control stand on the group's edge. */
  readonly withControlMessages = input(false, { transform: booleanAttribute });
}
