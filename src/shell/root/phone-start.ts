import { DestroyRef, Injector, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge, startWith, switchMap } from 'rxjs';
import { FORMER_REGISTRATIONS, SESSION_ID } from '@bank/communication/push/push-keys';
import { log } from '@bank/core/diagnostics/log';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { AppLife } from '@bank/device/app-life';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { followTaps, loadPushService } from './tapped-messages';
import { limitUpdateCheck } from './update-check-limit';

/** What only a phone does from its start, before anybody has signed in. */
export function start(injector: Injector): void {
  limitUpdateCheck(injector);
  const forgetSession = () => void injector.get(PhonePreferences).remove(SESSION_ID).catch(log);
  // The session of an earlier run has ended with it.
  forgetSession();
  followTaps(injector);
  removeFormerRegistrations(injector);
  runInInjectionContext(injector, () => {
    onSessionEnd(forgetSession);
    onSessionEnd(
      () => void loadPushService(injector).then((push) => push.signOut(), log),
      'client',
    );
  });
}

/** A client may have left without a connection: the provider hears of it as soon as it can. */
function removeFormerRegistrations(injector: Injector): void {
  merge(injector.get(AppLife).resume$, fromEvent(window, 'online'))
    .pipe(
      startWith(null),
      switchMap(() => injector.get(PhonePreferences).get(FORMER_REGISTRATIONS)),
      filter(Boolean),
      switchMap(() => loadPushService(injector)),
      takeUntilDestroyed(injector.get(DestroyRef)),
    )
    .subscribe({ next: (push) => push.removeFormer(), error: log });
}
