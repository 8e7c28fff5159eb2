import { ComponentRef, Directive, inject, Type, ViewContainerRef } from '@angular/core';
import { Subject, take } from 'rxjs';

/** A component that tells its own end. */
export interface ClosingDialog {
  readonly close: Subject<boolean>;
}

/** A place for one dialog in a screen's own markup. */
@Directive({ selector: '[dialogAnchor]' })
export class DialogAnchorDirective {
  private readonly _place = inject(ViewContainerRef);

  /** Creates the dialog in place of the former one; it is destroyed when it tells its end. */
  createDialog<T extends ClosingDialog>(componentType: Type<T>): ComponentRef<T> {
    this._place.clear();
    const dialog = this._place.createComponent(componentType);
    dialog.instance.close.pipe(take(1)).subscribe(() => dialog.destroy());
    return dialog;
  }
}
