import { Component, ComponentRef, Type, viewChild, ViewEncapsulation } from '@angular/core';
import { ClosingDialog, DialogAnchorDirective } from './dialog-anchor.directive';

/** Holds a dialog that its screen opens and closes itself, past the modal service. */
@Component({
  selector: 'dialog',
  imports: [DialogAnchorDirective],
  template: '<ng-container dialogAnchor />',
  // The browser hides an element of this name.
  host: { style: 'display: contents', role: 'presentation' },
  encapsulation: ViewEncapsulation.None,
})
export class DialogComponent {
  private readonly _anchor = viewChild.required(DialogAnchorDirective);
  private _dialog?: ComponentRef<ClosingDialog>;

  openDialogBox(componentType: Type<ClosingDialog>): void {
    this._dialog = this._anchor().createDialog(componentType);
  }

  close(): void {
    this._dialog?.instance.close.next(false);
  }
}
