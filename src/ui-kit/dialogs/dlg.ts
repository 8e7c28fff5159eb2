import { DestroyRef, Directive, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { tracked } from '@bank/core/reactive/tracked';

/** How long a closed message needs to leave the screen before its end is told, in ms. */
const CLOSE_DELAY = 100;
const ROUTE_DELAY = 500;

/** A button in place of "Ок", and where closing leads. */
export interface MessageButton {
  title: string;
  route: string;
}

/** What every message dialog does; its subclass draws it. */
@Directive()
export abstract class Dlg {
  /** Delivers false when the client has closed the dialog. */
  readonly close = new Subject<boolean>();

  @tracked accessor opened = true;
  /** Title and message may hold markup. */
  @tracked accessor title = '';
  @tracked accessor message = '';
  /** The kind of message: "isError", "isAttention", "isInfo", "isSuccess", "isStatic". */
  @tracked accessor css = '';
  @tracked accessor customButton: MessageButton | null = null;

  private readonly _goBack = inject(GoBackEventService, { optional: true });
  private readonly _router = inject(Router);

  constructor() {
    // The page stands still while the message is read; steps back close the message.
    this._goBack?.disableGoingBack();
    inject(DestroyRef).onDestroy(() => this._release());
  }

  onClickedExit(): void {
    this.closeLayer();
  }

  closeLayer(): void {
    // A second tap that was on its way must not tell the end twice.
    if (!this.opened) return;
    this._release();
    setTimeout(() => {
      this.close.next(false);
      const route = this.customButton?.route;
      if (route) void this._router.navigateByUrl(route);
    }, CLOSE_DELAY);
  }

  toRoute(route: string | null | undefined): void {
    if (!route) return;
    this._release();
    void this._router.navigateByUrl(route);
    setTimeout(() => this.close.next(false), ROUTE_DELAY);
  }

  private _release(): void {
    if (!this.opened) return;
    this.opened = false;
    this._goBack?.enableGoingBack();
  }
}
