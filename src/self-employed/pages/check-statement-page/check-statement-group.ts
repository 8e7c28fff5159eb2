/*
 * Renders the statement's payments by day as buttons and reports a tap to the shared form manager,
 * which holds the one current pick. No pick is kept here: the pressed state is worked out from the
 * manager, as are the row's own mark and the page's check for a pick. Payments with a registered
 * receipt stay visible but disabled.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { StatementGroupBaseDirective } from '@bank/history/widgets/statement-group/statement-group-base.directive';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { CheckStatementItemComponent } from './check-statement-item';

/** Incoming payments under their days; a tap picks one that has no receipt yet. */
@Component({
  selector: 'check-statement-group',
  imports: [CheckStatementItemComponent],
  template: `
    @for (day of Groups; track dayTitle(day)) {
      <section class="check-statement-day" [class.is-last]="$last">
        <h2 class="check-statement-day__date">{{ dayTitle(day) }}</h2>
        @for (operation of day.items.items.items; track operation.Id) {
          <button
            type="button"
            class="check-statement-day__row"
            [class.is-last]="$last"
            [disabled]="operation.incomeRegister"
            [attr.aria-pressed]="isPicked(operation)"
            (click)="pick(operation)"
          >
            <check-statement-item [model]="operation" />
          </button>
        }
      </section>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CheckStatementGroupComponent extends StatementGroupBaseDirective<StatementItemModel> {
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);

  /**
   * Compares ids, not objects, so the mark does not depend on the list holding the very object
   * that was tapped. With no pick the left side is undefined, which equals no real id.
   */
  protected isPicked({ selfEmployedCheckId: id }: StatementItemModel): boolean {
    return this._manager.getIntermediateStatement()?.selfEmployedCheckId === id;
  }

  /**
   * Repeats the condition of the button's disabled state, so the rule holds for other callers too.
   */
  protected pick(operation: StatementItemModel): void {
    if (!operation.incomeRegister) this._manager.setIntermediateStatement(operation);
  }
}
