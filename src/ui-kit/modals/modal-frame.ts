import {
  afterNextRender,
  computed,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { PartsDirective } from '@bank/core/modal/parts.directive';
import { Layer, LayerHeight, Layers } from '@bank/core/navigation/layers';
import { Phases } from '../motion/phases';
import { focusFrame, returnFocus } from './focus-return';
import { LayerSpotDirective } from './layer-spot.directive';
import { nameByTitle } from './name-by-title';

/** Whether the client closed a frame with its own controls or by going back. */
export type FrameClose = 'control' | 'back';

/** What every frame over the page shares: its phases, its place among the layers and the keyboard's focus. */
@Directive()
export abstract class ModalFrame extends PartsDirective implements Layer {
  readonly visible = model(false);
  /** A tap beside the frame does not close it. */
  readonly offOverlayClose = input(false);
  /** The client closed the frame. */
  readonly onClose = output<FrameClose>();
  /** The frame has faded out, whoever closed it. */
  readonly onComplete = output<void>();

  /** False leaves the step back to the application. */
  closesOnBack = true;

  protected readonly phases = new Phases(() => this.onComplete.emit());
  protected readonly phase = this.phases.phase;
  /**
   * Something lies above it: it takes no input then. On its way out only its panel takes none: the
   * rest keeps the second half of a double tap from the button beneath, which may send an order.
   */
  protected readonly isCovered = computed(
    () => this.phase() !== 'closing' && this._layers.top() !== this,
  );
  protected readonly frame = viewChild<ElementRef<HTMLElement>>('frame');
  protected readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  protected readonly spot = inject(LayerSpotDirective, { optional: true });
  private readonly _layers = inject(Layers);
  private readonly _injector = inject(Injector);
  private _isShown = false;

  constructor() {
    super();
    effect(() => {
      const visible = this.visible();
      untracked(() => (visible ? this.show() : this.hide()));
    });
    effect(() => {
      // Content that came during the opening may have brought the title.
      const panel = this.phase() === 'open' && this.panel();
      if (panel) nameByTitle(panel.nativeElement);
    });
    inject(DestroyRef).onDestroy(() => {
      this.phases.stop();
      if (this._isShown) this._free();
    });
  }

  get height(): LayerHeight {
    return this.spot?.height() ?? LayerHeight.Page;
  }

  /** Closes as the client does. Taps are heeded only once the frame stands still, so that a second tap on its opener does not close it. */
  close(event: Event | null, overlay = false): void {
    event?.preventDefault();
    event?.stopPropagation();
    if (this.phase() !== 'open' || (overlay && this.offOverlayClose())) return;
    this._leave('control');
  }

  goBack(): boolean {
    if (!this.closesOnBack) return false;
    this._leave('back');
    return true;
  }

  show(): void {
    if (this._isShown) return;
    this._isShown = true;
    this.visible.set(true);
    const from = document.activeElement;
    this._layers.add(this);
    this.phases.open();
    this._introduce(from);
  }

  /** An open frame has got other content, which must not take a tap that was meant for the former. */
  renew(): void {
    if (!this._isShown) return;
    this.phases.reopen();
    this._introduce();
  }

  /** Closes without telling the client's close. */
  hide(): void {
    if (!this._isShown) return;
    this._isShown = false;
    this.visible.set(false);
    this.phases.close();
    this._free();
  }

  /** Names the frame by its content, once that is drawn, and moves focus into it. */
  private _introduce(from?: Element | null): void {
    afterNextRender(
      () => {
        const [frame, panel] = [this.frame(), this.panel()];
        if (!frame || !panel) return;
        nameByTitle(panel.nativeElement);
        focusFrame(frame.nativeElement, panel.nativeElement, from);
      },
      { injector: this._injector },
    );
  }

  /** Gives the screen back to what lies below. */
  private _free(): void {
    this._layers.remove(this);
    const frame = this.frame()?.nativeElement;
    // The page below takes focus again only after it has been drawn as free.
    if (frame) setTimeout(() => returnFocus(frame));
  }

  private _leave(how: FrameClose): void {
    this.hide();
    this.onClose.emit(how);
  }
}
