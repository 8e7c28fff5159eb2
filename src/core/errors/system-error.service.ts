import { inject, Service } from '@angular/core';
import { HttpError } from '../requests/http-error';
import { EventTrackerService } from '../statistics/event-tracker.service';

export interface SystemErrorRecord {
  show?: boolean;
  text?: string;
  errObj?: Error;
}

/** Asks for a message with a picture about something that went wrong in the application itself. */
export class SystemErrorModel {
  private constructor(private readonly _record: SystemErrorRecord) {}

  static create(record: SystemErrorRecord = {}): SystemErrorModel {
    return new SystemErrorModel(record);
  }

  getText(): string {
    return this._record.text || 'Что-то пошло не так. Уже исправляем.';
  }

  /** Whether the client is to see it; it is reported in any case. */
  isShow(): boolean {
    return this._record.show ?? true;
  }

  getErrImg(): string {
    return '/static/defaultImg/cat-error.svg';
  }

  getErrObj(): Error | undefined {
    return this._record.errObj;
  }
}

/** What the statistics call the errors that clients met. */
export enum ErrorEventCategory {
  MODAL_ERROR = 'Modal errors',
  TOAST_ERROR = 'Toast errors',
  SYSTEM_ERROR = 'System errors',
}

/** Tells the statistics about errors. */
@Service()
export class SystemErrorService {
  private readonly _tracker = inject(EventTrackerService);

  trackMatomo(error: unknown): void {
    this._tracker.trackEventWithThrottle(...describe(error));
  }
}

type ErrorEvent = [category: ErrorEventCategory, text: string, details?: string];

function describe(error: unknown): ErrorEvent {
  if (typeof error === 'string') return [ErrorEventCategory.MODAL_ERROR, error];
  if (error instanceof HttpError) {
    return error.ShowToast
      ? [
          ErrorEventCategory.TOAST_ERROR,
          'Что-то пошло не так. Попробуйте позже',
          requestDetails(error),
        ]
      : [ErrorEventCategory.MODAL_ERROR, error.ErrorText ?? '', requestDetails(error)];
  }
  if (error instanceof SystemErrorModel) {
    return [ErrorEventCategory.SYSTEM_ERROR, error.getErrObj()?.message || error.getText()];
  }
  if (error instanceof Error) return [ErrorEventCategory.SYSTEM_ERROR, error.message];
  return [
    ErrorEventCategory.MODAL_ERROR,
    'Возможно, случилась перегрузка сервера, попробуйте позже',
  ];
}

/** The query of an address may identify the client, so it stays here. */
function requestDetails(error: HttpError): string | undefined {
  const { ErrorCode = '', ErrorCodeText = '', StatusCode = '', Url } = error;
  if (!ErrorCodeText && !StatusCode && !Url) return undefined;
  const address = Url?.split('?')[0] ?? '';
  return `ErrorCode: ${ErrorCode}; ErrorCodeText: ${ErrorCodeText}; StatusCode: ${StatusCode}; URL: ${address}`;
}
