import { Directive, inject, ViewContainerRef } from '@angular/core';

/** A place where components are created by their type. */
@Directive({ selector: '[container]', exportAs: 'container' })
export class ContainerDirective {
  readonly viewContainerRef = inject(ViewContainerRef);
}
