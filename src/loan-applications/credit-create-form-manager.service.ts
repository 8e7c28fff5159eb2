/*
 * Takes a filled loan application to the bank: it fetches the document that the client will sign,
 * and submits the application once a code confirms it. `submit` runs `_sign` under the order
 * guard. `_sign` first checks that signing is possible and reads the scans, then has the code
 * signed with `_create` as its order. `_create` uploads the scans, saves the addresses and creates
 * the case, in that sequence, because the request is built from a form that must already hold the
 * uploaded ids. Separately, the service keeps one rate info for another page to pick up.
 */
import { inject, Service } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  forkJoin,
  map,
  Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { fileToBase64 } from '@bank/core/utils/file-to-base64';
import { joinPictures } from '@bank/core/utils/pictures';
import { PersonalOfferService } from '@bank/dashboard/personal-offer.service';
import { LyvFileService } from '@bank/files/lyv-file.service';
import { CreditCaseService } from '@bank/loans/credit-case.service';
import { CreditBase64File, CreditCaseCreationResult } from '@bank/loans/model/credit-case-results';
import { CreditCodeTarget } from '@bank/loans/model/credit-case-sms-code-form-model';
import { CreditProductRateInfo } from '@bank/loans/model/credit-rate-models';
import { nothingSent } from '@bank/operations/nothing-sent';
import { orderGuard } from '@bank/operations/order-guard';
import { PageLeaving } from '@bank/operations/page-leaving';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { CreditCreateAddressesStepModel } from './model/credit-create-addresses-step-model';
import { AttachedFileId, CreditCreateFormModel } from './model/credit-create-form-model';
import { ScanControlModel, TEN_MEGABYTES } from './model/scan-control-model';

const NoDocumentText = 'Произошла ошибка. Попробуйте позже';
const NotSignableText = 'Подписать заявку сейчас нельзя, она не отправлена. Попробуйте позже';
const NoScansText = 'Не удалось загрузить приложенные документы, заявка не отправлена';
const NoAddressText = 'Не удалось сохранить адрес, заявка не отправлена';
const GivenUpText = 'Заявка не подписана и не отправлена';
const UnknownAdvice =
  'Проверьте заявки в разделе «Мои кредиты и вклады», прежде чем отправлять ее снова.';

/**
 * A scan field's content, ready for upload: `name` is the file's name, `controlName` the form
 * field that the uploaded id will be tied to.
 */
interface Scan {
  controlName: string;
  name: string;
  base64: string;
}

