/*
 * Keeps one client's conversation and plays both the bot and the operator. Frames from a joined
 * socket go through `_hear`, which stores texts and files and acts on buttons, ratings and history
 * requests. The status steers the replies: the first technical message brings the bot's menu, an
 * ordinary text or the operator button calls the operator, and thanks return the talk to
 * 'unassigned'. Replies are delayed by timers, and what changes is told to all the joined sockets.
 */
import { randomUUID } from 'node:crypto';
import type { WebSocket } from 'ws';
import type { Bank } from '../../bank.ts';
import { earlierTalks, menu, OPERATOR_BUTTON, operatorAnswer, topics } from './script.ts';

type Author = 'visitor' | 'bot' | 'employee';
type Fields = Record<string, unknown>;
type Message = Fields & { id: string; createdAt: string };

const PAGE = 10;
/**
 * A joining socket gets this many of the latest messages; older ones come by PAGE through
 * 'getHistory'.
 */
const RECENT = 20;
const employee = { name: 'Анна', position: 'Специалист поддержки' };

/** One client's talk with the bot and the operator, told to all of the client's sockets. */
export class Talk {
  readonly token = randomUUID();
  readonly sockets = new Set<WebSocket>();
  /**
   * Kept oldest first: `addHistory` reads the earliest from index 0, and paging slices backwards
   * from a message.
   */
  readonly messages: Message[] = [];
  readonly ratings: unknown[] = [];
  status: 'unassigned' | 'inQueue' | 'assigned' | 'aiBot' = 'unassigned';
  /** What happens to the next message of the client: the line is cut before or after it is stored, or it is refused. */
  mishap?: 'cut-before' | 'cut-after' | 'refuse';
  private readonly _bank: Bank;

  constructor(bank: Bank, login: string) {
    this._bank = bank;
    // Three rounds of twelve lines give 36 messages, that is nine talks on nine days.
    if (login === 'demo') this.addHistory(3 * earlierTalks.length);
  }

  /** Puts so many messages before the earliest, a talk a day. */
  addHistory(count: number): void {
    // Counts back from the earliest message, or from now in an empty talk, so repeated calls go
    // further into the past.
    const end = Date.parse(this.messages[0]?.createdAt ?? this._bank.now().toISOString());
    const earlier = Array.from({ length: count }, (_, index) => {
      const [author, content] = earlierTalks[index % earlierTalks.length];
      // With a count of 8, indexes 0 to 3 fall two days before `end` at minutes 0 to 3, and 4 to 7
      // one day before. Days and talks line up when the count is a multiple of four.
      const at = end - Math.ceil((count - index) / 4) * 86_400_000 + (index % 4) * 60_000;
      return this._message(author, { type: 'text', content }, new Date(at));
    });
    // Nothing is told to open sockets; they find these messages by asking for history.
    this.messages.unshift(...earlier);
  }

  join(socket: WebSocket): void {
    this.sockets.add(socket);
    socket.on('close', () => this.sockets.delete(socket));
    // Node throws on an 'error' event that has no listener, so this one also keeps the process up.
    socket.on('error', () => socket.terminate());
    socket.on('message', (frame) => {
      try {
        this._hear(socket, JSON.parse(String(frame)) as Fields);
      } catch {
        // Reached by broken JSON and by anything `_hear` throws, such as a frame holding `null`.
        socket.close(1003);
      }
    });
    send(socket, this._state());
    send(socket, { type: 'attributesRequest' });
    send(socket, { type: 'update', messages: this.messages.slice(-RECENT) });
  }

  say(author: Author, fields: Fields): void {
    // The fields come after the default, so a caller may replace the type 'text'.
    const message = this._message(author, { type: 'text', ...fields });
    this.messages.push(message);
    this._tell({ type: 'update', messages: [message] });
  }

  cut(): void {
    for (const socket of this.sockets) socket.terminate();
  }

