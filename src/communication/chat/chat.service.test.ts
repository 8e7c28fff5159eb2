import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER, of, Subject, throwError } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { ChatService } from './chat.service';
import { ChatApiService } from './chat-api.service';
import { ChatFileService, UploadedFile } from './chat-file.service';
import { isMessage } from './chat-items';
import { ChatTalk } from './chat-talk';

class Socket {
  static readonly OPEN = 1;
  static all: Socket[] = [];
  readyState = Socket.OPEN;
  readonly sent: Record<string, unknown>[] = [];
  onopen?: () => void;
  onerror?: () => void;
  onclose?: (event: { code: number }) => void;
  onmessage?: (event: { data: string }) => void;

  constructor() {
    Socket.all.push(this);
  }

  send(frame: string): void {
    this.sent.push(JSON.parse(frame) as Record<string, unknown>);
  }

  close(): void {
    this.readyState = 3;
  }
}

const socket = () => Socket.all[Socket.all.length - 1];
const tell = (record: object) => socket().onmessage?.({ data: JSON.stringify(record) });
const update = (...messages: object[]) => tell({ type: 'update', messages });
const said = (id: number, by = 'employee', more: object = {}) => ({
  id,
  type: 'text',
  content: `${id}`,
  createdAt: id * 1000,
  creator: { type: by },
  ...more,
});

function dropLine(): void {
  socket().onclose?.({ code: 1006 });
  vi.advanceTimersByTime(500);
}

