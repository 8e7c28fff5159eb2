import { PluginListenerHandle, registerPlugin } from '@capacitor/core';
import { catchError, map, NEVER } from 'rxjs';
import { IncomingSms } from '../incoming-sms';
import { pluginEvents } from './plugin-events';

/** No kept-up plugin does this: the native half is the project's own, registered under this name. */
interface IncomingSmsPlugin {
  /** The phone watches for messages while there is a listener. */
  addListener(
    event: 'message',
    tell: (sms: { body: string }) => void,
  ): Promise<PluginListenerHandle>;
}

const plugin = registerPlugin<IncomingSmsPlugin>('IncomingSms');

export class NativeIncomingSms extends IncomingSms {
  readonly text$ = pluginEvents<{ body: string }>((tell) =>
    plugin.addListener('message', tell),
  ).pipe(
    map(({ body }) => body),
    catchError(() => NEVER),
  );
}
