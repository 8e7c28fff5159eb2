import {
  Component,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { isMissingCode, MissingCode } from '@bank/core/errors/missing-code.service';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { PdfBuilder } from '../builder/pdf-builder';
import { PdfDefinition } from '../builder/pdf-definition';
import { Bytes, decodeBase64 } from '../file-content';
import { NOT_OPENED } from '../file-messages';
import { PageZoomDirective } from './page-zoom.directive';
import { PdfPageComponent } from './pdf-page';
import type { PdfPage } from './pdf-reader';
import { readerThread } from './reader-thread';

/** A PDF as bytes, as Base64, or as a definition that is built first. */
export type PdfSource = Bytes | Promise<Bytes> | string | PdfDefinition;

/** Pages are drawn anew once their size has rested for so many ms. */
const RESIZE_REST = 200;
/** Dots of a page's picture to a pixel of the layout: sharp enough on any phone, and quick to draw. */
const DENSITY = 2;

/**
 * Draws a PDF and lets the client zoom it, on every kind of phone. It is 70 % of the screen high
 * unless its host says otherwise. It shows a loader until the first page, and a failure in place.
 */
@Component({
  selector: 'pdf-pages',
  imports: [LoaderComponent, PageZoomDirective, PdfPageComponent],
  templateUrl: './pdf-pages.html',
  styleUrl: './pdf-pages.scss',
  host: { class: 'pdf-pages' },
  encapsulation: ViewEncapsulation.None,
})
export class PdfPagesComponent {
  /** Nothing yet leaves the loader turning. */
  readonly source = input.required<PdfSource | null | undefined>();
  /** How much larger than its place a page is at first; 1 fits its width. */
  readonly scale = input(1);
  /** The first page is on the screen. */
  readonly shown = output();
  readonly failed = output();

  protected readonly NOT_OPENED = NOT_OPENED;
  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  protected readonly pages = signal<readonly PdfPage[]>([]);
  protected readonly pixels = signal(0);
  private readonly _builder = inject(PdfBuilder);
  private readonly _missingCode = inject(MissingCode);
  private readonly _sheets = viewChild.required<ElementRef<HTMLElement>>('sheets');
  private readonly _zoom = viewChild.required(PageZoomDirective);

  constructor() {
    effect((onCleanup) => {
      const source = this.source();
      const wanted = new AbortController();
      onCleanup(() => wanted.abort());
      untracked(() => void this._load(source, wanted.signal));
    });
  }

  protected end(state: 'shown' | 'failed'): void {
    if (this.state() === state || this.state() === 'failed') return;
    this.state.set(state);
    this[state].emit();
  }

  private async _load(source: PdfSource | null | undefined, wanted: AbortSignal): Promise<void> {
    this.state.set('loading');
    this.pages.set([]);
    if (source === null || source === undefined) return;
    try {
      // Builder and reader are fetched side by side.
      const bytes = this._bytesOf(source);
      bytes.catch(() => undefined);
      const thread = readerThread();
      const { readPdf } = await import('./pdf-reader');
      const pages = await readPdf(thread, bytes, wanted);
      if (wanted.aborted) return;
      this._zoom().reset();
      this._zoom().zoomBy(this.scale());
      this._followWidth(wanted);
      this.pages.set(pages);
    } catch (error) {
      if (wanted.aborted) return;
      this.end('failed');
      if (isMissingCode(error)) this._missingCode.tell();
    }
  }

  private async _bytesOf(source: PdfSource): Promise<Bytes> {
    if (typeof source === 'string') return decodeBase64(source);
    return 'content' in source ? this._builder.build(source) : source;
  }

  private _followWidth(wanted: AbortSignal): void {
    const sheets = this._sheets().nativeElement;
    const measure = (): void => {
      // A hidden page has no width, and keeps its pictures.
      if (sheets.clientWidth) this.pixels.set(sheets.clientWidth * DENSITY);
    };
    let resting: ReturnType<typeof setTimeout> | undefined;
    const watch = new ResizeObserver(() => {
      clearTimeout(resting);
      resting = setTimeout(measure, RESIZE_REST);
    });
    measure();
    watch.observe(sheets);
    wanted.addEventListener('abort', () => watch.disconnect());
  }
}
