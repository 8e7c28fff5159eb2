import { Component, computed, DestroyRef, effect, ElementRef, inject, input } from '@angular/core';
import { output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { defer, finalize, Observable } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { readAdPath } from '@bank/core/links/ad-path';
import { checkLink } from '@bank/core/links/check-link';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { dayHeading } from '../../feeds/feed-dates';
import { AdLinkService } from '../../links/ad-link.service';
import { cabinetPath, LOYALTY } from '../../links/cabinet-path';
import { PushButton, PushHistoryMessage } from '../../push/push-history';

/** A message of a feed. */
@Component({
  selector: 'chats-item',
  imports: [SanitizeHtmlPipe, UiButtonComponent],
  template: `
    @if (showDate()) {
      <h2 class="chats-item__day">{{ day() }}</h2>
    }
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- its links take the keys -->
    <article class="chats-item__card" (click)="followLink($event)">
      <div class="chats-item__head">
        <h3 [innerHTML]="model().title | sanitizeHtml"></h3>
        <span>{{ model().time }}</span>
      </div>
      <div
        #body
        class="chats-item__body"
        [class.is-cut]="!isOpen()"
        [innerHTML]="model().body | sanitizeHtml"
      ></div>
      @if (overflows() && !isOpen()) {
        <button type="button" class="chats-item__more" (click)="isOpen.set(true)">
          Показать всё
        </button>
      }
      @if (model().picture; as picture) {
        <img alt="" [src]="picture" />
      }
      @for (button of model().buttons; track $index) {
        <tv-ui-button
          type="secondary"
          fullSize
          [model]="{ Title: button.title }"
          (onClick)="press(button)"
        />
      }
    </article>
  `,
  host: { class: 'chats-item' },
})
export class ChatsItemComponent {
  readonly model = input.required<PushHistoryMessage>();
  readonly showDate = input(false);
  readonly loadingStart = output();
  readonly loadingFinished = output();

  protected readonly day = computed(() => dayHeading(this.model().date));
  protected readonly overflows = signal(false);
  protected readonly isOpen = signal(false);
  private readonly _body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _adLinks = inject(AdLinkService);
  private readonly _router = inject(Router);
  private readonly _destroyed = inject(DestroyRef);

  constructor() {
    // A page that is still coming in has no size yet.
    effect((onCleanup) => {
      if (typeof ResizeObserver === 'undefined') return;
      const body = this._body().nativeElement;
      const watch = new ResizeObserver(() =>
        this.overflows.set(
          body.scrollHeight > body.clientHeight || body.scrollWidth > body.clientWidth,
        ),
      );
      watch.observe(body);
      onCleanup(() => watch.disconnect());
    });
  }

  protected press({ actionType, url }: PushButton): void {
    if (actionType === 'out') return this._open(url);
    if (!url?.includes('adPath')) return;
    const path = readAdPath(url);
    const opening$: Observable<unknown> =
      path === LOYALTY
        ? this._adLinks.openLoyaltyInPlace()
        : defer(() => this._router.navigateByUrl(cabinetPath(path)));
    this.loadingStart.emit();
    opening$
      .pipe(
        takeUntilDestroyed(this._destroyed),
        finalize(() => this._destroyed.destroyed || this.loadingFinished.emit()),
      )
      .subscribe({ error: log });
  }

  /** The web view itself follows no link to a page. */
  protected followLink(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href');
    if (!address || checkLink(address)?.kind === 'app') return;
    event.preventDefault();
    this._open(address);
  }

  private _open(url: string): void {
    this._links.checkLinkAndOpen(checkLink(url)?.kind === 'page' ? cabinetPath(url) : url);
  }
}
