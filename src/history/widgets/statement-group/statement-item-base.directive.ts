import { Directive, input } from '@angular/core';

/** Holds one operation for the view that extends it. */
@Directive()
export abstract class StatementItemBaseDirective<Item> {
  readonly model = input.required<Item>();
}
