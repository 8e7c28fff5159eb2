import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable, throwError } from 'rxjs';
import { NoInformationText } from './model/sign-in-texts';
import { ScriptedBank } from './testing/scripted-bank';
import { UbsRegistrationService } from './ubs-registration.service';

const lost = throwError(() => new HttpErrorResponse({ status: 0 }));

it.each<[string, object, (requests: UbsRegistrationService) => Observable<unknown>]>([
  ['sendDynamicCode', lost, (requests) => requests.sendDynamicCode('79065557413')],
  ['checkDynamicCode', {}, (requests) => requests.checkDynamicCode('1234')],
])('no answer to %s sends a new client to a history', async (name, reply, ask) => {
  const bank = new ScriptedBank();
  bank.replies[name] = reply;
  TestBed.configureTestingModule({ providers: [bank.providers] });
  await expect(firstValueFrom(ask(TestBed.inject(UbsRegistrationService)))).rejects.toMatchObject({
    ErrorText: NoInformationText,
  });
});
