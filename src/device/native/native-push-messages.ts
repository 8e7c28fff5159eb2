/*
 * Turns two events of the push plugin into one stream of messages, and its permission,
 * registration and notification calls into promises. Arrivals and taps both pass through
 * `readMessage`, so subscribers get one shape and tell a tap by its flag. `shown` and
 * `removeShown` both identify a notification by `idOf`, which is why the identifiers of the first
 * can be handed to the second.
 */
import { PushNotifications, PushNotificationSchema } from '@capacitor/push-notifications';
import { map, merge } from 'rxjs';
import { PushMessage, PushMessages } from '../push-messages';
import { pluginEvents } from './plugin-events';

export class NativePushMessages extends PushMessages {
  readonly message$ = merge(
    pluginEvents<PushNotificationSchema>((tell) =>
      PushNotifications.addListener('pushNotificationReceived', tell),
    ).pipe(map((notification) => readMessage(notification, false))),
    pluginEvents<{ notification: PushNotificationSchema }>((tell) =>
      PushNotifications.addListener('pushNotificationActionPerformed', tell),
    ).pipe(map(({ notification }) => readMessage(notification, true))),
  );

  constructor() {
    super();
    // An identifier that nobody listens to would wait for the next registration, and answer that
    // although the phone has dropped it since.
    PushNotifications.addListener('registration', () => undefined).catch(() => undefined);
  }

  async isAllowed(): Promise<boolean> {
    return (await PushNotifications.checkPermissions()).receive === 'granted';
  }

  async register(): Promise<string> {
    // The question comes first, so a refusal ends here with an error before any listener is added.
    const { receive } = await PushNotifications.requestPermissions();
    if (receive !== 'granted') throw new Error('The client allows no notifications');
    return new Promise((resolve, reject) => {
      const listening = [
        PushNotifications.addListener('registration', ({ value }) => settle(() => resolve(value))),
        PushNotifications.addListener('registrationError', ({ error }) =>
          settle(() => reject(new Error(error))),
        ),
      ];
      // Whichever event comes first removes both listeners, so repeated registrations don't pile
      // them up. The callbacks above may name `settle` before this line because they run only
      // later.
      const settle = (answer: () => void): void => {
        for (const handle of listening) void handle.then((listener) => listener.remove());
        answer();
      };
      // The identifier comes as an event, not as the result of `register()`. Both listeners must
      // stand before the call: the constructor's listener would take an earlier event, and this
      // promise would then never settle.
      Promise.all(listening)
        .then(() => PushNotifications.register())
        .catch(reject);
    });
  }

  unregister(): Promise<void> {
    return PushNotifications.unregister();
  }

  async shown(): Promise<string[]> {
    return (await PushNotifications.getDeliveredNotifications()).notifications.map(idOf);
  }

  async removeShown(ids: readonly string[]): Promise<void> {
    // The plugin removes whole notifications, not identifiers, so the current list is fetched
    // again and filtered. Identifiers no longer shown simply match nothing.
    const delivered = await PushNotifications.getDeliveredNotifications();
    const notifications = delivered.notifications.filter((one) => ids.includes(idOf(one)));
    await PushNotifications.removeDeliveredNotifications({ notifications });
  }
}

/** Android tells the messages of a push service apart by their tag. */
function idOf({ tag, id }: PushNotificationSchema): string {
  // A missing or empty tag falls back to the number as text: id 7 without a tag gives "7".
  return tag || String(id);
}

/** A tapped message may come without its texts, with the data that the bank sent along. */
function readMessage({ title, body, data }: PushNotificationSchema, tap: boolean): PushMessage {
  const sent = (data ?? {}) as Record<string, string | undefined>;
  return {
    title: title ?? sent['title'] ?? '',
    message: body ?? sent['message'] ?? sent['body'] ?? '',
    additionalData: { ...(tap && { tap }), pass_through_link: sent['pass_through_link'] },
  };
}
