import { HttpError } from '@bank/core/requests/http-error';

/** Phones draw no larger picture, and none with a longer side. */
const MOST_PIXELS = 16_000_000;
const LONGEST_SIDE = 8_000;
const QUALITIES = [0.9, 0.8, 0.65, 0.5];
const GROUND = '#fff';
/** Five pages of a passport are to fit into the 10 MB that the bank takes. */
const PHOTO_BYTES = 2 * 1024 * 1024;
/** Small print on a page that fills half of the photo can still be read. */
const PHOTO_PIXELS = 8_000_000;

/** Where each picture lies in the joined one. */
export interface Layout {
  width: number;
  height: number;
  /** In the order of the pictures. */
  places: readonly { x: number; y: number; width: number; height: number }[];
}

interface Size {
  width: number;
  height: number;
}

/**
 * Row by row, in their order, as many to a row as make the whole nearly square, so that each stays as
 * large as it can. Pictures of a row are equally wide, and none is blown up.
 */
export function layOut(pictures: readonly Size[], mostPixels = MOST_PIXELS): Layout {
  const columns = Math.ceil(Math.sqrt(pictures.length));
  const cell = Math.max(...pictures.map(({ width }) => width));
  const heights = pictures.map(({ width, height }) => (height * cell) / width);
  const rows = Array.from({ length: Math.ceil(pictures.length / columns) }, (_, row) =>
    Math.max(...heights.slice(row * columns, (row + 1) * columns)),
  );
  const whole = { width: cell * columns, height: rows.reduce((sum, height) => sum + height, 0) };
  const scale = Math.min(
    1,
    LONGEST_SIDE / Math.max(whole.width, whole.height),
    Math.sqrt(mostPixels / (whole.width * whole.height)),
  );
  const top = (row: number): number => rows.slice(0, row).reduce((sum, height) => sum + height, 0);
  return {
    width: Math.floor(whole.width * scale),
    height: Math.floor(whole.height * scale),
    places: heights.map((height, index) => ({
      x: (index % columns) * cell * scale,
      y: top(Math.floor(index / columns)) * scale,
      width: cell * scale,
      height: height * scale,
    })),
  };
}

/** A large photo as a smaller JPEG. Any other file stays as it is, also one that the browser can't read. */
export async function shrinkPhoto(file: File): Promise<File> {
  if (file.size <= PHOTO_BYTES || !/^image\/(jpeg|png)$/.test(file.type)) return file;
  const name = file.name.replace(/\.png$/i, '.jpg');
  return joinPictures([file], name, PHOTO_BYTES, '', PHOTO_PIXELS).catch(() => file);
}

/** Several pictures as one JPEG of at most `mostBytes`. Messages name the document by its `label`. */
export async function joinPictures(
  files: readonly File[],
  name: string,
  mostBytes: number,
  label: string,
  mostPixels?: number,
): Promise<File> {
  const pictures = await Promise.all(files.map((file) => readPicture(file, label)));
  const { width, height, places } = layOut(pictures, mostPixels);
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const drawing = canvas.getContext('2d');
  if (!drawing) throw HttpError.create('Не удалось подготовить снимки. Приложите их одним файлом');
  drawing.fillStyle = GROUND;
  drawing.fillRect(0, 0, width, height);
  pictures.forEach((picture, index) => {
    const { x, y, ...size } = places[index];
    drawing.drawImage(picture, x, y, size.width, size.height);
  });
  for (const quality of QUALITIES) {
    const joined = await new Promise<Blob | null>((done) =>
      canvas.toBlob(done, 'image/jpeg', quality),
    );
    if (joined && joined.size <= mostBytes) {
      // By its time, a photo that is picked again is known as the same.
      return new File([joined], name, { type: joined.type, lastModified: files[0].lastModified });
    }
  }
  throw HttpError.create('Снимки слишком велики. Приложите меньше файлов');
}

/** An image, no bitmap: that would hold every dot of a photo, and an old phone has no room for them. */
async function readPicture(file: File, label: string): Promise<HTMLImageElement> {
  const picture = new Image();
  const address = URL.createObjectURL(file);
  try {
    await new Promise((done, fail) => {
      Object.assign(picture, { onload: done, onerror: fail, src: address });
    });
    return picture;
  } catch {
    throw HttpError.create(`Не удалось прочитать снимок в поле «${label}». Приложите другой`);
  } finally {
    URL.revokeObjectURL(address);
  }
}
