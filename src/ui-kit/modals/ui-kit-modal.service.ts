import { ComponentRef, inject, Injector, Service, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, Observable, Subscription } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { isMissingCode, MissingCode } from '@bank/core/errors/missing-code.service';
import { SystemErrorModel, SystemErrorService } from '@bank/core/errors/system-error.service';
import { ButtonModel } from '@bank/core/modal/button-model';
import {
  ConfirmDialog,
  MessageDialog,
  ModalContainer,
  ModalService,
  ShowModalOptions,
} from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { Layers } from '@bank/core/navigation/layers';
import { pageLeft } from '@bank/core/navigation/until-page-left';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { UnknownOutcomeTitle } from '@bank/core/requests/lost-answer';
import type { ConfirmModalBase } from '../dialogs/confirm-modal-base';
import { Dlg, type MessageButton } from '../dialogs/dlg';
import type { AppMessageModalComponent } from '../dialogs/message-dialog';
import { ToastsService } from '../toasts/toasts.service';
import { ContainerDirective } from './container.directive';
import { ModalContainerComponent } from './modal-container';

/** The places over the page in which the service shows things. */
export interface ModalPlaces {
  readonly dialogAncor: ContainerDirective;
  readonly modalContainer: ModalContainerComponent;
  readonly modalControlContainer?: ModalContainerComponent;
  readonly modalHintContainer?: ModalContainerComponent;
}

@Service()
export class UiKitModalService extends ModalService {
  private readonly _layers = inject(Layers);
  private readonly _errors = inject(SystemErrorService);
  private readonly _toasts = inject(ToastsService);
  private readonly _injector = inject(Injector);
  private readonly _calendar = new BehaviorSubject(false);
  private _messageDialogType?: Type<AppMessageModalComponent>;
  private _confirmDialogType?: Type<ConfirmModalBase>;
  private _newConfirmDialogType?: Type<ConfirmModalBase>;
  private _places?: ModalPlaces;
  private _dialog: ComponentRef<unknown> | null = null;

