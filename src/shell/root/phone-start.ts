import { Injector, runInInjectionContext } from '@angular/core';
import { SESSION_ID } from '@bank/communication/push/push-keys';
import { log } from '@bank/core/diagnostics/log';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { CUT_OFF } from '@bank/operations/cut-off-order';
import { followTaps, loadPushService } from './tapped-messages';
import { limitUpdateCheck } from './update-check-limit';

/** What only a phone does from its start, before anybody has signed in. */
export function start(injector: Injector): void {
  limitUpdateCheck(injector);
  const forget = (key: string) => void injector.get(PhonePreferences).remove(key).catch(log);
  const forgetSession = () => forget(SESSION_ID);
  // The session of an earlier run has ended with it.
  forgetSession();
  followTaps(injector);
  runInInjectionContext(injector, () => {
    onSessionEnd(forgetSession);
    onSessionEnd(
      () => void loadPushService(injector).then((push) => push.signOut(), log),
      'client',
    );
    onSessionEnd(() => forget(CUT_OFF), 'client');
  });
}
