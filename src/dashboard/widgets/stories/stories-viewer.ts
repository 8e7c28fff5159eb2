/*
 * Lays each story on a slide of a Swiper cube and keeps the signals in step with it. `initialize`
 * sets the stories and the first page, and the slider starts once they are drawn. Later turns, by
 * finger or by a story's outputs, go through Swiper, whose `transitionStart` leads to `_turnTo`,
 * where the page and the seen stories are recorded. Every way to the end meets in
 * `sendOutSideViewedStories`, which submits once.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import Swiper from 'swiper';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { DeviceFacts } from '@bank/device/device-facts';
import { StoryId } from '../../model/story-model';
import { PlayedStory, PlayStatus, SlidesComponent } from './slides';
import { StoriesSlideOptions } from './stories-slide-options';

/** Plays stories one after another on the faces of a cube. At its end it submits those that were reached. */
@Component({
  selector: 'stories-viewer',
  imports: [SlidesComponent],
  template: `
    <div #cube class="swiper" [class.stories-perspective-mobile]="isMobile">
      <div class="swiper-wrapper">
        @for (story of modelStories(); track $index) {
          <div class="swiper-slide">
            <slides
              [model]="story"
              [statusShowing]="statusPlaying()[$index]"
              [attr.inert]="$index === page() ? null : ''"
              (nextStories)="nextStories()"
              (previousStories)="previousStories()"
              (closeAction)="sendOutSideViewedStories()"
            />
          </div>
        }
      </div>
    </div>
  `,
  styleUrl: './stories-viewer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StoriesViewerComponent extends ModalComponentBase<string[]> {
  protected readonly modelStories = signal<readonly PlayedStory[]>([]);
  protected readonly page = signal(0);
  protected readonly isMobile = inject(DeviceFacts).isPhone;
  /**
   * In the order of `modelStories`, since the template reads it by `$index`. At most one entry has
   * `currentShow`, and none has it once the viewing has ended.
   */
  protected readonly statusPlaying = computed(() =>
    this.modelStories().map(({ storyId }, indexOfStory): PlayStatus => ({
      indexOfStory,
      storyId,
      currentShow: indexOfStory === this.page() && !this._hasEnded(),
    })),
  );

  private readonly _cube = viewChild.required<ElementRef<HTMLElement>>('cube');
  private readonly _injector = inject(Injector);
  private readonly _hasEnded = signal(false);
  /**
   * A set, so a story that is returned to is submitted once, in the order of first visits.
   */
  private readonly _seen = new Set<StoryId>();
  private _options = { closeModalEndOfRange: true };
  private _slider?: Swiper;

  constructor() {
    super();
    // The slider is missing if the component goes before its first render, hence the optional
    // call.
    inject(DestroyRef).onDestroy(() => this._slider?.destroy());
  }

  /** At least one story. */
  override initialize(stories: readonly PlayedStory[]): void {
    this.modelStories.set(stories);
    // Must follow the setting of the stories, because `_turnTo` reads the story at that index. It
    // also counts the first story as seen before any turn.
    this._turnTo(0);
    // Swiper takes its slides from the DOM, so it has to wait until the template has drawn them.
    afterNextRender(() => this._startSlider(), { injector: this._injector });
  }

  /** `closeModalEndOfRange`: a swipe beyond the first or the last story ends the viewing. */
  setOption(options: { closeModalEndOfRange: boolean }): void {
    this._options = options;
  }

  protected nextStories(): void {
    // The page isn't changed here: it follows from `transitionStart`, so a button and a swipe take
    // the same path.
    if (this._isOnLastPage) this.sendOutSideViewedStories();
    else this._slider?.slideTo(this.page() + 1);
  }

  protected previousStories(): void {
    this._slider?.slideTo(this.page() - 1);
  }

  protected sendOutSideViewedStories(): void {
    // A drag calls this again with every further move, and a second submit must not follow the
    // first.
    if (this._hasEnded()) return;
    this._hasEnded.set(true);
    this.submit.next([...this._seen].map(String));
  }

  private get _isOnLastPage(): boolean {
    return this.page() === this.modelStories().length - 1;
  }

  private _startSlider(): void {
    const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
    this._slider = new Swiper(this._cube().nativeElement, {
      ...StoriesSlideOptions,
      speed: isStill ? 0 : 280,
      on: {
        // `activeIndex` is already the new one here, so the next story becomes current while the
        // cube is still turning.
        transitionStart: ({ activeIndex }) => this._turnTo(activeIndex),
        sliderMove: (slider) => this._slideDrag(slider),
      },
    });
  }

  private _turnTo(page: number): void {
    this.page.set(page);
    this._seen.add(this.modelStories()[page].storyId);
  }

  private _slideDrag({ touches, progress }: Swiper): void {
    if (!this._options.closeModalEndOfRange) return;
    // Counted from where the finger came down: one that goes there and back leaves nothing.
    const way = touches.currentX - touches.startX;
    // `progress` is 0 at the first story and 1 at the last, and `way` is positive to the right. On
    // page 0, a finger that goes from 100 to 140 gives 40 and ends the viewing; on the last of
    // three stories, from 200 to 150 gives -50 and ends it too.
    const isBeforeFirst = this.page() === 0 && progress === 0 && way > 0;
    const isPastLast = this.page() > 0 && this._isOnLastPage && progress === 1 && way < 0;
    if (isBeforeFirst || isPastLast) this.sendOutSideViewedStories();
  }
}
