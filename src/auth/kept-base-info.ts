import { InjectionToken } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { ClientBaseInfoReply } from './model/client-replies';

/** `clientBaseInfo$` of `UserService`, for those of the first load who must not bring that service along. */
export const KEPT_BASE_INFO = new InjectionToken('KEPT_BASE_INFO', {
  factory: () => new BehaviorSubject<Partial<ClientBaseInfoReply> | null>(null),
});
