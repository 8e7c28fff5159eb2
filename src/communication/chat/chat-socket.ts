import { Subscription } from 'rxjs';
import { CHAT_CLOSE_REASON, IncomingRecord, OutgoingRecord } from './chat-records';

const NORMAL_CLOSURE = 1000;

export interface SocketListener {
  opened(): void;
  received(record: IncomingRecord): void;
  /** `closed`: on purpose, by the service. `dropped`: the line was cut. */
  ended(how: 'closed' | 'dropped' | 'failed'): void;
}

/** One web socket. It tells its end once, and nothing after it has been closed from this side. */
export class ChatSocket {
  private readonly _socket: WebSocket;
  private readonly _listening: Subscription;

  constructor(address: string, listener: SocketListener) {
    const socket = (this._socket = new WebSocket(address));
    const end = (how: Parameters<SocketListener['ended']>[0]): void => {
      this.close();
      listener.ended(how);
    };
    socket.onopen = () => listener.opened();
    socket.onerror = () => end('failed');
    socket.onclose = ({ code, reason }) =>
      end(code === NORMAL_CLOSURE || reason === CHAT_CLOSE_REASON ? 'closed' : 'dropped');
    socket.onmessage = ({ data }) => {
      const record = read(data);
      if (record) listener.received(record);
    };
    this._listening = new Subscription(() => {
      socket.onopen = socket.onerror = socket.onclose = socket.onmessage = null;
    });
  }

  /** False when the record has not left. */
  send(record: OutgoingRecord): boolean {
    if (this._socket.readyState !== WebSocket.OPEN) return false;
    this._socket.send(JSON.stringify(record));
    return true;
  }

  close(): void {
    this._listening.unsubscribe();
    this._socket.close(NORMAL_CLOSURE, CHAT_CLOSE_REASON);
  }
}

function read(frame: unknown): IncomingRecord | null {
  try {
    return typeof frame === 'string' ? (JSON.parse(frame) as IncomingRecord | null) : null;
  } catch {
    return null;
  }
}
