import { Service } from '@angular/core';
import { Observable } from 'rxjs';

/** Codes are looked for so often, in milliseconds. */
const LOOK_EVERY = 150;
/** The longer side of the picture that is searched: more pixels find no more codes, and cost time. */
const LARGEST_SIDE = 800;

/** A camera whose picture a page shows itself: where there is no `QrScanner`. */
@Service({ factory: () => new BrowserCodeCamera() })
export abstract class CodeCamera {
  /**
   * Shows the picture in this element and delivers the text of each code in it. The camera is on
   * from the subscription to its end, and no longer. Fails when it can't be had.
   */
  abstract watch(view: HTMLVideoElement): Observable<string>;
}

class BrowserCodeCamera extends CodeCamera {
  watch(view: HTMLVideoElement): Observable<string> {
    return new Observable((reader) => {
      const isOver = () => reader.closed;
      this._film(view, isOver, (text) => reader.next(text)).then(
        (stop) => reader.add(stop),
        (error: unknown) => reader.error(error),
      );
    });
  }

  private async _film(
    view: HTMLVideoElement,
    isOver: () => boolean,
    tell: (text: string) => void,
  ): Promise<() => void> {
    // First, so that a camera is never on for a reader that can't be had.
    const read = await codeReader();
    if (isOver()) return () => {};
    const stream = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: 'environment' },
    });
    const looking = setInterval(() => {
      const text = read(view);
      if (text) tell(text);
    }, LOOK_EVERY);
    const stop = (): void => {
      clearInterval(looking);
      for (const track of stream.getTracks()) track.stop();
      if (view.srcObject === stream) view.srcObject = null;
    };
    // The page may have been left while the client was asked for the camera.
    if (isOver()) return stop;
    view.srcObject = stream;
    // It is refused when the picture goes before it has begun.
    view.play().catch(() => {});
    return stop;
  }
}

/** Finds the code in what an element shows at the moment. */
async function codeReader(): Promise<(view: HTMLVideoElement) => string | undefined> {
  const { default: decodeQR } = await import('qr/decode.js');
  const canvas = document.createElement('canvas');
  const picture = canvas.getContext('2d', { willReadFrequently: true });
  return (view) => {
    const { videoWidth, videoHeight } = view;
    if (!picture || !videoWidth) return undefined;
    const scale = Math.min(1, LARGEST_SIDE / Math.max(videoWidth, videoHeight));
    canvas.width = Math.round(videoWidth * scale);
    canvas.height = Math.round(videoHeight * scale);
    picture.drawImage(view, 0, 0, canvas.width, canvas.height);
    const image = picture.getImageData(0, 0, canvas.width, canvas.height);
    try {
      return decodeQR(image, { textDecoder });
    } catch {
      // There is none in this picture.
      return undefined;
    }
  };
}

/** Bills may be written in the older code page. */
function textDecoder(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1251').decode(bytes);
  }
}
