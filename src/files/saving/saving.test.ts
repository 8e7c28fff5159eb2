/*
 * Exercises saving, sharing, opening and signing of documents on an emulated phone, with the
 * builder, the HTTP client and the error handler replaced by mocks. phoneWith prepares one phone
 * and its providers before the services are injected. A test then calls a service or taps a
 * button, lets time pass with settle, and compares the messages shown, the files handed out and
 * the text on the stage.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { Layers } from '@bank/core/navigation/layers';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { DeviceFacts } from '@bank/device/device-facts';
import { emulatedFiles, emulatedStoragePermission } from '@bank/device/emulated/emulated-files';
import { EmulatedPhone, PhoneKind, PhoneSettings } from '@bank/device/emulated/emulated-phone';
import { PhoneScreen } from '@bank/device/emulated/phone-screen';
import { Files } from '@bank/device/files';
import { NativeHttp } from '@bank/device/native-http';
import { StoragePermission } from '@bank/device/storage-permission';
import { record, Stage } from '@bank/operations/testing/stage';
import { PdfBuilder } from '../builder/pdf-builder';
import { PdfDownloadFileService } from '../download-file.service';
import { NO_APPLICATION, NOT_OPENED, NOT_SAVED } from '../file-messages';
import { PdfMobileService } from '../pdf-mobile.service';
import { PngService } from '../png.service';
import { PdfViewerComponent } from '../viewer/pdf-viewer';

/**
 * The header alone is enough to pass the check that received files go through before they are
 * shown.
 */
const PDF = btoa('%PDF-1.7');
/**
 * Spread first in the rows below, so that a test can still override a setting, as the one with
 * refused storage does.
 */
const OLD: Partial<PhoneSettings> = { android: '12', storage: 'allowed' };

/** A phone with these settings, whose builder and HTTP client answer as the test says. */
function phoneWith(settings: Partial<PhoneSettings> = {}, kind: PhoneKind = 'android') {
  const phone = new EmulatedPhone(kind, { ask: async () => null } as unknown as PhoneScreen);
  phone.settings = { ...phone.settings, ...settings };
  // One byte that is no PDF will do: only received files are checked for a PDF header, built ones
  // are not. Being a mock, it can also be made to reject.
  const build = vi.fn(async () => new Uint8Array([1]));
  const send = vi.fn(async () => ({ status: 200, body: new Blob(['1']) }));
  const handleError = vi.fn();
  // With isPhone true the handover writes files to the phone and does not start a browser
  // download.
  const facts = { isPhone: true, platform: kind, systemVersion: phone.settings.android };
  const stage = new Stage(
    { provide: DeviceFacts, useValue: facts },
    { provide: Files, useValue: emulatedFiles(phone) },
    { provide: StoragePermission, useValue: emulatedStoragePermission(phone) },
    { provide: PdfBuilder, useValue: { build } },
    { provide: NativeHttp, useValue: { send } },
    { provide: ErrorHandler, useValue: { handleError } },
  );
  // The spy calls through, so a message is both recorded and really opened as a modal.
  const errors = vi.spyOn(TestBed.inject(ModalService), 'showError');
  return {
    phone,
    stage,
    build,
    send,
    handleError,
    pdf: TestBed.inject(PdfMobileService),
    /** Lets a modal open or close, and then what waited for that. */
    settle: () => stage.pass(500).then(() => stage.pass(500)),
    messages: () => errors.mock.calls.map(([text]) => text),
    handedOut: () => phone.handedOut.map(({ way, file }) => `${way} ${file?.fullPath}`),
  };
}

