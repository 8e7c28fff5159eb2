import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { LiveTexChatService } from './live-tex-chat.service';

it('opens no help over the page that the client has gone to meanwhile', async () => {
  const showModal = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: ModalService, useValue: { showModal } },
    ],
  });
  const opened = TestBed.inject(LiveTexChatService).showChat();
  await TestBed.inject(Router).navigateByUrl('/other');
  await opened;
  expect(showModal).not.toHaveBeenCalled();
});
