import { ComponentRef, Type } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { ButtonModel } from './button-model';
import { AnyModal } from './modal-component-base';

export type ModalHeight =
  'full' | 'auto' | 'hint' | 'height-95-percent' | 'modal-close-button-inside';

export interface ModalOpenOptions {
  heightModal?: ModalHeight;
  hideClose?: boolean;
  /** A tap beside the frame does not close it. */
  offOverlayClose?: boolean;
  closeButtonInside?: boolean;
  /** What a screen reader calls the cross; "Закрыть" unless named. */
  closeName?: string;
}

/** The place in the root component that holds one modal at a time. */
export interface ModalContainer<T = AnyModal> {
  /** The modal's component, until the frame has faded out. */
  readonly InnerComponent: ComponentRef<T> | null;
  /** Tells, once, that the client closed the frame; a close by the caller is not announced. */
  readonly onClose: Observable<void>;
  /** Shows the frame; the promise resolves when it has opened. */
  open(options?: ModalOpenOptions, className?: string): Promise<void>;
  close(): void;
  /** Closes as the client does, with the notification. */
  innerClose(): void;
}

export interface ShowModalOptions {
  isHint?: boolean;
  /** Lies over whatever is open, and leads back to it. */
  isAbove?: boolean;
  /** Stays when what lies above it leads to another page, unlike the sheet of a page. */
  outlastsPage?: boolean;
  /** The dialog of a lost connection: it lies over what is open, and `closeAll` leaves it. */
  isHttpError?: boolean;
}

/** What callers may do with a message dialog. */
export interface MessageDialog {
  title: string;
  message: string;
  /** False from the tap that closes it. */
  readonly opened: boolean;
  /** Tells the end once it has left the screen. */
  readonly close: Subject<boolean>;
}

/** What callers may do with a confirmation dialog. */
export interface ConfirmDialog {
  okButton: ButtonModel | null;
  cancelButton: ButtonModel | null;
  /** Until the client closes it. */
  readonly visible: boolean;
  readonly close: Subject<boolean>;
}

/** The only way to show modals, questions and messages. Before `initialize` nothing is shown. */
export abstract class ModalService {
  /** Whether a modal, a sheet or a dialog is open: going back then closes the topmost one. */
  abstract readonly IsOpenModal: boolean;
  /** The component in the main container. */
  abstract readonly InnerComponentInstanse: unknown;
  /** Date pickers tell here that their calendar is open. */
  abstract set IsOpenCalendarModel(open: boolean);
  abstract readonly isOpenCalendarModel: Observable<boolean>;

  /** Binds the service to the places of the root component. */
  initialize(
    _messageDialog: Type<unknown>,
    _confirmDialog: Type<unknown>,
    _root: unknown,
    _unused: boolean,
    _newConfirmDialog: Type<unknown>,
  ): void {
    throw new Error('Not implemented');
  }

  /**
   * Removes the dialog, and below it the topmost modal: the hint, else the list of a form control,
   * else the main modal. The dialog of a lost connection stays. The screen is free when it returns.
   */
  abstract closeAll(): Promise<void>;
  /** Puts a component into the main (or hint) container; the caller initialises and opens it. */
  abstract showModal<T extends AnyModal>(
    type: Type<T>,
    options?: ShowModalOptions,
  ): ModalContainer<T> | null;
  /** The same in the container above, for the lists and pickers of form controls. */
  abstract showControlModal<T extends AnyModal>(type: Type<T>): ModalContainer<T> | null;
  /** Shows any error; nothing is returned when it became a toast. */
  abstract showError(
    error: unknown,
    logo?: boolean,
    title?: string,
  ): ComponentRef<MessageDialog> | null | undefined;
  abstract showInfo(message: string, title?: string): ComponentRef<MessageDialog> | null;
  abstract showSuccess(message: string): ComponentRef<MessageDialog> | null;
  abstract showStatic(text: string, message?: string): ComponentRef<MessageDialog> | null;
  abstract showUnclosableModal(text: string, message?: string): ComponentRef<MessageDialog> | null;
  abstract showConfirm(
    title: string | null,
    okButton: ButtonModel,
    cancelButton: ButtonModel | null,
    message?: string,
    withIcon?: boolean,
    modifier?: string,
  ): ComponentRef<ConfirmDialog> | null;
  abstract showConfirmNew(
    title: string | null,
    okButton: ButtonModel | null,
    cancelButton: ButtonModel | null,
    message?: string,
    withIcon?: boolean,
  ): ComponentRef<ConfirmDialog> | null;
}
