/*
 * Shows a web page in a sandboxed frame, covered by a loader until the page has loaded. initialize
 * asks the cleaner for a frame address: a result is bound to the frame, while an empty one ends in
 * _fail, as a frame error does. The error is drawn in place of the frame, even when an address is
 * set.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { SafeResourceUrl } from '@angular/platform-browser';
import { log } from '@bank/core/diagnostics/log';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AlertComponent } from '../alerts/alert';
import { LoaderComponent } from '../loader/loader';

/** A web page inside the application. It can neither lead the application elsewhere nor reach into it. */
@Component({
  selector: 'iframe-modal',
  imports: [AlertComponent, LoaderComponent],
  template: `
    @if (loading()) {
      <div class="iframe-modal__cover"><loader [loading]="true" typeBg="transparent" /></div>
    }
    @if (authError()) {
      <tv-alert
        class="iframe-modal__error"
        type="error"
        withIcon
        [disabledParts]="['Header', 'Aside']"
      >
        Что-то пошло не так. Попробуйте позже.
      </tv-alert>
    } @else if (url()) {
      <iframe
        class="iframe-modal__page"
        title="Веб-страница"
        sandbox="allow-scripts allow-same-origin allow-forms allow-popups allow-downloads"
        referrerpolicy="no-referrer"
        [src]="url()"
        (load)="onLoad($event)"
        (error)="onError($event)"
      ></iframe>
    }
  `,
  styleUrl: './iframe-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class IframeModalComponent extends ModalComponentBase<void> {
  /**
   * Angular accepts a bound iframe src only as a SafeResourceUrl, so the cleaner's result is kept
   * and not the string.
   */
  protected readonly url = signal<SafeResourceUrl | null>(null);
  /**
   * True from the start, so the loader covers the dialog before any address has arrived.
   */
  protected readonly loading = signal(true);
  protected readonly authError = signal(false);
  private readonly _cleaner = inject(MarkupCleaner);

  /** Only web pages are shown. */
  override initialize(url: string): void {
    this.url.set(this._cleaner.frameAddress(url));
    if (!this.url()) this._fail();
  }

  protected onLoad({ target }: Event): void {
    // In a frame that stands already, the empty page before the first address loads, too.
    if ((target as Element).hasAttribute('src')) this.loading.set(false);
  }

  protected onError(event: Event): void {
    // The log gets the event's type, not the address.
    log('A page could not be framed', event.type);
    this._fail();
  }

  /**
   * The error removes the frame, so no load event would follow to take the loader away; it is done
   * here.
   */
  private _fail(): void {
    this.authError.set(true);
    this.loading.set(false);
  }
}
