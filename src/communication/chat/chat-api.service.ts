import { inject, Service } from '@angular/core';
import { defer, map, Observable } from 'rxjs';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { ChatConfig, ChatVisitor } from './chat-records';

/** The folder's first letter is Cyrillic. */
const CONFIG_PATH = 'resources/Сhat/chat.json';
const LOOPBACK = /^(localhost|127(\.\d+){3}|\[::1\])$/;

export const chatFailure = () => HttpError.create('Ошибка при подключении к чату');

/** The chat's configuration, and the log-in at its service. A failure opens no dialog: the page tells it. */
@Service()
export class ChatApiService {
  private readonly _requests = inject(AnonymousRequestService);

  getConfig(): Observable<ChatConfig | null> {
    return this._requests
      .get<ChatConfig | null>(EndpointConfig.BasePathWithoutJson + CONFIG_PATH, {
        isOptional: true,
      })
      .pipe(map(({ Data }) => Data));
  }

  logIn(touchPoint: string, customVisitorToken: string): Observable<ChatVisitor> {
    return defer(() =>
      this._requests.get<ChatVisitor>(protectedAddress(SettingsLoader.Instance.chatAuthEndpoint), {
        params: { touchPoint, customVisitorToken },
        isOptional: true,
      }),
    ).pipe(
      map(({ Data }) => {
        protectedAddress(Data.endpoints.ws);
        protectedAddress(Data.endpoints.upload);
        return Data;
      }),
    );
  }
}

/** The service knows a client by identifier alone, so nothing travels in the clear beyond this machine. */
export function protectedAddress(address: string | undefined): string {
  if (!address) throw chatFailure();
  const { protocol, hostname } = new URL(address, document.baseURI);
  const allowed = LOOPBACK.test(hostname) ? /^(http|ws)s?:$/ : /^(https|wss):$/;
  if (!allowed.test(protocol)) throw chatFailure();
  return address;
}
