import { Service, signal } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';

/** What the client has typed into the chat and not sent yet: a tapped message may end the page. */
@Service()
export class ChatDraft {
  text = signal('');

  constructor() {
    // Another one: what the former client's page still writes is read by nobody.
    onSessionEnd(() => (this.text = signal('')));
  }
}
