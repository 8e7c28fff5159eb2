/*
 * Gives the guard a service that never answers and moves a fake clock by 3000 ms, its whole
 * patience, after which it must let the client in by itself.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { RequestManagementService } from '@bank/core/settings/request-management.service';
import { RequestManagementGuard } from './request-management-guard';

it('opens the cabinet though the list of switched-off services stays silent', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [{ provide: RequestManagementService, useValue: { getConfig: () => NEVER } }],
  });
  const opened = vi.fn();
  TestBed.inject(RequestManagementGuard).canActivate().subscribe(opened);
  vi.advanceTimersByTime(3000);
  vi.useRealTimers();
  expect(opened).toHaveBeenCalledWith(true);
});
