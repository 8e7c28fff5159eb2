import { DestroyRef, ErrorHandler, inject, Injector, Service } from '@angular/core';
import { log, logFault } from '../diagnostics/log';
import { GlobalEventService } from '../events/global-event.service';
import { ModalService } from '../modal/modal.service';
import { HttpError } from '../requests/http-error';
import { isSessionLost } from '../requests/session-lost';
import { SystemErrorModel, SystemErrorService } from './system-error.service';

/** Takes every error that no caller took. */
@Service()
export class GlobalErrorHandlerService implements ErrorHandler {
  // The handler exists before everything else, those it turns to may need it themselves.
  private readonly _injector = inject(Injector);
  private readonly _life = inject(DestroyRef);

  handleError(error: unknown): void {
    // A call may be given up after the application that made it has ended, as between two tests.
    if (this._life.destroyed) return;
    if (error instanceof HttpError) this._handleRequest(error);
    else this._handleFault(error);
  }

  private _handleRequest(error: HttpError): void {
    // Its texts and bodies may be a client's: only the number may be told.
    log('An unhandled request error', error.StatusCode);
    if (isSessionLost(error)) return this._injector.get(GlobalEventService).unknownSessionEvent();
    // Nobody has said that the client waits for it: no screen about the platform may cover the page.
    error.ErrorCodeText = undefined;
    this._injector.get(ModalService).showError(error);
  }

  private _handleFault(error: unknown): void {
    logFault(error);
    this._injector.get(SystemErrorService).trackMatomo(error);
    if (error instanceof SystemErrorModel && error.isShow()) {
      this._injector.get(ModalService).showError(error);
    }
  }
}
