import { inject, Service } from '@angular/core';
import {
  catchError,
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  Observable,
  of,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { HttpError } from '@bank/core/requests/http-error';
import { orderGuard } from '@bank/operations/order-guard';
import { inPlaceOfPage } from '../advertised-link.service';
import {
  PromoModel,
  PromoRecord,
  PromoSuccessRecord,
  PromoView,
  readPromo,
  readPromoSuccess,
} from '../model/promo-model';
import { PROMO_WAS_SHOWN } from '../model/prompt-marks';
import { PromoInfoModalComponent } from '../widgets/promo-info-modal/promo-info-modal';
import { Prompt, PromptStage } from './prompt-stage';

const AS_SHEET = 'modal_hint modal-promo modal-promo-hint';

type PromoPrompt = Prompt<PromoInfoModalComponent>;

/** Offers the bank's campaign, once a session, and sends the client's answer. */
@Service()
export class PromoManagerService {
  private readonly _user = inject(UserService);
  private readonly _stage = inject(PromptStage);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _inPlace = inPlaceOfPage();
  private readonly _guard = orderGuard();

  /** Ends when the campaign and all that follows from it have left the screen. */
  showPromoScreen(): Observable<unknown> {
    if (sessionStorage.getItem(PROMO_WAS_SHOWN)) return EMPTY;
    sessionStorage.setItem(PROMO_WAS_SHOWN, 'true');
    return this._user.getPromoInfo<PromoRecord | undefined>().pipe(
      map(readPromo),
      filter(Boolean),
      switchMap((promo) => this._stage.whenFree().pipe(switchMap(() => this._offer(promo)))),
    );
  }

  private _offer(promo: PromoModel): Observable<unknown> {
    const prompt = this._open(promo, 'modal_full modal-promo modal-promo-full');
    prompt.modal.more$.subscribe(() =>
      this._links.checkLinkAndOpen(promo.btnRuleLink, this._inPlace),
    );
    return merge(
      prompt.modal.submit.pipe(map(() => 'accepted' as const)),
      closedByClient(prompt).pipe(map(() => 'closed' as const)),
      prompt.end$.pipe(map(() => 'replaced' as const)),
    ).pipe(
      take(1),
      switchMap((how) => {
        if (how === 'accepted' && promo.confirmation) return this._confirm(promo, prompt);
        if (how === 'replaced') return EMPTY;
        prompt.close();
        // Nobody waits for the bank to note a no.
        this._user
          .getPromoSuccess(promo.id, 'N')
          .pipe(catchError(() => EMPTY))
          .subscribe();
        if (how === 'accepted') this._links.checkLinkAndOpen(promo.btnLink, this._inPlace);
        return EMPTY;
      }),
    );
  }

  /** The client may close the campaign meanwhile: that is no second answer, and the outcome still comes. */
  private _confirm(promo: PromoModel, prompt: PromoPrompt): Observable<unknown> {
    let isOpen = true;
    const leaving = merge(closedByClient(prompt), prompt.end$).subscribe(() => {
      isOpen = false;
      prompt.close();
    });
    prompt.modal.isSending.set(true);
    return this._guard
      .send(() => this._user.getPromoSuccess<PromoSuccessRecord>(promo.id, 'Y'), {
        movesMoney: false,
        unknownAdvice: 'Уточните в банке, участвуете ли вы в акции.',
      })
      .pipe(
        catchError((error: HttpError) => {
          if (!error.IsTold)
            this._modals.showError('Участие в акции не подтверждено. Попробуйте позже');
          return EMPTY;
        }),
        filter(() => promo.viewSuccess),
        switchMap((reply) =>
          (isOpen ? of(null) : this._stage.whenFree()).pipe(
            switchMap(() => this._showSuccess(readPromoSuccess(reply))),
          ),
        ),
        finalize(() => {
          leaving.unsubscribe();
          prompt.close();
        }),
      );
  }

  private _showSuccess(view: PromoView): Observable<unknown> {
    const prompt = this._open(view, 'modal_full modal-promo');
    return merge(prompt.modal.submit, closedByClient(prompt), prompt.end$).pipe(
      take(1),
      tap(() => prompt.close()),
    );
  }

  private _open(view: PromoView, asFullScreen: string): PromoPrompt {
    const prompt = this._stage.open(
      PromoInfoModalComponent,
      { offOverlayClose: true },
      view.fullSize ? asFullScreen : AS_SHEET,
    );
    prompt.modal.initialize(view);
    return prompt;
  }
}

function closedByClient({ modal, onClose }: PromoPrompt): Observable<unknown> {
  return merge(modal.onClose$.pipe(filter(Boolean)), onClose);
}
