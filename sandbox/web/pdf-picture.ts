/** The canvases that the reader brings for Node. */
interface Canvases {
  create(
    width: number,
    height: number,
  ): { canvas: HTMLCanvasElement & { toBuffer(type: 'image/png'): Buffer } };
}

/** The upper part of a PDF's first page as a PNG picture. */
export async function pdfPicture(content: Uint8Array): Promise<Buffer> {
  const { getDocument } = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const task = getDocument({ data: new Uint8Array(content), verbosity: 0 });
  try {
    const file = await task.promise;
    const page = await file.getPage(1);
    const viewport = page.getViewport({ scale: 2 });
    const { canvas } = (file.canvasFactory as Canvases).create(
      viewport.width,
      viewport.height * 0.6,
    );
    await page.render({ canvas, viewport }).promise;
    return canvas.toBuffer('image/png');
  } finally {
    await task.destroy();
  }
}
