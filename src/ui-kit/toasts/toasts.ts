/*
 * Draws the toast that the service publishes and takes it down again by timer, close button, swipe
 * or a call to close all. The list in the signal holds one toast at most: _show replaces it, while
 * close and the session events empty it. A standing attention toast makes _show ignore newcomers,
 * so the list has to be emptied before another can appear.
 */
import { Component, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { SvgComponent } from '../icon/svg';
import { Toast, ToastsService, ToastType } from './toasts.service';
import { ToastsSwipeComponent } from './toasts-swipe';

const SHOWN_FOR = 3000;

/** Shows one toast at a time, above everything else. */
@Component({
  selector: 'tv-toasts',
  imports: [SvgComponent, ToastsSwipeComponent],
  template: `
    <div class="toasts" role="status" aria-live="polite">
      @for (toast of toasts(); track toast) {
        <tv-toasts-swipe class="toast" animate.leave="toast_leaving" (deleteToast)="close($index)">
          <div swipe [class]="'toast__content toast__content_' + (toast.type ?? '')">
            <span class="toast__text">{{ toast.text }}</span>
            <button type="button" class="toast__close" aria-label="Закрыть" (click)="close($index)">
              <tv-svg class="toast__close-icon" iconPath="sprite.svg#x_medium" without-hover />
            </button>
          </div>
        </tv-toasts-swipe>
      }
    </div>
  `,
  styleUrl: './toasts.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ToastsComponent {
  protected readonly toasts = signal<readonly Toast[]>([]);
  /**
   * Runs for a plain toast only. It is stopped before each replacement, or the old timer would
   * close the new toast early.
   */
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    const service = inject(ToastsService);
    const events = inject(GlobalEventService);
    // The bus replays its latest value on subscription: null at first, which _show skips, or a
    // toast published before this component existed.
    service
      .toastBus()
      .pipe(takeUntilDestroyed())
      .subscribe((toast) => this._show(toast));
    // The service's closeAll gets here synchronously, so a toast published right after it finds
    // the list empty.
    merge(events.onUnauthorization(), events.onUnknownSession(), service.onCloseAll())
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.toasts.set([]));
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  close(index: number): void {
    clearTimeout(this._timer);
    this.toasts.update((toasts) => toasts.filter((_, place) => place !== index));
  }

  private _show(toast: Toast | null): void {
    if (!toast || this.toasts().at(-1)?.type === ToastType.attention) return;
    clearTimeout(this._timer);
    this.toasts.set([toast]);
    if (toast.type !== ToastType.attention) {
      this._timer = setTimeout(() => this.close(0), SHOWN_FOR);
    }
  }
}