  private _hear(socket: WebSocket, record: Fields): void {
    const { type, correlationId } = record;
    // `_store` sends its own result, as it may have to refuse or stay silent; other records are
    // acknowledged right away.
    if (type === 'text' || type === 'file') return this._store(socket, record);
    send(socket, { type: 'result', correlationId, error: [] });
    if (type === 'rating') this.ratings.push(record['value']);
    if (type === 'buttonPressed') this._press(String(record['payload']));
    if (type === 'getHistory') {
      // The page ends just before the named message: index 25 gives messages 15 to 24. An unknown
      // id gives -1, raised to 0, and so an empty update.
      const end = Math.max(
        0,
        this.messages.findIndex(({ id }) => id === record['messageId']),
      );
      send(socket, { type: 'update', messages: this.messages.slice(Math.max(0, end - PAGE), end) });
    }
  }

  private _store(socket: WebSocket, record: Fields): void {
    const { correlationId, content } = record;
    const { mishap } = this;
    // Cleared before it takes effect, so a mishap hits one message and a retry goes through.
    this.mishap = undefined;
    if (mishap === 'refuse')
      return send(socket, { type: 'result', correlationId, error: ['refused'] });
    if (mishap === 'cut-before') return this.cut();
    const message = this._message('visitor', record);
    this.messages.push(message);
    // The message is kept but gets neither result nor reply; the client meets it again on
    // rejoining.
    if (mishap === 'cut-after') return this.cut();
    send(socket, { type: 'result', correlationId, sentMessage: { id: message.id }, error: [] });
    this._tell({ type: 'update', messages: [message] });
    // Such a message is stored like the rest, but outside 'unassigned' it gets no reply.
    if (String(content).startsWith('[TECH_MESSAGE_491]')) {
      if (this.status === 'unassigned')
        this._offerMenu('Здравствуйте! Выберите тему или напишите свой вопрос.');
    } else if (this.status === 'inQueue' || this.status === 'assigned') this._answer(record);
    else this._callOperator(() => this._answer(record));
  }

  private _press(payload: string): void {
    // Buttons of old messages stay on the client's screen, so presses after the bot has handed
    // over are ignored.
    if (this.status !== 'aiBot') return;
    if (payload === OPERATOR_BUTTON.payload) return this._callOperator();
    const topic = topics.find((one) => one.payload === payload);
    if (!topic) return this._offerMenu('Чем еще могу помочь?');
    this.say('visitor', { content: topic.label });
    this.say('bot', { content: topic.answer, keyboard: { buttons: topic.buttons } });
  }

  private _offerMenu(content: string): void {
    this._setStatus('aiBot');
    this.say('bot', { content, keyboard: { buttons: menu } });
  }

  private _callOperator(then?: () => void): void {
    this._setStatus('inQueue');
    // Assigned at 600 ms, before the typing sign at 800 and the reply at 1800 that `_answer`
    // schedules.
    later(600, () => this._setStatus('assigned'));
    then?.();
  }

  private _answer(record: Fields): void {
    const { content, isLast } = operatorAnswer(record);
    later(800, () => this._tell({ type: 'employeeTyping' }));
    later(1800, () => {
      this.say('employee', { content });
      if (isLast) this._setStatus('unassigned');
    });
  }

  private _setStatus(status: Talk['status']): void {
    // Without this check, reopening the menu would send the same state again.
    if (status === this.status) return;
    this.status = status;
    this._tell(this._state());
  }

  private _state(): Fields {
    return { type: 'state', status: this.status, ...(this.status === 'assigned' && { employee }) };
  }

  private _message(type: Author, fields: Fields, at = this._bank.now()): Message {
    const creator = { type, ...(type === 'employee' && { employee }) };
    // The spread goes first, so a client can't set the id, time or creator of its message.
    return { ...fields, id: randomUUID(), createdAt: at.toISOString(), creator };
  }

  private _tell(record: Fields): void {
    for (const socket of this.sockets) send(socket, record);
  }
}

const send = (socket: WebSocket, record: Fields) => socket.send(JSON.stringify(record));
/**
 * `unref` lets the process end while replies are still pending.
 */
const later = (time: number, work: () => void) => void setTimeout(work, time).unref();
