/**
 * Decides whether a picked file may go to the chat, and splits file names. The check runs through
 * every rule and does not stop at the first broken one. The lists of extensions feed both the
 * format rule and its message, so a new format is added in one place.
 */
export const CHAT_IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png'];
export const CHAT_VIDEO_EXTENSIONS = ['mov', 'mp4', 'avi', 'mpg', 'mpeg', 'wmv', 'm4v', 'asf'];
export const CHAT_ALLOWED_EXTENSIONS = [
  ...CHAT_IMAGE_EXTENSIONS,
  ...CHAT_VIDEO_EXTENSIONS,
  'pdf',
  'doc',
  'docx',
];

/**
 * 25 × 1024 × 1024 bytes; a file of exactly this size still passes.
 */
const MAX_SIZE = 26214400;

type Checked = Pick<File, 'name' | 'size'>;

const rules = [
  {
    holds: ({ name }: Checked) => !/\p{Script=Cyrillic}/u.test(name),
    title: 'Недопустимое имя файла',
    message: 'Имя файла не должно содержать символы кириллицы.',
  },
  {
    holds: ({ size }: Checked) => size <= MAX_SIZE,
    title: 'Файл слишком большой',
    message: 'Максимальный размер файла – 25 мб.',
  },
  {
    holds: ({ name }: Checked) => CHAT_ALLOWED_EXTENSIONS.includes(getFileExtension(name)),
    title: 'Недопустимый формат',
    message: `Поддерживаемые форматы – ${CHAT_ALLOWED_EXTENSIONS.join(', ')}.`,
  },
];

/** A name without a dot is its own extension. */
export function getFileExtension(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1).toLowerCase();
}

export function splitFileName(name: string): [name: string, extension: string] {
  // 'scan.v2.PDF' gives ['scan.v2', 'pdf'], and 'scan' gives ['scan', 'scan'].
  return [name.replace(/\.[^./]+$/, ''), getFileExtension(name)];
}

/** Why the file cannot be sent; nothing when it can. */
export function checkChatFile(file: Checked): { title: string; message: string } | undefined {
  // With two or more rules broken the title is the general one, and the messages follow in the
  // order of `rules`, joined by a tag, so they must be rendered as markup.
  const broken = rules.filter(({ holds }) => !holds(file));
  if (!broken.length) return undefined;
  return {
    title: broken.length === 1 ? broken[0].title : 'Ошибка загрузки',
    message: broken.map(({ message }) => message).join('<br>'),
  };
}
