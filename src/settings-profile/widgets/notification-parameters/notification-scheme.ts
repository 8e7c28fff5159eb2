import {
  Component,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import {
  catchError,
  EMPTY,
  exhaustMap,
  finalize,
  map,
  merge,
  Observable,
  share,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { ConfirmationManagerService } from '@bank/operations/older-confirmation/confirmation-manager.service';
import { orderGuard } from '@bank/operations/order-guard';
import { PageLeaving } from '@bank/operations/page-leaving';
import { AccordeonComponent } from '@bank/ui-kit/accordion/accordeon';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { NotificationAbonentFormModel } from '../../model/notification-abonent-form-model';
import { NotificationTokenType } from '../../model/notification-models';
import { NotificationAbonentsModel } from '../../model/notification-parameters-model';
import { ChangeOutcome, ChangeResult, NotificationService } from '../../notification.service';
import { SettingsAccordionComponent } from '../settings-accordion/settings-accordion';
import { AbonentAddEditModalComponent, AbonentEditMode } from './abonent-add-edit-modal';
import { AbonentActionsModalComponent, SchemeActionsModalComponent } from './choice-sheets';
import { NotificationAbonentComponent } from './notification-abonent';

const unknownAdvice = 'Проверьте список получателей, прежде чем повторить.';

/** The recipients of one scheme. It sends their changes, and its rows change only with the bank's yes. */
@Component({
  selector: 'notification-scheme',
  imports: [
    AccordeonComponent,
    NotificationAbonentComponent,
    SettingsAccordionComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './notification-scheme.html',
  encapsulation: ViewEncapsulation.None,
})
export class NotificationSchemeComponent {
  readonly model = input.required<NotificationAbonentsModel>();
  readonly tokenType = input.required<`${NotificationTokenType}`>();
  /** Only the bank knows now who the recipients are. */
  readonly stale = output();

  private readonly _notifications = inject(NotificationService);
  private readonly _confirmations = inject(ConfirmationManagerService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _modals = inject(ModalService);
  private readonly _lifetime = inject(DestroyRef);
  private readonly _isOnDisplay = onDisplay();
  protected readonly guard = orderGuard();
  protected readonly isOpen = signal(true);

  protected add(): void {
    askInModal(this._modals, SchemeActionsModalComponent, []).subscribe((mode) =>
      this._edit(this.model().newAbonent(mode === 'phone' ? 'sms.smpp' : 'email'), mode),
    );
  }

  protected showActions(row: NotificationAbonentFormModel): void {
    askInModal(this._modals, AbonentActionsModalComponent, []).subscribe((action) =>
      action === 'edit' ? this._edit(row.draft(), action) : this._delete(row),
    );
  }

  private _edit(form: NotificationAbonentFormModel, mode: AbonentEditMode): void {
    const modal = openModal(this._modals, AbonentAddEditModalComponent, [form, mode]);
    if (!modal) return;
    let isLeft = false;
    const left$ = merge(modal.content.cancel, modal.end$).pipe(take(1), share());
    left$.subscribe(() => (isLeft = true));
    modal.content.submit
      .pipe(
        takeUntil(left$),
        take(1),
        exhaustMap(() => this._save(form, () => !isLeft).pipe(finalize(modal.close))),
      )
      .subscribe();
  }

  private _save(form: NotificationAbonentFormModel, isWanted: () => boolean): Observable<void> {
    const sent = form.toModel();
    const request = sent.toDto(this.tokenType());
    const block = this.model();
    return this._send(() => this._notifications.editAbonent(request), form, isWanted).pipe(
      map((result) => {
        const id = result?.AbonentId ?? sent.Id;
        // Without its identifier a new row could be neither changed nor deleted.
        if (id) block.keep(form, sent, id);
        else this._readAnew();
      }),
    );
  }

  private _delete(row: NotificationAbonentFormModel): void {
    const request = { Id: row.dataModel.Id, TokenType: this.tokenType(), TokenId: row.TokenId };
    const block = this.model();
    this._send(() => this._notifications.deleteAbonent(request), row).subscribe(() => {
      row.isDeleted = true;
      block.updateModel();
    });
  }

  /** Delivers the bank's yes and tells every failure. No code is asked for a change that is no longer wanted. */
  private _send(
    change: () => Observable<ChangeOutcome>,
    form: NotificationAbonentFormModel,
    isWanted = () => true,
  ): Observable<ChangeResult | undefined> {
    const isCalledOff = this._leaving.watch();
    // In this order: whoever has left with the sheet still open is told, too.
    const isOff = (): boolean => isCalledOff() || !isWanted();
    return this.guard
      .send(() => this._confirmations.follow(change(), { unknownAdvice }, isOff), {
        form,
        movesMoney: false,
        unknownAdvice,
      })
      .pipe(
        tap(() => {
          if (!this._isOnDisplay()) this._modals.showSuccess('Получатели оповещений изменены');
        }),
        catchError((error: HttpError) => {
          this._modals.showError(error);
          if (error.OutcomeUnknown) this._readAnew();
          return EMPTY;
        }),
      );
  }

  private _readAnew(): void {
    if (!this._lifetime.destroyed) this.stale.emit();
  }
}
