import { Component, DestroyRef, inject, OnInit, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { first } from 'rxjs';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { AppUpdateService } from '@bank/updates/app-update.service';

/** The first page of every start: waits for the update check, then opens the cabinet, whose guards decide who gets in. */
@Component({
  selector: 'app-load',
  imports: [LoaderComponent],
  template: `<div class="app-load"><loader typeBg="transparent" [loading]="true" /></div>`,
  styles: '.app-load { height: 100%; background: #f8fbfd; }',
  encapsulation: ViewEncapsulation.None,
})
export class AppLoadComponent implements OnInit {
  private readonly _navigation = inject(NavController);
  private readonly _updates = inject(AppUpdateService);
  private readonly _destroyed = inject(DestroyRef);

  ngOnInit(): void {
    this._updates.serviceInitialized$
      .pipe(
        first((isChecked) => isChecked !== null),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe((isChecked) => {
        const isForced = !!isChecked && this._updates.criticalUpdateNeed;
        // This page only leads on: Back must not find it again.
        void this._navigation.navigateRoot(isForced ? '/critical-update' : '/cabinet', {
          replaceUrl: true,
          skipLocationChange: isForced,
        });
      });
  }
}