  constructor() {
    super();
    onSessionEnd(() => this._forgetClient());
    pageLeft()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._closeBeneath());
  }

  get IsOpenModal(): boolean {
    return this._layers.top() !== null;
  }

  get InnerComponentInstanse(): unknown {
    return this._places?.modalContainer.InnerComponent?.instance ?? null;
  }

  override set IsOpenCalendarModel(open: boolean) {
    this._calendar.next(open);
  }

  get isOpenCalendarModel(): Observable<boolean> {
    return this._calendar;
  }

  override initialize(
    messageDialog: Type<AppMessageModalComponent>,
    confirmDialog: Type<ConfirmModalBase>,
    places: ModalPlaces,
    _unused: boolean,
    newConfirmDialog: Type<ConfirmModalBase>,
  ): void {
    this._messageDialogType = messageDialog;
    this._confirmDialogType = confirmDialog;
    this._newConfirmDialogType = newConfirmDialog;
    this._places = places;
  }

  closeAll(): Promise<void> {
    this._removeDialog();
    const [main, control, hint] = this._fromBelow;
    if (hint?.Visible && hint.closesOnBack) hint.close();
    else if (control?.Visible) control.innerClose();
    else if (main?.Visible && main.closesOnBack) main.innerClose();
    return Promise.resolve();
  }

  showModal<T extends AnyModal>(
    type: Type<T>,
    options: ShowModalOptions = {},
  ): ModalContainer<T> | null {
    return this._load(this._placeFor(options), type, options);
  }

  showControlModal<T extends AnyModal>(type: Type<T>): ModalContainer<T> | null {
    return this._load(this._places?.modalControlContainer, type);
  }

  /** Shows a dialog in place of the former one, which ends without a word. */
  showLayer<T>(type: Type<T> | undefined): ComponentRef<T> | null {
    this._removeDialog();
    if (!this._places || !type) return null;
    const dialog = this._places.dialogAncor.viewContainerRef.createComponent(type);
    dialog.onDestroy(() => {
      if (this._dialog === dialog) this._dialog = null;
    });
    this._dialog = dialog;
    return dialog;
  }

  showError(
    error: unknown,
    logo = false,
    title?: string,
  ): ComponentRef<MessageDialog> | null | undefined {
    if (error instanceof HttpError && error.IsTold) return undefined;
    if (isMissingCode(error)) {
      this._injector.get(MissingCode).tell();
      return undefined;
    }
    if (error instanceof HttpError && error.ShowToast) {
      void this._tellFailure(error);
      return undefined;
    }
    if (error instanceof Error) log(error);
    if (typeof error === 'string' || error instanceof HttpError) this._errors.trackMatomo(error);
    // Whatever its caller would call it, an order that may be done has not failed.
    const isUnknown = error instanceof HttpError && error.OutcomeUnknown;
    return this._showMessage({
      title: isUnknown ? UnknownOutcomeTitle : title || 'Операция не удалась',
      message: textOf(error) || 'Возможно, случилась перегрузка сервера, попробуйте позже',
      css: isUnknown ? 'isAttention' : 'isError',
      errorSvg: error instanceof SystemErrorModel ? error.getErrImg() : null,
      logo,
      customButton: buttonOf(error),
    });
  }

  showInfo(message: string, title?: string): ComponentRef<MessageDialog> | null {
    return this._showMessage({
      title: title || 'Новое сообщение от Банка',
      message,
      css: 'isInfo',
    });
  }

  showSuccess(message: string): ComponentRef<MessageDialog> | null {
    return this._showMessage({ title: 'Операция прошла успешно', message, css: 'isSuccess' });
  }

  showStatic(text: string, message?: string): ComponentRef<MessageDialog> | null {
    return this._showMessage({
      title: message || text,
      message: message ? text : '',
      css: 'isStatic',
    });
  }

  showUnclosableModal(text: string, message?: string): ComponentRef<MessageDialog> | null {
    return this._showMessage({ title: message || text, message: message ? text : '' });
  }

  showConfirm(
    title: string | null,
    okButton: ButtonModel,
    cancelButton: ButtonModel | null,
    message?: string,
    withIcon?: boolean,
    modifier?: string,
  ): ComponentRef<ConfirmDialog> | null {
    return this._ask(this._confirmDialogType, {
      title,
      okButton,
      cancelButton,
      message,
      withIcon,
      cssModifer: modifier,
    });
  }

  showConfirmNew(
    title: string | null,
    okButton: ButtonModel | null,
    cancelButton: ButtonModel | null,
    message?: string,
    withIcon?: boolean,
  ): ComponentRef<ConfirmDialog> | null {
    return this._ask(this._newConfirmDialogType, {
      title,
      okButton,
      cancelButton,
      message,
      withIcon,
      cssModifer: 'confirm-new',
    });
  }

  private _load<T extends AnyModal>(
    container: ModalContainerComponent | undefined,
    type: Type<T>,
    { isHttpError, outlastsPage }: ShowModalOptions = {},
  ): ModalContainer<T> | null {
    if (!container) return null;
    const component = container.load(type, !isHttpError);
    container.outlastsPage = !!(isHttpError || outlastsPage);
    const cancelled: Subscription = component.instance.cancel.subscribe(() => {
      if (container.InnerComponent === component) container.close();
    });
    component.onDestroy(() => cancelled.unsubscribe());
    return container as ModalContainer<T>;
  }

  /** A breakdown of the platform has a screen of its own, which takes nobody's place. */
  private async _tellFailure({ ErrorCodeText }: HttpError): Promise<void> {
    if (ErrorCodeText === 'PLATFORM_INTERNAL_ERROR') {
      const { PlatformInternalErrorComponent } = await import('../dialogs/platform-internal-error');
      const options = { hideClose: true, offOverlayClose: true };
      if (!this.IsOpenModal) return this.showModal(PlatformInternalErrorComponent)?.open(options);
    }
    this._toasts.showAttentionToast('Что-то пошло не так. Попробуйте позже');
  }

  private _showMessage(
    fields: Partial<AppMessageModalComponent>,
  ): ComponentRef<MessageDialog> | null {
    const dialog = this.showLayer(this._messageDialogType);
    if (dialog) Object.assign(dialog.instance, fields);
    return dialog;
  }

  private _ask(
    type: Type<ConfirmModalBase> | undefined,
    { withIcon, cssModifer, message, ...fields }: Partial<Record<keyof ConfirmModalBase, unknown>>,
  ): ComponentRef<ConfirmDialog> | null {
    const dialog = this.showLayer(type);
    if (!dialog) return null;
    Object.assign(dialog.instance, fields, { message: message ?? null });
    if (withIcon) dialog.instance.withIcon = true;
    if (typeof cssModifer === 'string') dialog.instance.cssModifer = cssModifer;
    dialog.instance.complete.subscribe(() => dialog.destroy());
    return dialog;
  }

  /** What a client had open must not be there for the next one. A message may tell why it has gone. */
  private _forgetClient(): void {
    if (!(this._dialog?.instance instanceof Dlg)) this._removeDialog();
    for (const place of this._fromBelow.toReversed()) {
      if (place?.Visible && place.closesOnBack) place.innerClose();
    }
  }

  /** A result that has come late, or a message, may lead away from the page whose sheet lies beneath it. */
  private _closeBeneath(): void {
    const places = this._fromBelow;
    const top = this._dialog ? places.length : places.findLastIndex((one) => one?.InnerComponent);
    for (const [height, place] of places.entries()) {
      if (height < top && place?.Visible && !place.outlastsPage) place.innerClose();
    }
  }

  private _placeFor({
    isAbove,
    isHint,
    isHttpError,
  }: ShowModalOptions): ModalContainerComponent | undefined {
    const fromBelow = this._fromBelow;
    const [main, control, hint] = fromBelow;
    if (isAbove) {
      const top = fromBelow.findLastIndex((place) => place?.isTaken);
      // Under a hint, such as the question about a lost connection, rather than in an order's place.
      return fromBelow[top + 1] ?? fromBelow.find((place) => !place?.isTaken) ?? hint ?? main;
    }
    // What a client has open, such as a payment's result or its code, outlasts a lost connection.
    const isTaken = !!(main?.InnerComponent ?? control?.InnerComponent);
    return ((isHint || (isHttpError && isTaken)) && hint) || main;
  }

  private get _fromBelow(): readonly (ModalContainerComponent | undefined)[] {
    const places = this._places;
    return [places?.modalContainer, places?.modalControlContainer, places?.modalHintContainer];
  }

  private _removeDialog(): void {
    this._dialog?.destroy();
    this._dialog = null;
  }
}

function textOf(error: unknown): string | undefined {
  if (typeof error === 'string') return error;
  if (error instanceof HttpError) return error.ErrorText;
  if (error instanceof SystemErrorModel) return error.getText();
  return error instanceof Error ? error.message : undefined;
}

/** An error of the bank may offer a way on. */
function buttonOf(error: unknown): MessageButton | null {
  const data = error instanceof HttpError && (error.Data as Partial<MessageButton> | undefined);
  return data && data.title && data.route ? { title: data.title, route: data.route } : null;
}
