import { Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';

export interface PushMessage {
  title: string;
  /** The text that the client reads. */
  message: string;
  additionalData: {
    /** The client tapped the message. */
    tap?: boolean;
    pass_through_link?: string;
  };
}

/** Messages that the bank sends to this phone. */
@Service({ factory: () => new BrowserPushMessages() })
export abstract class PushMessages {
  /** Every message that arrives or is tapped while the application runs, and the tap that started it. */
  abstract readonly message$: Observable<PushMessage>;
  /** Whether the client allows notifications for the application. */
  abstract isAllowed(): Promise<boolean>;
  /** Registers the phone, asking the client when needed, and answers the identifier to send messages to. */
  abstract register(): Promise<string>;
  abstract unregister(): Promise<void>;
  /** The identifiers of the messages that the notification area still shows. */
  abstract shown(): Promise<string[]>;
  abstract removeShown(ids: readonly string[]): Promise<void>;
}

class BrowserPushMessages extends PushMessages {
  readonly message$ = NEVER;

  async isAllowed(): Promise<boolean> {
    return false;
  }

  register(): Promise<never> {
    return Promise.reject(new Error('A browser gets no push messages'));
  }

  async unregister(): Promise<void> {}

  async shown(): Promise<string[]> {
    return [];
  }

  async removeShown(): Promise<void> {}
}
