import {
  Component,
  DestroyRef,
  DOCUMENT,
  effect,
  ElementRef,
  EmbeddedViewRef,
  inject,
  input,
  TemplateRef,
  untracked,
  viewChild,
  ViewContainerRef,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { CrossComponent } from '../icon/cross';
import { PageSheetSpot } from './layer-spot.directive';
import { ModalFrame } from './modal-frame';
import { SheetDragDirective } from './sheet-drag.directive';

/**
 * A bottom sheet in a screen's own markup: `visible` shows it, `[modal-layer-header]`,
 * `[modal-layer-body]` and `[modal-layer-footer]` fill it. It is drawn above header and tab bar.
 */
@Component({
  selector: 'modal-layer',
  imports: [CrossComponent, SheetDragDirective],
  template: `
    <ng-template #sheet>
      <div
        #frame
        class="modalContainer"
        [class.is-closing]="phase() === 'closing'"
        [attr.inert]="isCovered() ? '' : null"
      >
        <button
          type="button"
          class="modalOverlay"
          tabindex="-1"
          aria-hidden="true"
          (mousedown)="$event.preventDefault()"
          (click)="close($event)"
        ></button>
        <section
          #panel
          class="modal-layer"
          [class.modal-layer_no-full-size]="noFullSize()"
          [class.modal-layer_full-size]="fullSize()"
          [attr.inert]="phase() === 'closing' ? '' : null"
          role="dialog"
          aria-modal="true"
          tabindex="-1"
        >
          <header class="modal-layer__header" [sheetDrag]="panel" (dragged)="close(null)">
            <button
              type="button"
              class="modal-layer__close"
              aria-label="Закрыть"
              (click)="close($event)"
            >
              <svg tv-cross class="modal-layer__close-icon"></svg>
            </button>
            <ng-content select="[modal-layer-header]" />
          </header>
          <div class="modal-layer__body" [class.with-footer]="isPartEnabled('Footer')">
            <ng-content select="[modal-layer-body]" />
          </div>
          @if (isPartEnabled('Footer')) {
            <footer class="modal-layer__footer">
              <ng-content select="[modal-layer-footer]" />
            </footer>
          }
        </section>
      </div>
    </ng-template>
  `,
  styleUrl: './modal-layer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ModalLayerComponent extends ModalFrame {
  /** The sheet is as low as its content. */
  readonly noFullSize = input(false);
  /** The sheet fills the screen. */
  readonly fullSize = input(false);
  private readonly _sheet = viewChild.required<TemplateRef<unknown>>('sheet');
  private readonly _anchor = inject(ViewContainerRef);
  private readonly _pageSpot = inject(PageSheetSpot);
  private _drawn: EmbeddedViewRef<unknown> | null = null;

  constructor() {
    super();
    effect(() => {
      const phase = this.phase();
      untracked(() => {
        if (phase === 'closed') this._remove();
        else if (phase !== 'closing') this._draw();
      });
    });
    // A page beneath the next one is drawn no more: its sheet would stay over both, deaf to taps.
    const host = inject<ElementRef<Node>>(ElementRef).nativeElement;
    fromEvent(inject(DOCUMENT), 'ionViewWillLeave', { capture: true })
      .pipe(
        filter(({ target }) => (target as Node).contains(host)),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        if (this.visible()) this.goBack();
        this._remove();
      });
    // A page that goes takes along only what stands inside it, and the sheet stands elsewhere.
    inject(DestroyRef).onDestroy(() => {
      this._drawn?.rootNodes.forEach((node: ChildNode) => node.remove());
    });
  }

  private _draw(): void {
    if (this._drawn) return;
    this._drawn = this._anchor.createEmbeddedView(this._sheet());
    const spot = this.spot ?? this._pageSpot.spot();
    spot?.element.append(...this._drawn.rootNodes);
  }

  private _remove(): void {
    this._drawn?.destroy();
    this._drawn = null;
  }
}
