import { Service } from '@angular/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';

export enum ToastType {
  info = 'info',
  attention = 'attention',
}

export interface Toast {
  text: string;
  /** Plain toasts have none and hide themselves; attention toasts wait for the client. */
  type?: ToastType;
}

/** Short messages at the top of the screen. */
@Service()
export class ToastsService {
  private readonly _toasts = new BehaviorSubject<Toast | null>(null);
  private readonly _closeAll = new Subject<void>();

  showToast(text: string): void {
    this._toasts.next({ text });
  }

  /** Stays until the client closes it; other toasts are lost meanwhile. */
  showAttentionToast(text: string): void {
    this._toasts.next({ text, type: ToastType.attention });
  }

  /** For what became of an order: an older toast that the client has left standing gives way to it. */
  showOutcomeToast(text: string): void {
    this.closeAll();
    this.showAttentionToast(text);
  }

  /** Every published toast, for a new listener the latest one first. */
  toastBus(): Observable<Toast | null> {
    return this._toasts;
  }

  closeAll(): void {
    this._closeAll.next();
  }

  onCloseAll(): Observable<void> {
    return this._closeAll;
  }
}
