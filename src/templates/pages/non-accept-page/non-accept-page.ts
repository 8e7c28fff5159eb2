/*
 * Shows one authorisation and leads the client through ending it. On entry the page takes the
 * identifier from the navigation state and loads the entry together with the products for its
 * form. Deletion runs in a fixed order: passport check, confirmation, notice, then the revocation
 * by code that the notice's viewer starts. Only a successful revocation leaves for the parent page
 * and opens the success modal.
 */
import { Location } from '@angular/common';
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { defer, forkJoin, map, Observable, of, switchMap, tap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { busy } from '@bank/core/reactive/busy';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { PageLeaving } from '@bank/operations/page-leaving';
import { ProductService } from '@bank/products/product.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { NonAcceptModel } from '../../model/non-accept-model';
import { NonAcceptService } from '../../non-accept.service';
import { NonAcceptManagerService } from '../../non-accept-manager.service';
import { tellInvalidPassport } from '../../widgets/invalid-passport-modal';
import { parentPage, TEMPLATE_LIST } from '../../widgets/parent-page';
import { NonAcceptFormModel } from './non-accept-controls';
import { NonAcceptDeleteModalComponent } from './non-accept-delete-modal';
import {
  NonAcceptDeleteSuccessModalComponent,
  RevokedNonAccept,
} from './non-accept-delete-success-modal';

const EXPIRED = 1;
const NOTICE = 'Заявление об отмене заранее данного акцепта';

/** One standing debit authorisation, whose identifier its opener hands over, and its revocation. */
@Component({
  selector: 'template-non-accept-page',
  imports: [
    AlertComponent,
    GenericControl,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SvgComponent,
  ],
  template: `
    <new-header [label]="nonAccept()?.RECIPIENT_NAME">
      @if (nonAccept(); as entry) {
        <button
          type="button"
          class="header-button"
          aria-label="Удалить автоплатеж"
          (click)="deleteNonAccept(entry)"
        >
          <tv-svg iconPath="sprite.svg#trash" />
        </button>
      }
    </new-header>
    <ion-content>
      <div class="non-accept">
        <tv-load
          page
          shape="fields"
          failed="Не удалось загрузить автоплатеж"
          [of]="form"
          [count]="4"
        >
          @if (form.value(); as form) {
            @for (control of form.Controls; track control) {
              <generic-control [model]="control" [form]="form.Form" />
            }
            <tv-alert withIcon [disabledParts]="['Header', 'Aside']">
              Платеж совершается автоматически в момент выставления платежного требования
              организацией - получателем
            </tv-alert>
          }
        </tv-load>
      </div>
      <loader [loading]="loading()" />
    </ion-content>
  `,
  styleUrl: './non-accept-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NonAcceptPageComponent {
  private readonly _location = inject(Location);
  private readonly _products = inject(ProductService);
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _nonAccepts = inject(NonAcceptService);
  private readonly _manager = inject(NonAcceptManagerService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _untilSessionEnds = untilSessionEnds();
  private readonly _parent = parentPage();

  /**
   * Outlives a single visit: the loader reads it on each run, and a return without a new
   * identifier relies on it.
   */
  private _id?: string;

  /**
   * Feeds the header's title and its delete button, which is absent while this is undefined.
   */
  protected readonly nonAccept = signal<NonAcceptModel | undefined>(undefined);
  protected readonly loading = busy();
  protected readonly form = new Load(() =>
    forkJoin([
      this._nonAccepts.getNonAcceptBySpecifiedId(this._id ?? '').pipe(
        map((entry) => {
          // Thrown as an error so that the load fails and shows its message, rather than going on
          // to build a form without an entry.
          if (!entry) throw HttpError.create(EmptyErrorText);
          // Set here rather than after the join, so the title and the delete button needn't wait
          // for the products.
          this.nonAccept.set(entry);
          return entry;
        }),
      ),
      this._products.getListForOperation(),
    ]).pipe(
      switchMap(([entry, list]) => {
        // The source account may be among products that are still coming. Only if it is absent and
        // more are on their way does the form wait for `retry$`; otherwise it is built from the
        // list at hand.
        const isHere = list.AllProducts.some(({ Number }) => Number === entry.ACCOUNT_NO);
        const whole$ = !isHere && list.missing?.isComing ? list.missing.retry$ : of(list);
        return whole$.pipe(map(({ AllProducts }) => ({ entry, AllProducts })));
      }),
      map(({ entry, AllProducts }) => {
        // The search above looks through all products, but the form gets only those that can pay.
        const payable = AllProducts.filter(({ TransactonType }) => TransactonType?.Payment);
        return new NonAcceptFormModel(entry, payable);
      }),
    ),
  );

  /** Another entry may be opened under the same address; a step back brings none. */
  ionViewWillEnter(): void {
    // The state may be null, for which the empty object stands in.
    const { id } = (this._location.getState() ?? {}) as { id?: string };
    if (id) {
      // The identifier has to be set before `loadAnew`, whose loader reads it. Clearing the entry
      // keeps the former one's title and delete button from staying in the header during the load.
      this._id = id;
      this.nonAccept.set(undefined);
      this.form.loadAnew();
    } else if (!this._id) {
      // With no identifier, neither new nor remembered, there is nothing to show. With a
      // remembered one the page stays as it is and nothing is loaded again.
      this._parent.open(TEMPLATE_LIST);
    }
  }

  protected deleteNonAccept(entry: NonAcceptModel): void {
    // `during()` stands before the confirmation, so the loader covers the passport check and not
    // the time the client spends deciding. An error from any step up to the opening of the notice
    // ends in `showError`.
    this._leaving
      .unlessLeft(this._hasExpiredPassport())
      .pipe(
        this.loading.during(),
        tap((isExpired) => {
          // An expired passport ends the chain here: after this message the empty `of()` below
          // completes without a value, so neither the question nor the notice follows.
          if (isExpired)
            tellInvalidPassport(
              this._modals,
              'Удаление невозможно',
              'Удаление автоплатежа недоступно',
            );
        }),
        switchMap((isExpired) =>
          isExpired ? of() : askInModal(this._modals, NonAcceptDeleteModalComponent, []),
        ),
        switchMap(() => this._readNotice(entry)),
        this._untilSessionEnds(),
      )
      .subscribe({ error: (error: unknown) => this._modals.showError(error) });
  }

  private _hasExpiredPassport(): Observable<boolean> {
    return defer(() => {
      // The bank is asked only if the known data lack `exppassport`. Only the value 1 counts as
      // expired; a reply without the field lets the deletion go on.
      const known = this._user.getClientBaseInfoState();
      return known?.exppassport === undefined ? this._user.getClientBaseInfo() : of(known);
    }).pipe(map(({ exppassport }) => exppassport === EXPIRED));
  }

  /** The notice is signed in its viewer. */
  private _readNotice(entry: NonAcceptModel): Observable<unknown> {
    const { PERSONAL_ACCOUNT: account, RECIPIENT_CODE: recipient } = entry;
    // Fetched anew for each attempt, and shown only after it has arrived. The viewer gets the
    // revocation as a function, so opening the notice does not yet have a code sent. The answer
    // passes through `_toSuccessDelete` before the viewer receives it.
    const notice$ = this._nonAccepts.getNonAcceptCancellationNoticeFile(account, recipient);
    return this._leaving.unlessLeft(notice$).pipe(
      this.loading.during(),
      tap((file) =>
        this._pdf.showNonAcceptCancellationNotice(
          file?.BASE64,
          file?.FILENAME,
          '',
          undefined,
          NOTICE,
          () =>
            this._manager
              .revoke<RevokedNonAccept>(entry)
              .pipe(tap((answer) => this._toSuccessDelete(answer))),
        ),
      ),
    );
  }

  private _toSuccessDelete(answer: RevokedNonAccept): void {
    // The page is left first, so that the modal stands over the parent page and closing it doesn't
    // bring back the ended authorisation.
    this._parent.open();
    openModal(this._modals, NonAcceptDeleteSuccessModalComponent, [answer], AsResult);
  }
}
