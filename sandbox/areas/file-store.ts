/*
 * Stores and returns clients' files and takes in passport scans. Content travels as base64 text
 * that `contentOf` checks first, and a bad request is answered through `no` instead of being
 * thrown. A passport needs two calls in order: `createScanId` registers a session for the login,
 * then `uploadAllPassport` takes pages that name such a session and puts the passport under check.
 */
import { randomUUID } from 'node:crypto';
import type { Area } from '../calls/area.ts';
import { plainResponse } from '../calls/replies.ts';
import { passportOf, UNDER_CHECK } from './passports.ts';

/** Scan sessions, each with the client who has opened it. */
const scans = () => new Map<string, string>();

/** This module says yes and no in texts, inside a good reply. */
const yes = (fields: object = {}) => plainResponse({ success: 'true', ...fields });
const no = (responseText: string) => plainResponse({ success: 'false', responseText });

const NO_CONTENT = 'Файл пуст или повреждён';

function contentOf(base64: unknown): Buffer | undefined {
  // Checked beforehand because Buffer skips characters that are not base64 instead of failing. Two
  // characters are the least that make a byte: "QQ==" passes, "Q" does not.
  const isBase64 = typeof base64 === 'string' && /^[A-Za-z0-9+/]{2,}={0,2}$/.test(base64);
  return isBase64 ? Buffer.from(base64, 'base64') : undefined;
}

export const fileStore: Area = {
  actions: {
    'models/lyvFileService server/downloadFile': async (call) => {
      const file = call.bank.books.files.get(call.client.login, call.text('fileUuid'));
      if (!file) return no('Файл не найден');
      // Content may be kept ready or made on demand; `await` takes a plain result as well as a
      // promise.
      const content = typeof file.content === 'function' ? await file.content() : file.content;
      return yes({ fileType: file.type, filename: file.name, base64: content.toString('base64') });
    },

    'models/lyvFileService server/uploadFile': (call) => {
      const content = contentOf(call.fields['base64']);
      const [name, type] = [call.text('filename'), call.text('fileType')];
      if (!content) return no(NO_CONTENT);
      if (!name || !type) return no('Не указано имя или тип файла');
      const client = call.client.login;
      return yes({ fileUuid: call.bank.books.files.put({ client, name, type, content }) });
    },

    'models/lyvFileService server/createScanId': ({ bank, client }) => {
      const scanId = randomUUID();
      bank.state(scans).set(scanId, client.login);
      return yes({ scanId });
    },

    /** Takes all pages or none. */
    'models/lyvFileService server/uploadAllPassport': ({ bank, client, fields }) => {
      // Anything but a list counts as no pages and gets the request to attach them below.
      const sent = Array.isArray(fields['files']) ? fields['files'] : [];
      const pages = [];
      for (const { filename, base64, scanId } of sent as Record<string, string>[]) {
        const content = contentOf(base64);
        // Every page must name a session that this same client has opened; an unknown one gives
        // undefined and fails, too.
        if (bank.state(scans).get(scanId) !== client.login) return no('Сеанс загрузки не найден');
        if (!content) return no(NO_CONTENT);
        pages.push({ client: client.login, name: filename, type: 'PASSPORT', content, scanId });
      }
      if (!pages.length) return no('Приложите страницы паспорта');
      // Nothing is stored until the loop has passed every page, so a broken last page leaves no
      // earlier ones behind.
      for (const page of pages) bank.books.files.put(page);
      passportOf(bank, client.login).status = UNDER_CHECK;
      return yes();
    },
  },
};
