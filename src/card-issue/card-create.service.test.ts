/*
 * Checks that a request for the release times which never answers still yields an empty list,
 * once, within ten seconds.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CardCreateService } from './card-create.service';
import { CardOrderRequestsService } from './card-order-requests.service';

it('lets the order of a card go on when the time that it takes is not heard of', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [
      { provide: CardService, useValue: { getCardReleaseTime: () => NEVER } },
      { provide: CardOrderRequestsService, useValue: {} },
    ],
  });
  const heard = vi.fn();
  TestBed.inject(CardCreateService).getCardReleaseTime().subscribe(heard);
  // `NEVER` emits nothing itself, so the list can only come from a timer that this advance sets
  // off.
  vi.advanceTimersByTime(10_000);
  expect(heard).toHaveBeenCalledExactlyOnceWith([]);
});