/** From a filled form to the bank: its document to read, the signature by code, the application. */
@Service()
export class CreditCreateFormManagerService {
  private readonly _cases = inject(CreditCaseService);
  private readonly _events = inject(GlobalEventService);
  private readonly _files = inject(LyvFileService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _offers = inject(PersonalOfferService);
  private readonly _signing = inject(CodeSigning);
  private readonly _toasts = inject(ToastsService);
  private readonly _guard = orderGuard();

  /** The application is on its way. */
  readonly isSubmitting = this._guard.isBusy;
  private _rateInfoModel: CreditProductRateInfo | null = null;

  /** For the page of a service's rates, which opens above the form. */
  setRateInfoModel(info: CreditProductRateInfo | null): void {
    this._rateInfoModel = info;
  }

  /** Hands it over once. */
  takeRateInfo(): CreditProductRateInfo | null {
    const info = this._rateInfoModel;
    this._rateInfoModel = null;
    return info;
  }

  /** The application as the client will sign it. */
  getSignPdf(form: CreditCreateFormModel): Observable<CreditBase64File> {
    // The check has to come first, as the document is requested for the `caseId` that it returns.
    return this._cases.creditCaseCheckAvailableSign(targetOf(form)).pipe(
      switchMap(({ caseId }) => this._cases.getCreditCaseSignPdf(form.toDto(), caseId)),
      map((document) => {
        if (!document) throw HttpError.create(NoDocumentText);
        return document;
      }),
    );
  }

  /** Delivers an application that the bank has. It ends without one when the client gave up. */
  submit(form: CreditCreateFormModel): Observable<CreditCaseCreationResult> {
    return this._guard
      .send(() => this._sign(form), {
        unknownAdvice: UnknownAdvice,
        stale: () => this._events.triggerEvent({ type: GlobalEventType.RefreshCreditAndDeposit }),
      })
      .pipe(
        tap(({ CaseId }) => {
          const { personalOfferId } = form;
          if (personalOfferId && CaseId) {
            // Subscribed on its own, so the caller gets the created case without waiting for this
            // notice.
            this._offers.signalizeCreditCaseCreation(personalOfferId, CaseId).subscribe();
          }
        }),
      );
  }

  /** Whatever may fail before the code does so there: a client who has signed has nothing left to mend. */
  private _sign(form: CreditCreateFormModel): Observable<CreditCaseCreationResult> {
    // Both start at once, and forkJoin gives a value only when both have succeeded. A scan that
    // cannot be read therefore stops the submission before a code is requested.
    const ready$ = forkJoin([
      this._cases.creditCaseCheckAvailableSign(targetOf(form)),
      this._readScans(form).pipe(catchError(nothingSent(NoScansText))),
    ]);
    return this._leaving.unlessLeft(ready$).pipe(
      switchMap(([target, scans]) => {
        // Without a `caseId` there is nothing to sign. The refusal that came with the target takes
        // precedence over the general text.
        if (!target.caseId) throw target.refusal ?? HttpError.create(NotSignableText);
        return this._signing.sign({
          phone: target.phone,
          send: ({ trying }) => this._cases.otpCreditCaseSendSMS(target, trying),
          check: (code, { trying }) =>
            this._cases.otpCreditCaseCheckSMSCode(target, code, trying, target),
          // The scans were turned into base64 before the code, so the client's files are not read
          // again here.
          order: () => this._create(form, target, scans),
          wrongCodes: [-20679],
          closesBeforeOrder: true,
          onGivenUp: () => this._toasts.showOutcomeToast(GivenUpText),
        });
      }),
    );
  }

  private _create(
    form: CreditCreateFormModel,
    { caseId, phone }: CreditCodeTarget,
    scans: readonly Scan[],
  ): Observable<CreditCaseCreationResult> {
    // A form without the address step still goes through `saveAddress`, with both addresses
    // undefined.
    const addresses = form.step(CreditCreateAddressesStepModel);
    // The steps up to the address report a failure through `nothingSent`, because no application
    // has been created yet. `createCreditCase` has no such handler, since its request may have
    // reached the bank even when the answer is an error. `form.toDto()` is called inside the last
    // switchMap so that it runs after `attachedFileGroup` is set.
    return this._upload(scans).pipe(
      catchError(nothingSent(NoScansText)),
      tap((files) => (form.attachedFileGroup = files)),
      switchMap(() =>
        this._cases
          .saveAddress(
            caseId,
            addresses?.regAddressSelected?.data,
            addresses?.liveAddressSelected?.data,
          )
          .pipe(catchError(nothingSent(NoAddressText))),
      ),
      switchMap(() => this._cases.createCreditCase(form.toDto(), caseId, phone)),
      map((created) => {
        // Without a number nobody can say that there is an application.
        if (!created.CaseId) throw unknownOutcome();
        return created;
      }),
    );
  }

  private _upload(scans: readonly Scan[]): Observable<AttachedFileId[]> {
    const uploads = scans.map(({ controlName, name, base64 }) =>
      this._files.uploadFileToAbs(name, base64).pipe(map((uuid) => ({ controlName, uuid }))),
    );
    // forkJoin of an empty array completes without a value, which would end `_create` before the
    // case is created. The empty list keeps an application without scans going.
    return forkJoin(uploads).pipe(defaultIfEmpty([]));
  }

  /** The protocol has one file a field, so several pages become one picture. */
  private _readScans(form: CreditCreateFormModel): Observable<Scan[]> {
    // A hidden scan field is left out even if it still holds files.
    const filled = form.Controls.filter(
      (control): control is ScanControlModel =>
        control instanceof ScanControlModel && control.Visible && !!control.CurrentValue.length,
    );
    // Two files in `PASSPORT_UUID` are joined under the name `PASSPORT_UUID.jpg`, while a single
    // file goes on unchanged with its own name. defer holds the joining back until subscription
    // and turns a synchronous throw into an error of the stream, which `_sign` can catch.
    const reads = filled.map(({ Name, Label, CurrentValue: files }) =>
      defer(() =>
        files.length > 1 ? joinPictures(files, `${Name}.jpg`, TEN_MEGABYTES, Label) : of(files[0]),
      ).pipe(
        switchMap((file) =>
          fileToBase64(file).pipe(
            map((base64) => ({ controlName: Name, name: file.name, base64 })),
          ),
        ),
      ),
    );
    // Without the default, a form with no scans would make the forkJoin in `_sign` complete before
    // any code is asked for.
    return forkJoin(reads).pipe(defaultIfEmpty([]));
  }
}

/** The code goes to the phone that the bank has given for the client. */
function targetOf({ prefillList }: CreditCreateFormModel): CreditCodeTarget {
  const phone = prefillList.get('PHONEMOBILE');
  // A missing phone stays undefined, as `String` would turn it into the text "undefined".
  return { phone: phone ? String(phone) : undefined, caseId: '' };
}
