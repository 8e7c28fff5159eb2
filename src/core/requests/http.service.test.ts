import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { DeviceFacts } from '@bank/device/device-facts';
import { GlobalEventService, GlobalEventType } from '../events/global-event.service';
import { AnonymousRequestService } from './anonymous-request.service';

it('cuts what a phone still asks at a sign-out, except what is to survive it', () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DeviceFacts, useValue: { isPhone: true } },
    ],
  });
  const requests = TestBed.inject(AnonymousRequestService);
  requests.post('https://push.test/list', {});
  requests.post('https://push.test/forget', {}, { survivesSignOut: true });
  const sent = TestBed.inject(HttpTestingController).match(() => true);
  TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.Unauthorization });
  expect(sent.map(({ cancelled }) => cancelled)).toEqual([true, false]);
});
