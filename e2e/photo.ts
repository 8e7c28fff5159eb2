import type { Page } from '@playwright/test';

/** Stands in a photo that was taken with the phone upright: "turn it to the right". */
const TURN = Buffer.from(
  'ffe10022' + '457869660000' + '49492a0008000000' + '010012010300010000000600000000000000',
  'hex',
);

/** A photo as a phone writes it: 12 megapixels, 4 MB, lying on its side. What is its top is red. */
export async function takePhoto(page: Page): Promise<Buffer> {
  const base64 = await page.evaluate(() => {
    const draw = (width: number, height: number) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      return { canvas, drawing: canvas.getContext('2d') as CanvasRenderingContext2D };
    };
    const grain = draw(128, 128);
    const dots = grain.drawing.createImageData(128, 128);
    crypto.getRandomValues(new Uint8Array(dots.data.buffer));
    grain.drawing.putImageData(dots, 0, 0);

    const { canvas, drawing } = draw(4000, 3000);
    const parts = [
      ['#fff', 4000, 1],
      ['#f00', 1000, 1],
      [drawing.createPattern(grain.canvas, 'repeat') as CanvasPattern, 4000, 0.2],
    ] as const;
    for (const [fillStyle, width, globalAlpha] of parts) {
      Object.assign(drawing, { fillStyle, globalAlpha }).fillRect(0, 0, width, 3000);
    }
    return canvas.toDataURL('image/jpeg', 0.9).split(',')[1];
  });
  const picture = Buffer.from(base64, 'base64');
  return Buffer.concat([picture.subarray(0, 2), TURN, picture.subarray(2)]);
}

/** The size of a JPEG, and whether its top is red. */
export function lookAt(page: Page, base64: string) {
  return page.evaluate(async (content) => {
    const picture = new Image();
    picture.src = `data:image/jpeg;base64,${content}`;
    await picture.decode();
    const { width, height } = picture;
    const drawing = new OffscreenCanvas(1, 1).getContext('2d');
    drawing?.drawImage(picture, 0, 0, width, height / 8, 0, 0, 1, 1);
    const [red, green] = drawing?.getImageData(0, 0, 1, 1).data ?? [];
    return { width, height, isTopRed: red > 2 * green };
  }, base64);
}
