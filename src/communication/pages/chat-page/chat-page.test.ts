import { TestBed } from '@angular/core/testing';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { Cabinet } from '@bank/shell/testing/cabinet';

const LABEL = 'Напишите сообщение';

describe('the chat page', () => {
  const cabinet = new Cabinet();
  const field = () => cabinet.all<HTMLTextAreaElement>('chat-footer textarea')[0];

  /** As a tapped message does, which ends the page. */
  async function leaveAndReturn(): Promise<void> {
    await cabinet.open('/cabinet/chats');
    await cabinet.open('/cabinet/chats/chat');
    await cabinet.until(() => expect(field()).toBeDefined());
  }

  it('keeps an unsent text for its client alone, until it is sent', async () => {
    await cabinet.enter('demo', '/cabinet/chats/chat');
    await cabinet.fill(LABEL, 'Почему списали 700 ₽?');
    await leaveAndReturn();
    expect(field().value).toBe('Почему списали 700 ₽?');

    await cabinet.tap('Отправить');
    await leaveAndReturn();
    expect(field().value).toBe('');

    await cabinet.fill(LABEL, 'Мой пас');
    TestBed.inject(SessionEnds).end('session');
    field().value = 'Мой паспорт';
    field().dispatchEvent(new InputEvent('input', { bubbles: true }));
    await leaveAndReturn();
    expect(field().value).toBe('');
  });

  it('keeps the words typed before a file is attached', async () => {
    await cabinet.enter('demo', '/cabinet/chats/chat');
    await cabinet.fill(LABEL, 'Вот чек, верните деньги');
    const chooser = cabinet.all<HTMLInputElement>('chat-footer input')[0];
    Object.defineProperty(chooser, 'files', { value: [new File(['-'], 'check.pdf')] });
    chooser.dispatchEvent(new Event('change'));
    await cabinet.sees('check');
    expect(field()).toBeUndefined();

    await cabinet.tap('Отправить');
    await cabinet.until(() => expect(field()?.value).toBe('Вот чек, верните деньги'));
  });
});
