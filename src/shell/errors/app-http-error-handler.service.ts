/*
 * Sorts a failed call into one of several ends: handed on untouched, held behind a connection
 * dialog, finished with the session, or explained and returned to its caller. handleError makes
 * the choice, and the order of its checks matters. Connection failures go to the base class, with
 * onHttpError supplying the dialog that replays or cancels the held calls. The closing function of
 * a pending dialog is kept in a field, so that the end of a session can give it up.
 */
import { inject, Service } from '@angular/core';
import { ignoreElements, Observable, of, ReplaySubject, take, throwError } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import {
  HttpErrorHandlerService,
  RequestFactory,
} from '@bank/core/requests/http-error-handler.service';
import { GenericResponse } from '@bank/core/requests/request-types';
import { isSessionLost } from '@bank/core/requests/session-lost';
import { NoConnectionModalComponent } from '@bank/ui-kit/dialogs/no-connection-modal';

const UnavailableText =
  'Извините, в данный момент сервис временно недоступен. Пожалуйста, попробуйте позже';
const OfflineText = 'Отсутствует подключение к интернету';
const SelfEmployedUnavailableText =
  'Сервис временно недоступен . Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в Банк';

/** Decides what a client sees when a call fails, and what its caller gets. */
@Service()
export class AppHttpErrorHandlerService extends HttpErrorHandlerService {
  private readonly _modals = inject(ModalService);
  private readonly _events = inject(GlobalEventService);
  private _closeDialog?: () => void;

  constructor() {
    super();
    // Nobody waits for the former session's calls any more.
    onSessionEnd(() => this._closeDialog?.());
  }

  override handleError(
    error: HttpError,
    send: RequestFactory,
    isOptional?: boolean,
  ): Observable<GenericResponse> {
    // Comes first, so that a call with an unknown outcome reaches neither the retry dialog, where
    // a replay could carry it out twice, nor explain, which would overwrite its text.
    if (error.OutcomeUnknown) return throwError(() => error);
    if (this.isHttpConnectionError(error)) {
      // This one address is kept out of the retry dialog: its caller fails at once, after a
      // message of its own.
      const bankStatus = `${EndpointConfig.SelfEmployedEndpoint}account/get-user-bank-status`;
      if (error.Url !== bankStatus) return super.handleError(error, send, isOptional);
      this._modals.showError(SelfEmployedUnavailableText);
      error.IsTold = true;
      return throwError(() => error);
    }
    // take(1) has to stand before ignoreElements: it completes the stream at the first event,
    // while the caller gets neither a value nor an error.
    if (isSessionLost(error)) {
      this._events.unknownSessionEvent();
      // Its caller ends with the session and not before: an order must not pass for one given up.
      return this._events
        .listenEvent<never>(GlobalEventType.UnknownSessionEvent)
        .pipe(take(1), ignoreElements());
    }
    this.explain(error);
    return throwError(() => error);
  }

  override explain(error: HttpError): void {
    const entry = this.errorDictionary.get(String(error.ErrorCode));
    // A browser gives no reason why nothing came back.
    const isOffline = error.StatusCode === 0 && !navigator.onLine;
    // A dictionary entry wins over the offline text, even with an empty title, which then reads
    // 'Ошибка'.
    error.ErrorText = entry
      ? entry['@Title'] || 'Ошибка'
      : isOffline
        ? OfflineText
        : UnavailableText;
    // Matches 300 to 599, so 500 counts, while 0 and -6 do not.
    const isServerFailure = /^[345]\d\d$/.test(String(error.StatusCode));
    error.ShowToast = !entry && isServerFailure && !error.NeedsConfirmation;
    // A toast needs a code: a 500 without one leaves here with '0', and an existing code is kept.
    if (error.ShowToast) error.ErrorCode ||= '0';
  }

  protected onHttpError(replay: () => Observable<unknown>, cancel: () => void): Observable<void> {
    const modal = openModal(this._modals, NoConnectionModalComponent, undefined, {
      isHttpError: true,
      hideClose: true,
      offOverlayClose: true,
    });
    // Without a dialog there is nobody to ask, so the calls are cancelled and the result emits at
    // once.
    if (!modal) {
      cancel();
      return of(undefined);
    }
    const { content: dialog, close } = modal;
    // Replays the outcome to a subscriber that comes after the dialog has been settled.
    const finished = new ReplaySubject<void>(1);
    let isPending = true;
    // The first outcome wins. Later ones get false, which lets the closing signals below overlap
    // without cancelling or reporting twice.
    const finish = (): boolean => {
      if (!isPending) return false;
      isPending = false;
      this._closeDialog = undefined;
      finished.next();
      finished.complete();
      return true;
    };
    const connected = (): void => {
      if (!finish()) return;
      // Closing may set off givenUp through the subscriptions below. As finish has already run,
      // that does nothing, and the answered calls are not cancelled.
      close();
      dialog.submit.next(undefined);
    };
    const givenUp = (): void => {
      if (!isPending) return;
      // Whoever sends again by hand must not find the old call sent beside the new one.
      cancel();
      finish();
      this._events.triggerEvent({ type: GlobalEventType.ConnectionError });
    };

    dialog.TryRepeat.subscribe(() => {
      dialog.Loading = true;
      replay().subscribe({
        next: connected,
        error: () => {
          // An answer, though not a good one, means that the connection is back.
          if (this.hasParked) dialog.Loading = false;
          else connected();
        },
      });
    });
    this._closeDialog = () => {
      close();
      givenUp();
    };
    dialog.OnClose.subscribe(this._closeDialog);
    // Covers a dialog that ends without its own close button, for instance when another window
    // takes its place.
    modal.end$.subscribe(givenUp);
    return finished;
  }
}