describe('the chat', () => {
  let chat: ChatService;
  let upload$: Subject<UploadedFile>;
  const logIn = vi.fn();
  const shown = () =>
    chat.messages$.value.map((item) => {
      const mark = isMessage(item) && ((item.isPending && '…') || (item.isErorrOccurred && '!'));
      return ('content' in item ? item.content : item.name) + (mark || '');
    });

  beforeEach(() => {
    vi.useFakeTimers({ now: 100_000 });
    vi.stubGlobal('WebSocket', Socket);
    Socket.all = [];
    upload$ = new Subject();
    logIn
      .mockReset()
      .mockReturnValue(of({ visitorToken: 't', endpoints: { ws: 'w', upload: 'u' } }));
    TestBed.configureTestingModule({
      providers: [
        ChatService,
        {
          provide: ChatApiService,
          useValue: { getConfig: () => of({ TouchPoint: 'app' }), logIn },
        },
        { provide: ChatFileService, useValue: { uploadFile: () => upload$ } },
        {
          provide: UserService,
          useValue: { getUserInfo: () => of({ CustomerId: '7', Name: 'Ия' }) },
        },
      ],
    });
    chat = TestBed.inject(ChatService);
    chat.init();
  });
  afterEach(() => void vi.unstubAllGlobals());

  it.each([
    ['stored', { sentMessage: { id: 5 }, error: [] }, 'Да'],
    ['refused', { error: ['no'] }, 'Да!'],
  ])('ends the wait of a message that is %s', (_, result, outcome) => {
    update();
    chat.sendTextMessage('Да');
    expect(shown()).toEqual(['Да…']);
    tell({ type: 'result', correlationId: socket().sent[0]['correlationId'], ...result });
    expect(shown()).toEqual([outcome]);
  });

  it.each([
    ['ahead', 1],
    ['behind', 300],
  ])("keeps question and answer in order when the phone's clock is %s", (_, id) => {
    update(said(id));
    chat.sendTextMessage('Когда?');
    const { correlationId } = socket().sent[0];
    update(said(id + 1, 'visitor', { content: 'Когда?', correlationId }));
    update(said(id + 2, 'bot', { correlationId }));
    expect(shown()).toEqual([`${id}`, 'Когда?', `${id + 2}`]);
  });

  it('settles after a reconnect what was on its way, and sends only what had not left', () => {
    update(said(1));
    chat.sendTextMessage('Дошло');
    chat.sendTextMessage('Пропало');
    chat.sendFileMessage(new File([], 'a.pdf'));
    const { correlationId } = socket().sent[0];
    dropLine();
    upload$.next({ name: 'a.pdf', url: 'files/1' });
    expect(socket().sent).toEqual([]);

    update(said(1), said(2, 'visitor', { content: 'Дошло', correlationId }));
    expect(shown()).toEqual(['1', 'Дошло', 'Пропало!', 'a.pdf…']);
    expect(socket().sent).toMatchObject([{ type: 'file', url: 'files/1' }]);
  });

  it.each([
    ['before', true],
    ['after', false],
  ])('leaves nothing to the next client when the session ends %s the page', (_, isEarly) => {
    const openPage = () => {
      const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
      return { page, talk: page.runInContext(() => TestBed.inject(ChatTalk).open()) };
    };
    const { page, talk } = openPage();
    update();
    talk.sendFileMessage(new File([], 'a.pdf'));
    if (!isEarly) page.destroy();
    expect([socket().readyState, upload$.observed]).toEqual([Socket.OPEN, true]);
    TestBed.inject(SessionEnds).end('session');
    if (isEarly) page.destroy();
    expect([socket().readyState, upload$.observed]).toEqual([3, false]);
    expect(openPage().talk.messages$.value).toEqual([]);
  });

  it('leaves no hole after a long absence, and asks for history again', () => {
    update(said(1), said(2));
    chat.sendGetHistoryMessage();
    dropLine();
    update(said(40), said(41));
    chat.sendGetHistoryMessage();
    chat.sendGetHistoryMessage();
    expect(shown()).toEqual(['40', '41']);
    expect(socket().sent).toMatchObject([{ type: 'getHistory', offset: 10, messageId: 40 }]);

    tell({ type: 'result', correlationId: socket().sent[0]['correlationId'] });
    update();
    expect(chat.isHistoryReqAllowed).toBe(false);
  });

  it("holds the bot's answer back after a press, and calls the operator for a text", () => {
    const buttons = [
      { label: 'Назад', payload: 'cssClassName:back_button' },
      { label: '-', payload: 'x cssClassName:assign_to_operator' },
    ];
    let offered: unknown;
    chat.botButtons$.subscribe((now) => (offered = now));
    tell({ type: 'state', status: 'aiBot' });
    update();
    chat.sendButtonPressedMessage({ label: 'Карты', payload: 'cards' });
    update(said(101, 'bot', { keyboard: { buttons } }));
    expect(shown()).toEqual([]);
    vi.advanceTimersByTime(800);
    expect([shown(), offered]).toEqual([['101'], null]);
    vi.advanceTimersByTime(500);
    expect(offered).toMatchObject([{ label: 'Назад', isBackButton: true }]);

    chat.sendTextMessage('Помогите');
    expect(socket().sent.slice(1)).toMatchObject([
      { payload: buttons[1].payload },
      { content: 'Помогите' },
    ]);
  });

  it('tries again after growing pauses, and never after the end of the session', () => {
    logIn.mockReturnValue(throwError(() => new Error()));
    socket().onerror?.();
    vi.advanceTimersByTime(7500);
    expect(logIn).toHaveBeenCalledTimes(5);
    expect(chat.isUnableToConnect$.value).toBe(true);

    TestBed.inject(SessionEnds).end('session');
    chat.reconnect();
    vi.advanceTimersByTime(60_000);
    expect(logIn).toHaveBeenCalledTimes(5);
  });

  it('does not wait without end for a socket that never opens', () => {
    vi.advanceTimersByTime(20_000);
    expect(chat.isUnableToConnect$.value).toBe(true);

    vi.advanceTimersByTime(500);
    socket().onopen?.();
    update();
    vi.advanceTimersByTime(60_000);
    expect([Socket.all.length, chat.isUnableToConnect$.value]).toEqual([2, false]);
  });

  it('does not wait without end for its log-in', () => {
    logIn.mockReturnValueOnce(NEVER);
    chat.reconnect();
    vi.advanceTimersByTime(20_000);
    expect([Socket.all.length, chat.isUnableToConnect$.value]).toEqual([1, true]);
    vi.advanceTimersByTime(500);
    update();
    expect([Socket.all.length, chat.isUnableToConnect$.value]).toEqual([2, false]);
  });

  it("gives up on a silent socket, but not by an earlier socket's timer", () => {
    socket().onopen?.();
    vi.advanceTimersByTime(15_000);
    chat.reconnect();
    socket().onopen?.();
    vi.advanceTimersByTime(15_000);
    expect(chat.isUnableToConnect$.value).toBe(false);
    vi.advanceTimersByTime(5000);
    expect(chat.isUnableToConnect$.value).toBe(true);
    expect(Socket.all.filter(({ readyState }) => readyState === Socket.OPEN)).toEqual([]);
  });
});
