import {
  afterEveryRender,
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SvgComponent } from '../icon/svg';

/** How near the end of the page counts as its end, in px. */
const EPSILON = 40;
const SCROLL_TIME = 300;

/** A round button that leads to the end of a long page, shown until that end is in view. */
@Component({
  selector: 'scroll-button',
  imports: [SvgComponent],
  template: `
    @if (showButton()) {
      <button type="button" class="scroll-button" aria-label="К концу страницы" (click)="scroll()">
        <tv-svg iconPath="sprite.svg#arrow_down" />
      </button>
    }
  `,
  styleUrl: './scroll-button.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ScrollButtonComponent {
  /** An element at the end of the page. */
  readonly anchor = input<HTMLElement | null>();
  /** The page's scrollable area, set to report its scrolling. */
  readonly content = input<IonContent | null>();

  protected readonly showButton = signal(true);
  private readonly _scroller = signal<HTMLElement | null>(null);

  constructor() {
    const follow = (): void => this._follow();
    // Scrolling of any area around the anchor counts, so it is heard on its way down.
    window.addEventListener('scroll', follow, { capture: true, passive: true });
    inject(DestroyRef).onDestroy(() => window.removeEventListener('scroll', follow, true));
    effect(() => {
      const area = this.content() ?? this.anchor()?.closest('ion-content');
      untracked(() => this._scroller.set(null));
      void area?.getScrollElement().then((scroller) => this._scroller.set(scroller));
    });
    effect((onCleanup) => {
      const scroller = this._scroller();
      if (!scroller) return;
      // The toolkit's area keeps its scroll events to itself.
      scroller.addEventListener('scroll', follow, { passive: true });
      // The phone's keyboard takes from it, and the page on it grows and shrinks, without a change
      // of the view.
      const size = new ResizeObserver(follow);
      const page = scroller.querySelector('slot')?.assignedElements() ?? [];
      for (const part of [scroller, ...page]) size.observe(part);
      onCleanup(() => {
        scroller.removeEventListener('scroll', follow);
        size.disconnect();
      });
    });
    afterEveryRender({ read: follow });
  }

  protected scroll(): void {
    this.anchor()?.scrollIntoView({ behavior: 'smooth' });
    void this.content()?.scrollToBottom(SCROLL_TIME);
  }

  /** With both an anchor and an area the anchor decides. */
  private _follow(): void {
    const anchor = this.anchor();
    const scroller = this._scroller();
    if (anchor) {
      const bottom = anchor.getBoundingClientRect().bottom;
      this.showButton.set(bottom > window.innerHeight + EPSILON);
    } else if (scroller) {
      const rest = scroller.scrollHeight - scroller.clientHeight - scroller.scrollTop;
      this.showButton.set(rest >= EPSILON);
    }
  }
}
