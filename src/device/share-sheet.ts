import { Service } from '@angular/core';
import { PhoneFile } from './files';

export interface Shared {
  message?: string;
  subject?: string;
  /** One that `Files` has written. */
  file?: PhoneFile;
}

/** The phone's list of applications to which the client can pass something on. */
@Service({ factory: () => new BrowserShareSheet() })
export abstract class ShareSheet {
  abstract readonly isAvailable: boolean;
  /** Answers when the sheet has closed: false when the client chose nothing. */
  abstract share(shared: Shared): Promise<boolean>;
}

/** Browsers on phones have the sheet; most others don't. */
class BrowserShareSheet extends ShareSheet {
  readonly isAvailable = 'share' in navigator;

  async share({ message, subject, file }: Shared): Promise<boolean> {
    const content = file && (await (await fetch(file.nativeURL)).blob());
    const files = content && [new File([content], file.name, { type: content.type })];
    try {
      await navigator.share({ text: message, title: subject, files });
      return true;
    } catch (error) {
      if (error instanceof DOMException && error.name === 'AbortError') return false;
      throw error;
    }
  }
}
