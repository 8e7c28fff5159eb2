import { HttpError } from '@bank/core/requests/http-error';

/** Phones draw no larger picture, and none with a longer side. */
const MOST_PIXELS = 16_000_000;
const LONGEST_SIDE = 8_000;
const QUALITIES = [0.9, 0.8, 0.65, 0.5];
const GROUND = '#fff';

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
export function layOut(pictures: readonly Size[]): Layout {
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
    Math.sqrt(MOST_PIXELS / (whole.width * whole.height)),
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

/** Several pictures as one JPEG of at most `mostBytes`. Messages name the document by its `label`. */
export async function joinPictures(
  files: readonly File[],
  name: string,
  mostBytes: number,
  label: string,
): Promise<File> {
  const pictures = await Promise.all(files.map((file) => readPicture(file, label)));
  const { width, height, places } = layOut(pictures);
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const drawing = canvas.getContext('2d');
  if (!drawing) throw HttpError.create('Не удалось подготовить снимки. Приложите их одним файлом');
  drawing.fillStyle = GROUND;
  drawing.fillRect(0, 0, width, height);
  pictures.forEach((picture, index) => {
    const { x, y, ...size } = places[index];
    drawing.drawImage(picture, x, y, size.width, size.height);
    picture.close();
  });
  for (const quality of QUALITIES) {
    const joined = await new Promise<Blob | null>((done) =>
      canvas.toBlob(done, 'image/jpeg', quality),
    );
    if (joined && joined.size <= mostBytes) return new File([joined], name, { type: joined.type });
  }
  throw HttpError.create('Снимки слишком велики. Приложите меньше файлов');
}

async function readPicture(file: File, label: string): Promise<ImageBitmap> {
  try {
    return await createImageBitmap(file);
  } catch {
    throw HttpError.create(`Не удалось прочитать снимок в поле «${label}». Приложите другой`);
  }
}
