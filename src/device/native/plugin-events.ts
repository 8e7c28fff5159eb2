import type { PluginListenerHandle } from '@capacitor/core';
import { Observable, share } from 'rxjs';

/** The events of a plugin as a stream; the plugin is listened to only while somebody listens here. */
export function pluginEvents<Event>(
  listen: (tell: (event: Event) => void) => Promise<PluginListenerHandle>,
): Observable<Event> {
  return new Observable<Event>((listener) => {
    const listening = listen((event) => listener.next(event));
    listening.catch((error: unknown) => listener.error(error));
    return () => void listening.then((handle) => handle.remove()).catch(() => undefined);
  }).pipe(share());
}
