import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, NEVER, Observable, of, throwError } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { LastTransfersService } from './last-transfers.service';

const olga = { id: '1', fio: 'Ольга К.', phone: '9215554418' };

it.each<[string, Observable<never>, number]>([
  ['fails', throwError(() => new Error('No connection')), 1],
  ['ends without an answer', EMPTY, 1],
  ['stays silent', NEVER, 0],
])('recent recipients: when the alias %s, the others are shown', async (_, alias$, atOnce) => {
  vi.useFakeTimers();
  const getAliasList = vi.fn(() => alias$);
  const user = { getAliasList, getLastTransfer: () => of({ operations: [olga] }) };
  TestBed.configureTestingModule({ providers: [{ provide: UserService, useValue: user }] });
  const seen: unknown[] = [];
  const service = TestBed.inject(LastTransfersService);
  service.getLastTransfer().subscribe((list) => seen.push(list));
  expect(seen).toHaveLength(atOnce);
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  expect(seen).toHaveLength(1);
  getAliasList.mockReturnValue(of({ Pid: { Id: '79130000000' } }) as Observable<never>);
  service.retry();
  service.retry();
  expect(seen).toHaveLength(2);
  expect(await firstValueFrom(service.getLastTransfer())).toHaveLength(2);
  expect(getAliasList).toHaveBeenCalledTimes(2);
});
