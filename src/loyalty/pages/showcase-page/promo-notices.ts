import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, concatMap, defer, EMPTY, from, mergeMap, Observable } from 'rxjs';
import { PromptStage } from '@bank/dashboard/prompts/prompt-stage';
import { NoticeModalComponent } from '@bank/dashboard/widgets/notice-modal/notice-modal';
import { CashbackLoyaltyService, PromoNotifyRecord } from '../../cashback-loyalty.service';

/** Written once the messages have been asked for in this session. */
const WAS_SHOWN = 'notifyWasShown';

const SHOWCASE = /^\/cabinet\/main(page)?\/loyalty([;?#]|$)/;

/**
 * Shows the programme's messages one after another, once a session, and only over the showcase: one
 * that opened elsewhere could take the place of a result. For the page's constructor.
 */
export function promoNotices(): Observable<unknown> {
  const loyalty = inject(CashbackLoyaltyService);
  const stage = inject(PromptStage);
  const show = ({ title, text_value, logo_base64 }: PromoNotifyRecord) => {
    const prompt = stage.open(NoticeModalComponent, {
      offOverlayClose: true,
      hideClose: true,
      closeButtonInside: true,
      heightModal: 'modal-close-button-inside',
    });
    prompt.modal.initialize({ title, info: text_value, logoBase64: logo_base64 });
    return prompt.end$;
  };

  return defer(() => {
    if (sessionStorage.getItem(WAS_SHOWN)) return EMPTY;
    // Before the answer: a page that is left early has had its chance.
    sessionStorage.setItem(WAS_SHOWN, 'true');
    return loyalty.getPromoNotify();
  }).pipe(
    mergeMap((notices) => from(notices)),
    concatMap((notice) => stage.whenFree(SHOWCASE).pipe(mergeMap(() => show(notice)))),
    catchError(() => EMPTY),
    takeUntilDestroyed(),
  );
}
