import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { first, map } from 'rxjs';
import { AppUpdateService } from './app-update.service';

/** Waits for the check, and leads elsewhere unless this finding is as wanted. */
const checked =
  (
    finding: 'criticalUpdateNeed' | 'updateAvailable',
    wanted: boolean,
    otherwise: string,
  ): CanActivateFn =>
  () => {
    const updates = inject(AppUpdateService);
    const elsewhere = inject(Router).parseUrl(otherwise);
    return updates.serviceInitialized$.pipe(
      first((isChecked) => isChecked !== null),
      map((isChecked) => (isChecked && updates[finding]) === wanted || elsewhere),
    );
  };

export const updateIsForced = checked('criticalUpdateNeed', true, '/cabinet');
export const updateIsAvailable = checked('updateAvailable', true, '/cabinet');
/** For pages that something else than the load page may open while the application starts. */
export const versionIsAccepted = checked('criticalUpdateNeed', false, '/critical-update');
