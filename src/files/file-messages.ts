/**
 * Messages for the client when a file can't be saved or opened.
 */
export const NOT_SAVED = 'Не удалось сохранить файл';
export const NOT_OPENED = 'Не удалось открыть документ';
export const NO_APPLICATION =
  'На вашем телефоне нет подходящих приложений, чтобы открыть этот файл.';
