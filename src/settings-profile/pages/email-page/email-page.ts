/*
 * Edits the client's e-mail address together with the advertising consent and sends both in one
 * guarded request. The form is computed from the record in ShownClientRecords and is built anew
 * when the content of that record changes or when _renewals is counted up. An accepted reply opens
 * the confirmation dialog, after which the way may lead to the main page; an error is shown and
 * the form stays. The guard also gets a hook that reads the record again, so that the form can
 * follow what the bank holds.
 */
import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { defaultIfEmpty, map } from 'rxjs';
import { ClientReclameInfoReply, MailConfirmationReply } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { log } from '@bank/core/diagnostics/log';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { refusal } from '@bank/core/requests/judge-order';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import {
  ADVERT_CONSENT,
  ClientReclameInfoFormModel,
} from '../../model/client-reclame-info-form-model';
import { ShownClientRecords } from '../../shown-client-records';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';
import {
  CommercialInfoHintComponent,
  MailConfirmationModalComponent,
  MailStatus,
} from './email-modals';

/** The client's e-mail address and the consent to advertising, which go to the bank together. */
@Component({
  imports: [
    AlertComponent,
    CheckboxControl,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SettingsPageCss,
    SvgComponent,
    TextControl,
    UiButtonComponent,
  ],
  templateUrl: './email-page.html',
  styles: `
    @use 'drawing';

    .email-page__consent {
      display: flex;
      align-items: flex-start;

      > checkbox-control {
        flex: 1;
      }
    }

    .email-page__hint {
      @include drawing.icon-button;

      flex: none;
      margin-right: -10px;
      color: var(--text-faint);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class EmailPageComponent {
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _untilSessionEnds = untilSessionEnds();
  private readonly _isOnDisplay = onDisplay();
  /** Counts the readings after the client's own changes: each brings the form what the bank holds. */
  private readonly _renewals = signal(0);
  /**
   * Stays undefined until the load has a value, and the form with it. Records are compared as JSON
   * text, so a new answer with the same content keeps the old object, and the form with the typed
   * text survives. The same fields in another order would count as a change.
   */
  private readonly _record = computed(
    // Only then have both records come.
    () => (this.records.load.value() ? this.records.clientReclameInfo() : undefined),
    // The main page has it read at each showing, and the answer may come while the client types.
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );

  protected readonly guard = inject(OrderGuards).of('email');
  protected readonly records = new ShownClientRecords();
  protected readonly consent = ADVERT_CONSENT;

  /**
   * The count is read only to make it a dependency: raising it builds a new form even when the
   * record is equal to the last one, as when the bank still holds the old address. untracked keeps
   * the reads inside _formOf, such as clientInfo(), from becoming dependencies; otherwise fresh
   * base data would replace the form while the client types.
   */
  protected readonly form = computed(() => {
    this._renewals();
    const record = this._record();
    return record && untracked(() => this._formOf(record));
  });

  protected showChannels(): void {
    openModal(this._modals, CommercialInfoHintComponent, undefined, {
      isHint: true,
      heightModal: 'hint',
    });
  }

  protected requestMailConfirmation(form: ClientReclameInfoFormModel): void {
    if (!form.canBeSent) return;
    // Both values are taken once before the order, so the dialog names the very address that was
    // sent, even if the field changes in the meantime.
    const email = form.typedEmail;
    const consent = form.getFormValue('advertAgree') ? 1 : 0;
    // accepted() runs inside the guarded call, so a reply that carries a refusal reaches the guard
    // as an error and not as a finished order.
    this.guard
      .send(() => this._user.requestMailConfirmationCB(email, consent).pipe(map(accepted)), {
        movesMoney: false,
        // The form is not touched here directly; _readAnew raises the count once an answer has
        // come.
        stale: () => this._readAnew(),
        unknownAdvice: 'Проверьте, сохранился ли адрес и пришло ли письмо, прежде чем повторить.',
      })
      .subscribe({
        next: (reply) => this._showResult(reply, email),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** A record without the consent must not take back the one that the base data tell of. */
  private _formOf(record: ClientReclameInfoReply): ClientReclameInfoFormModel {
    // With ?? a false in the record stands as the client's answer, and only null or undefined
    // falls back to the base data. False in the record and true in the base data give false;
    // undefined and true give true.
    const advertAgree = record.advertAgree ?? this.records.clientInfo()?.advertAgree;
    return new ClientReclameInfoFormModel({ ...record, advertAgree });
  }

  private _showResult(reply: MailConfirmationReply, email: string): void {
    // The dialog's button sends no value of its own, so map turns the mere arrival of an answer
    // into true. If the dialog ends without one, defaultIfEmpty supplies false; without it the
    // subscriber would not run at all and the client would stay on this page.
    const answer$ = askInModal(this._modals, MailConfirmationModalComponent, [reply, email], {
      ...AsResult,
      heightModal: 'full',
    });
    // However the modal is left, the way leads to the main page. A client who has gone elsewhere
    // before the bank answered takes it by the button only.
    answer$
      .pipe(
        map(() => true),
        defaultIfEmpty(false),
        this._untilSessionEnds(),
      )
      .subscribe((isWanted) => {
        if (isWanted || this._isOnDisplay()) void this._navigation.navigateRoot('/cabinet/main');
      });
  }

  /**
   * The answer serves only as a sign that a record has come, since the form takes its content from
   * clientReclameInfo(). Counting after the answer, and not at the request, keeps the typed text
   * when the reading fails or brings nothing.
   */
  private _readAnew(): void {
    this._user.getClientReclameInfoCB().subscribe({
      next: (record) => record && this._renewals.update((count) => count + 1),
      error: () => log('The e-mail record could not be read'),
    });
  }
}

/**
 * Lets a reply through only with status 1 or 2, given as a number or as text. A missing reply
 * makes the status NaN, which equals neither, so it ends as a refusal just as any other status
 * does.
 */
function accepted(reply: MailConfirmationReply | undefined): MailConfirmationReply {
  const status = Number(reply?.resultStatus);
  if (reply && (status === MailStatus.letterSent || status === MailStatus.saved)) return reply;
  throw refusal(reply, reply?.resultText);
}
