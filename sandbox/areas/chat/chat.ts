/*
 * Serves a chat over HTTP and web sockets from state kept in the bank. A client calls the auth
 * path, which finds or makes the Talk for its login and answers with that talk's token; the token
 * then opens the socket and authorises uploads. Messages themselves pass through Talk once
 * `upgrade` has joined a socket to it. The away flag refuses auth, uploads and new sockets alike,
 * and the `chat` control drives the same talks from the outside.
 */
import { randomUUID } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import type { Bank } from '../../bank.ts';
import type { Area } from '../../calls/area.ts';
import type { Upload } from '../../calls/incoming.ts';
import { json, Reply } from '../../calls/replies.ts';
import { Talk } from './talk.ts';

const SOCKET_PATH = '/chat-service/socket/';

/**
 * The handlers pass this same function to `bank.state`, which is how they meet on one set of talks
 * and files.
 */
const service = () => ({
  isAway: false,
  talks: new Map<string, Talk>(),
  files: new Map<string, Upload>(),
});

/**
 * Makes the talk on first use and keeps it, so repeated auth calls for a login get the same token
 * and history.
 */
function talkOf(bank: Bank, login: string): Talk {
  const { talks } = bank.state(service);
  const talk = talks.get(login) ?? new Talk(bank, login);
  talks.set(login, talk);
  return talk;
}

/**
 * An away service knows no token, and an undefined token matches no talk, so callers need one
 * check for both.
 */
function talkByToken(bank: Bank, token: string | undefined): Talk | undefined {
  const { isAway, talks } = bank.state(service);
  return isAway ? undefined : [...talks.values()].find((talk) => talk.token === token);
}

/** The service's web sockets: `upgrade` takes a server's event, and `close` ends them, or the server never would. */
export function chatSockets(bank: Bank) {
  const server = new WebSocketServer({ noServer: true });
  return {
    upgrade: (request: IncomingMessage, line: Duplex, head: Buffer): void => {
      // '/chat-service/socket/abc' splits into '' and 'abc'; a URL without the path yields
      // undefined, and the line is destroyed.
      const talk = talkByToken(bank, request.url?.split(SOCKET_PATH)[1]);
      if (talk) server.handleUpgrade(request, line, head, (socket) => talk.join(socket));
      else line.destroy();
    },
    close: (): void => server.clients.forEach((socket) => socket.terminate()),
  };
}

/** The outside chat service. It knows a client by identifier alone. */
export const chat: Area = {
  paths: {
    'GET /chat-service/v1/auth': (call) => {
      if (call.bank.state(service).isAway) return json({ errorText: 'Away' }, 503);
      const { token } = talkOf(call.bank, call.customer(call.text('customVisitorToken')).login);
      const { origin } = call.incoming;
      return json({
        visitorToken: token,
        endpoints: {
          upload: `${origin}/chat-service/upload`,
          ws: origin.replace(/^http/, 'ws') + SOCKET_PATH + token,
        },
      });
    },

    'POST /chat-service/upload': (call) => {
      const token = call.header('Authorization').replace('Bearer ', '');
      if (!talkByToken(call.bank, token)) return json({ errorText: 'Unauthorized' }, 401);
      const file = call.incoming.uploads.find(({ field }) => field === 'fileUpload');
      if (!file) return json({ errorText: 'No file' }, 400);
      const id = randomUUID();
      // The bytes stay under a fresh id, so two files with the same name don't overwrite each
      // other.
      call.bank.state(service).files.set(id, file);
      return json({ name: file.name, url: `${call.incoming.origin}/chat-service/files/${id}` });
    },

    'GET /chat-service/files/*': ({ bank, incoming }) => {
      const file = bank.state(service).files.get(incoming.path.replace(/^.*\//, ''));
      if (!file) return json({ errorText: 'No such file' }, 404);
      // Nothing that a client has sent becomes a page of this origin.
      const isHarmless = /^(image\/(png|jpeg)|application\/pdf)$/.test(file.type);
      // An image/png goes out under its own type, a text/html as plain bytes.
      return new Reply(200, file.bytes, isHarmless ? file.type : 'application/octet-stream');
    },
  },

  controls: {
    /** `{ login, away, mishap, say, history }`, each optional. Answers the talk as the service holds it. */
    chat: (bank, { login = 'demo', away, mishap, say, history }) => {
      const talk = talkOf(bank, String(login));
      // An explicit `false` brings the service back, while leaving `away` out keeps the flag as it
      // was.
      if (away !== undefined) bank.state(service).isAway = Boolean(away);
      if (away) for (const one of bank.state(service).talks.values()) one.cut();
      if (mishap) talk.mishap = mishap as Talk['mishap'];
      if (history) talk.addHistory(Number(history));
      if (say) talk.say('employee', { content: say });
      // Sockets leave the set on their close event, so the count may still include lines cut just
      // above.
      const { messages, ratings, status, sockets } = talk;
      return { messages, ratings, status, sockets: sockets.size };
    },
  },
};
