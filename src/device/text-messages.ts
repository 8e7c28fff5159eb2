import { Service } from '@angular/core';

/** The phone's own application for text messages. */
@Service({ factory: () => new BrowserTextMessages() })
export abstract class TextMessages {
  /**
   * Opens it with a message that is ready to be sent, and answers whether the system has taken it over:
   * what becomes of the message stays between the client and that application.
   */
  abstract write(phone: string, text: string): Promise<boolean>;
}

/** One phone's system wants "?" before the text and the other "&": both take both. */
export function smsAddress(phone: string, text: string): string {
  return `sms:${phone.replace(/[^\d+]/g, '')}?&body=${encodeURIComponent(text)}`;
}

class BrowserTextMessages extends TextMessages {
  async write(phone: string, text: string): Promise<boolean> {
    const link = document.createElement('a');
    link.href = smsAddress(phone, text);
    link.click();
    return true;
  }
}
