import { App } from '@capacitor/app';
import { map } from 'rxjs';
import { AppLife } from '../app-life';
import { deepLink, DeepLinks } from '../deep-links';
import { pluginEvents } from './plugin-events';

export class NativeAppLife extends AppLife {
  readonly pause$ = pluginEvents<void>((tell) => App.addListener('pause', tell));
  readonly resume$ = pluginEvents<void>((tell) => App.addListener('resume', tell));
  readonly backButton$ = pluginEvents<unknown>((tell) => App.addListener('backButton', tell)).pipe(
    map(() => undefined),
  );

  exit(): void {
    // An iPhone refuses: only the client ends an application there.
    App.exitApp().catch(() => undefined);
  }
}

export class NativeDeepLinks extends DeepLinks {
  /** The link that started the application waits for the first listener. */
  readonly links$ = pluginEvents<{ url: string }>((tell) =>
    App.addListener('appUrlOpen', tell),
  ).pipe(map(({ url }) => deepLink(url)));
}
