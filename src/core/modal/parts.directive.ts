import { Directive, input } from '@angular/core';

/** The base of components that can switch named parts of their markup off: "Header", "Aside", "Footer", "Title". */
@Directive()
export abstract class PartsDirective {
  readonly disabledParts = input<readonly string[]>();

  isPartEnabled(part: string): boolean {
    return !this.disabledParts()?.includes(part);
  }
}
