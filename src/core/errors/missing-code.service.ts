import { inject, Service } from '@angular/core';
import { ModalService } from '../modal/modal.service';

/** How the browsers word a script that `import()` could not fetch. */
export const isMissingCode = (error: unknown): boolean =>
  error instanceof TypeError && /dynamically imported|module script|MIME type/.test(error.message);

/** Answers a tap whose code, loaded on first use, has not arrived. */
@Service()
export class MissingCode {
  /** Whoever waits for what a page that is opened anew would never learn, such as an order's outcome. */
  readonly waiting = new Set<object>();

  private readonly _modals = inject(ModalService);
  private _wasTold = false;

  /** Some browsers never ask again for a script that they once failed to get: the next try opens `url` anew. */
  tell(url?: string): void {
    if (!this._wasTold || !navigator.onLine || this.waiting.size) {
      this._wasTold = true;
      this._modals.showError('Проверьте подключение к интернету и попробуйте ещё раз.');
    } else if (url) {
      location.assign(url);
    } else {
      location.reload();
    }
  }
}
