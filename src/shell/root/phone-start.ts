import { Injector, runInInjectionContext } from '@angular/core';
import { SESSION_ID } from '@bank/communication/push/push-keys';
import { log } from '@bank/core/diagnostics/log';
import { onSessionEnd } from '@bank/core/reactive/session-end';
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
  runInInjectionContext(injector, () => {
    onSessionEnd(forgetSession);
    onSessionEnd(
      () => void loadPushService(injector).then((push) => push.signOut(), log),
      'client',
    );
  });
}
