import {
  Component,
  computed,
  effect,
  inject,
  InjectionToken,
  input,
  linkedSignal,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { isWithoutPointer } from '@bank/core/utils/events';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';

const SLIDE_TIME = 10_000;
/** A touch that lasts so long only holds the slide. */
const HOLD_TIME = 300;

/**
 * Who turns the slides by keys or a screen reader can't hold one, and reads as long as they need.
 * All players share it: each story has one of its own.
 */
const TURNED_BY_KEYS = new InjectionToken('TURNED_BY_KEYS', { factory: () => signal(false) });

/**
 * Plays a series of slides; its content draws the one at `index`. A timer drives it and the styles
 * only draw, so a slide lasts as long without animations.
 */
@Component({
  selector: 'slide-player',
  imports: [LoaderComponent, SvgComponent],
  templateUrl: './slide-player.html',
  styleUrl: './slide-player.scss',
  host: { '(contextmenu)': '$event.preventDefault()' },
  encapsulation: ViewEncapsulation.None,
})
export class SlidePlayerComponent {
  /** For each slide, the addresses of the pictures that it waits for. */
  readonly pictures = input.required<readonly (string | undefined)[][]>();
  /** When it plays again, its slide begins anew. */
  readonly isPlaying = input(true);
  /** The slide stands still under the loader. */
  readonly sharedLoading = input(false);
  /** A step back from the first slide is told as `before`; otherwise that slide begins anew. */
  readonly hasBefore = input(false);

  readonly before = output();
  /** The last slide is over. */
  readonly ended = output();
  readonly closed = output();

  readonly index = signal(0);

  private readonly _loaded = signal<readonly string[]>([]);
  private readonly _isHeld = signal(false);
  private readonly _isTurnedByKeys = inject(TURNED_BY_KEYS);
  private _heldSince = 0;

  /** Turns over at each restart, which makes the styles draw the fill from its beginning. */
  protected readonly isRestarted = signal(false);
  protected readonly isWaiting = computed(
    () =>
      this.sharedLoading() ||
      this.pictures()[this.index()].some((one) => one && !this._loaded().includes(one)),
  );
  protected readonly isPaused = computed(
    () => this.isWaiting() || this._isHeld() || this._isTurnedByKeys(),
  );

  /** What is left of the present showing of a slide. */
  private readonly _showing = linkedSignal({
    source: () => [this.index(), this.isPlaying(), this.isRestarted()],
    computation: () => ({ timeLeft: SLIDE_TIME }),
  });

  constructor() {
    effect((onCleanup) => {
      const showing = this._showing();
      if (!this.isPlaying() || this.isPaused()) return;
      const since = Date.now();
      const timer = setTimeout(() => this.next(), showing.timeLeft);
      onCleanup(() => {
        clearTimeout(timer);
        showing.timeLeft -= Date.now() - since;
      });
    });
  }

  /** A picture has come, or never will. */
  slideLoaded(address: string): void {
    this._loaded.update((loaded) => [...loaded, address]);
  }

  protected start(touch: Event): void {
    this._heldSince = touch.timeStamp;
    this._isHeld.set(true);
  }

  protected end(): void {
    this._isHeld.set(false);
  }

  protected toDirection(direction: 'previous' | 'next', click: MouseEvent): void {
    // The slider around the player takes back the click that ends a swipe.
    if (click.defaultPrevented) return;
    const isByKeyboard = isWithoutPointer(click);
    this._isTurnedByKeys.set(isByKeyboard);
    // By the events' own clock: a busy phone hears of a short tap late.
    if (isByKeyboard || click.timeStamp - this._heldSince < HOLD_TIME) this[direction]();
  }

  protected next(): void {
    if (this.index() < this.pictures().length - 1) this.index.update((index) => index + 1);
    else this.ended.emit();
  }

  protected previous(): void {
    if (this.index() > 0) this.index.update((index) => index - 1);
    else if (this.hasBefore()) this.before.emit();
    else this.isRestarted.update((was) => !was);
  }
}
