import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, from, interval, map, switchMap, take } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { GrabberDirective } from '../picture-sheet/grabber.directive';
import { ResizableDirective } from '../picture-sheet/resizable.directive';

export interface Notice {
  /** Both are markup. */
  title?: string;
  info?: string;
  /** A data address. */
  logoBase64?: string;
  bgColor?: string;
}

/** What `data-action` may ask for in a notice's text. */
export enum NoticeActionType {
  LOYALTY_RULES = 'loyalty-rules',
}

/** A taller notice gets a grabber. */
const TALLEST_PLAIN = 1000;

/** A notice of the bank. It has no buttons: it is opened with the container's cross inside. */
@Component({
  selector: 'notice-modal',
  imports: [GrabberDirective, ResizableDirective, SanitizeHtmlPipe],
  templateUrl: './notice-modal.html',
  styleUrl: './notice-modal.scss',
  host: { '(click)': 'handleClickAction($event)' },
  encapsulation: ViewEncapsulation.None,
})
export class NoticeModalComponent extends ModalComponentBase {
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  private readonly _life = inject(DestroyRef);

  protected readonly notice = signal<Notice>({});
  protected readonly fullSize = signal(false);
  protected readonly isFullWidth = computed(
    () => !!this.notice().logoBase64?.split(';')[0].includes('png'),
  );

  constructor() {
    super();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // It has a height only once its frame has been opened.
    interval(10)
      .pipe(
        map(() => host.scrollHeight),
        filter(Boolean),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe((height) => this.fullSize.set(height > TALLEST_PLAIN));
  }

  override initialize(notice: Notice): void {
    this.notice.set(notice);
  }

  protected handleClickAction(event: Event): void {
    const mark = (event.target as Element).closest<HTMLElement>('[data-action], [data-link]');
    const { action, link } = mark?.dataset ?? {};
    if (action === NoticeActionType.LOYALTY_RULES) this._toRules();
    else if (link) this._links.checkLinkAndOpen(link);
    else return;
    event.preventDefault();
  }

  private _toRules(): void {
    from(import('@bank/loyalty/additional-info-faq.service'))
      .pipe(
        switchMap((file) => this._injector.get(file.AdditionalInfoFaqService).getPolicyInfo()),
        takeUntilDestroyed(this._life),
      )
      .subscribe({
        next: ({ url }) => this._links.checkLinkAndOpen(url),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
