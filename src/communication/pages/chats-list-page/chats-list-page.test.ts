import { NEVER, Subject } from 'rxjs';
import { AppLife } from '@bank/device/app-life';
import { Cabinet } from '@bank/shell/testing/cabinet';

describe('the hub of messages', () => {
  const cabinet = new Cabinet();

  it('lists what has come in the background when the client is back', async () => {
    const resume$ = new Subject<void>();
    const life = { provide: AppLife, useValue: { resume$, pause$: NEVER } };
    await cabinet.enter('demo', '/cabinet/chats', [life]);
    await cabinet.sees('Что нового');
    await cabinet.bank.tell('push', { text: 'Новый вклад', group: 3 });
    resume$.next();
    await cabinet.sees('Новый вклад');
  });
});
