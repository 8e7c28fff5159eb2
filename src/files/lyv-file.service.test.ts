import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable } from 'rxjs';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { LyvFileService } from './lyv-file.service';

/**
 * The last four characters encode as `//4/Pg==`, so slashes and padding have to survive the round
 * trip too.
 */
const CONTENT = btoa('%PDF-1.7 \xff\xfe?>');

describe("the core system's files", () => {
  const bank = new StandInBank();
  let files: LyvFileService;

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideUiKit()] });
    await bank.signIn('second');
    files = TestBed.inject(LyvFileService);
  });

  // The keys are the server's action names, from which `answered` builds its match. The values are
  // functions, so that no request is made before its reply is queued.
  const calls = {
    uploadFile: () => files.uploadFileToAbs('a.pdf', CONTENT),
    downloadFile: () => files.getFileFromAbs('1'),
    createScanId: () => files.createScanId(),
    uploadAllPassport: () => files.uploadPassport([]),
  } satisfies Record<string, () => Observable<unknown>>;

  async function answered(action: keyof typeof calls, response: object): Promise<unknown> {
    const match = `models/lyvFileService server/${action}`;
    await bank.next({ match, answer: 'body', body: { data: { response } } });
    return firstValueFrom<unknown>(calls[action]());
  }

  it('gives an uploaded file back by its identifier, once for two readers, to its owner only', async () => {
    const target = { fileType: 'PASSPORT' };
    const id = await firstValueFrom(files.uploadFileToAbs('Паспорт.pdf', CONTENT, false, target));
    const both = await Promise.all([1, 2].map(() => firstValueFrom(files.getFileFromAbs(id))));
    const file = { fileType: 'PASSPORT', fileName: 'Паспорт.pdf', base64: CONTENT };
    expect(both).toEqual([file, file]);
    expect(await bank.received('server/downloadFile')).toBe(1);

    // `getFileFromAbs` reads `CustomerId` at each call, so the same `files` now asks as another
    // client, and a correct identifier is not enough.
    await bank.signIn('novice');
    await expect(firstValueFrom(files.getFileFromAbs(id))).rejects.toBe('Файл не найден');
  });

  it("takes a passport's pages within their scan session", async () => {
    const page = { filename: '1.jpg', base64: CONTENT, scanCount: '0' };
    const send = (scanId: string) => firstValueFrom(files.uploadPassport([{ ...page, scanId }]));
    // `granted` hands on `success` as it came, here the text 'true' and not a boolean.
    expect(await send(await firstValueFrom(files.createScanId()))).toBe('true');
    await expect(send('other')).rejects.toBe('Сеанс загрузки не найден');
  });

  // 'FALSE' is a refusal in spite of its `fileUuid`, since case is ignored. A yes without the
  // value asked for fails too, and a download accepts only the text 'true', so the boolean is
  // refused there even with content.
  it.each<[keyof typeof calls, object, string]>([
    ['uploadFile', { success: 'FALSE', fileUuid: '1', responseText: 'Нельзя' }, 'Нельзя'],
    ['uploadFile', { success: 'true' }, NoAnswerText],
    ['uploadAllPassport', { success: 'false' }, NoAnswerText],
    ['createScanId', { success: true }, NoAnswerText],
    ['downloadFile', { success: true, base64: CONTENT }, NoAnswerText],
    ['downloadFile', { success: 'true', base64: '' }, NoAnswerText],
  ])('fails %s answered with %j', async (action, response, text) => {
    await expect(answered(action, response)).rejects.toBe(text);
  });

  it('takes the boolean for a yes to an upload, and silence for an unknown outcome', async () => {
    expect(await answered('uploadFile', { success: true, fileUuid: '7' })).toBe('7');
    // With neither `success` nor `responseText` the order counts as 'unknown', not as refused.
    await expect(answered('uploadFile', {})).rejects.toMatchObject({ OutcomeUnknown: true });
  });
});
