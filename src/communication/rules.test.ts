/*
 * Pins the rules that messages, chat and feeds have to keep, mostly through tables whose rows pair
 * an input with the expected result. Pure functions are called directly. The tests of services
 * build a TestBed in which stubs replace the network, the device and the dialogs, so the test
 * itself decides when an answer comes or fails.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { lastValueFrom, Subject, throwError } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PdfDownloadFileService } from '@bank/files/download-file.service';
import { CashbackLoyaltyService } from '@bank/loyalty/cashback-loyalty.service';
import { protectedAddress } from './chat/chat-api.service';
import { ChatFileService } from './chat/chat-file.service';
import { checkChatFile } from './chat/chat-file-rules';
import { createCorrelationId } from './chat/chat-records';
import { dayHeading, rowDate } from './feeds/feed-dates';
import { AdLinkService } from './links/ad-link.service';
import { cabinetPath } from './links/cabinet-path';

// Paths are judged after they have been resolved. '%69' decodes to 'i', so the second row loses
// its instantPay parameter and keeps id=1. The '..' of the third row leads out of the cabinet and
// falls back to '/cabinet', while those of the fourth lead into it and are accepted. A leading
// '//' would name another host.
it.each([
  ['/cabinet/payment?id=1', '/cabinet/payment?id=1'],
  ['/cabinet/payment?id=1&%69nstantPay=true', '/cabinet/payment?id=1'],
  ['/cabinet/../account/login', '/cabinet'],
  ['/account/login)/../../cabinet/payment?id=1', '/cabinet/payment?id=1'],
  ['//evil.example/cabinet', '/cabinet'],
  ['', '/cabinet'],
])('the path %s of a message opens %s', (path, opened) => expect(cabinetPath(path)).toBe(opened));

it.each([
  [null, 1],
  ['/transfer', 0],
])('a client gone to %s is led to the loyalty programme %d times', async (place, times) => {
  // A Subject keeps the answer pending, so the client can navigate before it arrives.
  const standing$ = new Subject<object>();
  const checkLinkAndOpen = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: OpenLinkMobileService, useValue: { checkLinkAndOpen } },
      { provide: ModalService, useValue: {} },
      { provide: CashbackLoyaltyService, useValue: { getCashbackClientInfo: () => standing$ } },
    ],
  });
  TestBed.inject(AdLinkService).openPath('loyalty').subscribe();
  // A Subject does not replay: an answer sent before the service has subscribed would be lost, and
  // the second row would pass for the wrong reason.
  await vi.waitFor(() => expect(standing$.observed).toBe(true), { timeout: 4000 });
  if (place) await TestBed.inject(Router).navigateByUrl(place);
  standing$.next({ IsValidClient: true });
  expect(checkLinkAndOpen).toHaveBeenCalledTimes(times);
});

// 26214400 is 25 × 1024 × 1024, the largest size accepted; one byte more is refused. The extension
// may be in capitals. The last row breaks both the name rule and the format rule, and gets a
// general title instead of either.
it.each([
  ['Scan.JPG', 26214400, undefined],
  ['scan.pdf', 26214401, 'Файл слишком большой'],
  ['скан.pdf', 1, 'Недопустимое имя файла'],
  ['notes.txt', 1, 'Недопустимый формат'],
  ['ё.txt', 1, 'Ошибка загрузки'],
])('the file %s of %d bytes: %s', (name, size, title) =>
  expect(checkChatFile({ name, size })?.title).toBe(title),
);

it('a file of the chat that does not come to a phone says so', async () => {
  const openUrlFile = () => throwError(() => new Error('The download has failed: 404'));
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpClient, useValue: {} },
      { provide: AnonymousRequestService, useValue: {} },
      { provide: DeviceFacts, useValue: { isPhone: true } },
      { provide: PdfDownloadFileService, useValue: { openUrlFile } },
    ],
  });
  const opened$ = TestBed.inject(ChatFileService).openFile('a.pdf', 'https://chat.example/a.pdf');
  // The client sees the chat's own text, not the message of the download error.
  await expect(lastValueFrom(opened$)).rejects.toMatchObject({
    ErrorText: 'Ошибка при загрузке файла',
  });
});

// A host that merely begins with 'localhost' gets no exception from the rule on protocols.
it.each(['ws://chat.example/1', 'http://localhost.example/', 'file:///a', ''])(
  'the chat refuses the address "%s"',
  (address) => expect(() => protectedAddress(address)).toThrow(),
);

it.each([
  ['2026-03-01', '09:05', 'Сегодня'],
  ['2026-02-28', '28 февр.', 'Вчера'],
  ['2025-03-01', '1 марта', '1 марта 2025'],
  ['', '', ''],
])('a message of %s is dated', (date, inHub, inFeed) => {
  // Months count from 0, so this is half past midnight on 1 March. The message of 28 February at
  // 09:05 is under 24 hours old and still counts as yesterday: calendar days are compared, not
  // elapsed hours. Seconds are cut, not rounded.
  const now = new Date(2026, 2, 1, 0, 30);
  expect([rowDate({ date, time: '09:05:59' }, now), dayHeading(date, now)]).toEqual([
    inHub,
    inFeed,
  ]);
});

it('a correlation identifier is a UUID of version 4', () => {
  // Random digits would fit the fixed 4 and the [89ab] by chance once in 64 draws, so a single
  // identifier would prove little.
  for (let count = 0; count < 50; count++) {
    expect(createCorrelationId()).toMatch(
      /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/,
    );
  }
});
