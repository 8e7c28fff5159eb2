import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subscription } from 'rxjs';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { AppLife } from '@bank/device/app-life';

@Service()
export class GlobalVariablesService {
  private readonly _app = inject(AppLife);
  private readonly _back = inject(GoBackEventService);
  private readonly _destroyed = inject(DestroyRef);
  private _presses?: Subscription;

  /** Makes the phone's back button a step back like every other; a further call changes nothing. */
  setUpDefaultBackButtonAction(): void {
    this._presses ??= this._app.backButton$
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe(() => this._back.goBack());
  }
}