describe('documents on a phone', () => {
  beforeEach(() => {
    // The clock stands at a fixed time because a renamed copy carries it in its name.
    vi.useFakeTimers({ now: 1_700_000_000_000 });
    vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:1');
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it.each<[Partial<PhoneSettings>, string]>([
    [{ storage: 'refused for good' }, '/Download/ab.pdf'],
    [OLD, '/Download/Documents LYV/ab.pdf'],
    [{ ...OLD, downloads: 'no subfolders' }, '/Download/ab.pdf'],
  ])('with %j are saved as %s', async (settings, path) => {
    const { pdf, stage, settle, handedOut } = phoneWith(settings);
    // The colon and the slash are both dropped from the name, which gives "ab.pdf" and no folder
    // "a:".
    pdf.downloadBase64(PDF, 'a:/b.pdf');
    await settle();
    expect(handedOut()).toEqual([`saved ${path}`]);
    expect(stage.text).toContain('Файл загружен');
  });

  it('are written anew where nothing can be copied, and replace no file', async () => {
    const { pdf, stage, handedOut } = phoneWith({ ...OLD, downloads: 'no copies' });
    // The second save finds "x.pdf" taken, so the time goes in before the extension.
    for (let saves = 0; saves < 2; saves++) {
      pdf.downloadBase64(PDF, 'x.pdf');
      await stage.pass();
    }
    expect(handedOut()).toEqual(['saved /Download/x.pdf', 'saved /Download/x_1700000000000.pdf']);
  });

  it.each<[Partial<PhoneSettings>, string, boolean]>([
    [{ files: 'full' }, 'Отправить', true],
    [{ files: 'full' }, 'Сохранить', true],
    [{ ...OLD, downloads: 'no copies' }, 'Сохранить', true],
    [{ downloads: 'unreachable' }, 'Сохранить', false],
  ])(
    'with %j, "%s" says once that it failed; the viewer stays: %s',
    async (settings, name, stays) => {
      const { stage, settle, messages } = phoneWith(settings);
      TestBed.inject(PngService).showPng('AA==', 'Чек.png');
      await settle();
      await stage.tap(name);
      await settle();
      // One entry exactly: the handover's run swallows the error after the client has been told,
      // so no second message follows.
      expect(messages()).toEqual([NOT_SAVED]);
      // A button that is present and idle has no aria-busy, which reads as null; undefined means
      // that the button has gone with its viewer.
      expect(stage.button(name)?.getAttribute('aria-busy')).toBe(stays ? null : undefined);
    },
  );

  it('end a save without a word when the offer of the settings is closed', async () => {
    const { pdf, stage, settle, messages } = phoneWith({ ...OLD, storage: 'refused for good' });
    const seen = record(pdf.sharedOrDownloadBase64(PDF, 'x.pdf', false));
    await settle();
    expect(stage.text).toContain('Разрешите доступ');
    TestBed.inject(Layers).goBack();
    await settle();
    // The stream completes without a value or an error, so a caller can tell a declined save from
    // a failed one.
    expect([seen, messages()]).toEqual([['end'], []]);
  });

  // Empty, missing, not Base64, and valid Base64 of something else: the first three cannot be
  // decoded, the last lacks the PDF header. All four end in the same message, before anything is
  // written to the cache.
  it.each(['', undefined, '***', btoa('<html>')])('open nothing of %j', async (content) => {
    const { pdf, phone, settle, messages } = phoneWith({}, 'ios');
    pdf.showPdfBase64(content, 'x.pdf');
    await settle();
    expect([messages(), phone.cache.size]).toEqual([[NOT_OPENED], 0]);
  });

  it('get the extension that a title lacks: no phone would open them without it', async () => {
    const { pdf, settle, handedOut } = phoneWith({}, 'ios');
    pdf.showPdfBase64(PDF, 'График платежей');
    await settle();
    expect(handedOut()).toEqual(['opened /График платежей.pdf']);
  });

  it('are not opened for the next client when their build outlasts the session', async () => {
    const { pdf, phone, settle } = phoneWith({}, 'ios');
    pdf.showPdf({ content: '' }, 'Чек');
    // The session ends while the build is still pending, so its result is dropped before the
    // write, and the cache stays empty.
    TestBed.inject(SessionEnds).end('session');
    await settle();
    expect(phone.cache.size).toBe(0);
  });

  it('open once on an iPhone for two taps during the build, and again for a later one', async () => {
    const { pdf, settle, handedOut } = phoneWith({}, 'ios');
    // "b" comes while "a" is still being written and is ignored. After settle the writing is over,
    // so "c" is accepted.
    for (const taps of [['a', 'b'], ['c']]) {
      for (const name of taps) pdf.showPdf({ content: '' }, name);
      await settle();
    }
    expect(handedOut().join()).toMatch(/^opened \S*a\.pdf,opened \S*c\.pdf$/);
  });

  describe('through the menu', () => {
    it('show where they were saved, and open from there', async () => {
      const { pdf, stage, settle, handedOut } = phoneWith();
      pdf.createPdfFile({ content: '' }, 'Чек');
      // A single pass is short enough to catch the menu while the document is still on its way.
      await stage.pass();
      expect(stage.text).toBe('Загрузка в процессе');
      await settle();
      expect(stage.text).toContain('Файл загружен в /Download/Чек.pdf');
      await stage.tap('открыть');
      await settle();
      // Opening submits the menu, which closes it and leaves the stage empty. The first entry
      // handed out is the save, so the opening is the second.
      expect([stage.text, handedOut()[1]]).toEqual(['', 'opened /Download/Чек.pdf']);
    });

    it.each([NOT_SAVED, NOT_OPENED])('close it with "%s"', async (message) => {
      const { pdf, stage, build, settle, messages } = phoneWith({ downloads: 'no copies' });
      // A rejected build fails before there is a file, and the menu is closed by the error branch
      // of _create. Otherwise the file is written and the copying fails, and the menu closes
      // because nothing was saved.
      if (message === NOT_OPENED) build.mockRejectedValue(new Error());
      pdf.createPdfFile({ content: '' }, 'Чек');
      await settle();
      expect(messages()).toEqual([message]);
      expect(stage.text).not.toContain('Загрузка');
    });
  });

  it.each([
    ['https://chat.example/1', 404, 1],
    ['file:///data/keys.xml', 200, 0],
  ])('are no file when %s answers %s', async (address, status, requests) => {
    const { phone, send, settle } = phoneWith();
    send.mockResolvedValue({ status, body: new Blob(['Not found']) });
    const seen = record(TestBed.inject(PdfDownloadFileService).openUrlFile(address, 'a.pdf'));
    await settle();
    expect(seen).toEqual([{ error: expect.any(Error) }]);
    // A 404 costs one request, but its body is not kept as a file. The file: address is refused
    // before a request is made.
    expect([send.mock.calls.length, phone.cache.size]).toEqual([requests, 0]);
  });

  it('are never handed to the installer of applications, whatever they are called', async () => {
    const { settle, messages, handedOut } = phoneWith();
    const files = TestBed.inject(PdfDownloadFileService);
    // The extension in capitals and the one hidden before "#" are both refused, although the
    // second name ends in ".pdf". The last name shows that an ordinary PDF from the same address
    // still opens.
    for (const name of ['Обновление банка.APK', 'a.apk#.pdf', 'b.pdf']) {
      files.openUrlFile('https://chat.example/1', name).subscribe();
      await settle();
    }
    expect(messages()).toEqual([NO_APPLICATION, NO_APPLICATION]);
    expect(handedOut()).toEqual(['opened /b.pdf']);
  });

  it('that wait for a signature are signed once, on an iPhone too, and close on a refusal', () => {
    const { pdf, phone, handleError } = phoneWith({}, 'ios');
    const modals = TestBed.inject(ModalService);
    const answer = new Subject<void>();
    const sign = vi.fn(() => answer);
    const show = () => {
      pdf.showNonAcceptCancellationNotice(PDF, 'x.pdf', 'Заявление', '', 'Отмена', sign);
      return modals.InnerComponentInstanse as PdfViewerComponent;
    };

    // In this viewer the download button means refusal: it closes the viewer and writes nothing.
    show().download();
    expect([modals.IsOpenModal, phone.cache.size]).toEqual([false, 0]);

    const viewer = show();
    viewer.send();
    // The second call finds loaderShared already set, so sign runs once while its answer is
    // pending.
    viewer.send();
    expect([sign.mock.calls.length, modals.IsOpenModal]).toEqual([1, true]);
    // The Subject answers synchronously, so no settling is needed. The plain string reaches the
    // error handler as an HttpError, because safeCast converts it.
    answer.error('Банк против');
    expect(modals.IsOpenModal).toBe(false);
    expect(handleError).toHaveBeenCalledExactlyOnceWith(expect.any(HttpError));
  });
});
