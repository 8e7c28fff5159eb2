import { Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';

/** Text messages that arrive while somebody listens, for filling in one-time codes. */
@Service({ factory: () => new BrowserIncomingSms() })
export abstract class IncomingSms {
  /** The text of each message. A phone that doesn't let messages be read stays silent. */
  abstract readonly text$: Observable<string>;
}

class BrowserIncomingSms extends IncomingSms {
  readonly text$ = NEVER;
}
