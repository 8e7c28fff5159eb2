import './older-browsers';
import { getDocument, PDFPageProxy, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { Bytes } from '../file-content';
import { ReaderThread } from './reader-thread';

/** One page, read as far as its shape. */
export interface PdfPage {
  /** Width to height. */
  readonly ratio: number;
  /** Draws it so many pixels wide, or smaller where a phone could not hold the picture. */
  draw(width: number): Promise<HTMLCanvasElement>;
  /** What it says, for screen readers. */
  text(): Promise<string>;
}

const MOST_PIXELS = 8_000_000;
const LONGEST_SIDE = 16_000;

/**
 * Reads a PDF into pages that can be drawn until the signal ends them. Pages are only pictures:
 * there is no layer for links or forms, and nothing that could run a script.
 */
export async function readPdf(
  { port, broken }: ReaderThread,
  bytes: Promise<Bytes>,
  signal: AbortSignal,
): Promise<PdfPage[]> {
  // One for each thread; a document that is given one leaves it running at its end.
  const worker = PDFWorker.create({ port, verbosity: 0 });
  // The worker takes the bytes away, and the caller may still want to save them.
  const data = (await bytes).slice();
  signal.throwIfAborted();
  const task = getDocument({
    data,
    worker,
    verbosity: 0,
    wasmUrl: new URL('pdf/wasm/', document.baseURI).href,
    standardFontDataUrl: new URL('pdf/standard-fonts/', document.baseURI).href,
  });
  signal.addEventListener('abort', () => void task.destroy());
  const file = await Promise.race([task.promise, broken]);
  if (!file.numPages) throw new Error('The document has no pages');
  const pages = Array.from({ length: file.numPages }, (_, index) => file.getPage(index + 1));
  return (await Promise.all(pages)).map(drawable);
}

function drawable(page: PDFPageProxy): PdfPage {
  const { width, height } = page.getViewport({ scale: 1 });
  const largest = Math.min(
    Math.sqrt(MOST_PIXELS / (width * height)),
    LONGEST_SIDE / Math.max(width, height),
  );
  return {
    ratio: width / height,

    async draw(pixels) {
      const viewport = page.getViewport({ scale: Math.min(pixels / width, largest) });
      const canvas = document.createElement('canvas');
      canvas.width = Math.ceil(viewport.width);
      canvas.height = Math.ceil(viewport.height);
      await page.render({ canvas, viewport }).promise;
      return canvas;
    },

    async text() {
      // Read piece by piece: not every phone can loop over a stream, as `getTextContent` does.
      const pieces = page.streamTextContent().getReader();
      let text = '';
      for (let piece = await pieces.read(); !piece.done; piece = await pieces.read()) {
        for (const { str = '', hasEOL } of piece.value.items) text += hasEOL ? `${str}\n` : str;
      }
      return text;
    },
  };
}
