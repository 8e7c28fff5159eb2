import { inject, Service } from '@angular/core';
import { map, Observable, Subscriber, switchMap } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { HttpError } from '@bank/core/requests/http-error';
import {
  ContractToSign,
  CreditCaseService,
  CreditSignReply,
} from '@bank/loans/credit-case.service';
import { orderGuard } from '@bank/operations/order-guard';
import { NotSentText } from '@bank/operations/otp/otp-confirmation-texts';
import { PageLeaving } from '@bank/operations/page-leaving';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { Signing } from '@bank/operations/signing/signing';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { CreditCaseModel } from './model/credit-case-model';
import { ContractConclusionModalComponent } from './widgets/signing-modals/contract-conclusion-modal';

const NotSignableText = 'Ошибка проверки подписания кредитной заявки';
const GivenUpText = 'Кредитный договор не подписан!';
const UnknownAdvice =
  'Откройте заявку в разделе «Мои кредиты и вклады», прежде чем подписывать ее снова.';

/** The count of a page's codes, which goes on in its next attempt. */
export type CodeCount = Required<Pick<Signing<unknown>, 'firstTrying' | 'onSent'>>;

/** The signatures between an approved application and its money. Each ends without a value when the client gives up. */
@Service()
export class CreditSigningManagerService {
  private readonly _cases = inject(CreditCaseService);
  private readonly _events = inject(GlobalEventService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _modals = inject(ModalService);
  private readonly _signing = inject(CodeSigning);
  private readonly _toasts = inject(ToastsService);
  private readonly _guard = orderGuard();

  readonly isBusy = this._guard.isBusy;

  /** The notice of the debt load. The bank names no phone for it: the code goes to the profile's. */
  signNotice({ CaseId = '' }: CreditCaseModel): Observable<CreditSignReply> {
    return this._send(
      () =>
        this._signing.sign({
          send: () => this._cases.signPDNDoc(CaseId),
          check: (code) =>
            this._cases
              .checkSmsCodePdnSign(CaseId, code)
              .pipe(map((reply) => reply.ERRORCODE === 0 && reply)),
          wrongCodes: [-20112, -20679],
          firstTrying: 'bank',
        }),
      false,
    );
  }

  /** The documents of an approved loan. `consent`: the bank may pass its claims on. */
  signDocuments(
    creditCase: CreditCaseModel,
    consent: boolean,
    count: CodeCount,
  ): Observable<CreditSignReply> {
    return this._send(() =>
      this._contractToSign(creditCase, consent).pipe(
        switchMap((contract) => this._signContract(contract, count)),
      ),
    );
  }

  /** The same for a contract that the bank offers: the client is told of the tries first. */
  concludeContract(
    creditCase: CreditCaseModel,
    consent: boolean,
    count: CodeCount,
  ): Observable<CreditSignReply> {
    return this._send(() =>
      this._contractToSign(creditCase, consent).pipe(
        switchMap((contract) => this._offerCode(contract, count)),
      ),
    );
  }

  private _send(
    order: () => Observable<CreditSignReply>,
    movesMoney = true,
  ): Observable<CreditSignReply> {
    return this._guard.send(order, {
      movesMoney,
      unknownAdvice: UnknownAdvice,
      stale: () => this._events.triggerEvent({ type: GlobalEventType.RefreshCreditAndDeposit }),
    });
  }

  /** The contract with the phone that the bank has just named: every code and check is about that one. */
  private _contractToSign(
    creditCase: CreditCaseModel,
    consent: boolean,
  ): Observable<ContractToSign> {
    return this._leaving.unlessLeft(
      this._cases.contractCheckAvailableSign(creditCase, consent).pipe(
        map((Phone) => {
          if (!Phone) throw HttpError.create(NotSignableText);
          const { CaseId, ContractNO } = creditCase;
          return { CaseId, ContractNO, Phone };
        }),
      ),
    );
  }

  private _signContract(contract: ContractToSign, count: CodeCount): Observable<CreditSignReply> {
    return this._signing.sign({
      phone: contract.Phone,
      send: ({ trying }) => this._cases.contractSendSMS(contract, trying),
      check: (code, { trying }) =>
        this._cases
          .contractCheckSmsCode(contract, code, trying)
          .pipe(map((reply) => reply.RESULT === '1' && reply)),
      wrongCodes: [-20681],
      onGivenUp: () => this._toasts.showOutcomeToast(GivenUpText),
      ...count,
    });
  }

  private _offerCode(contract: ContractToSign, count: CodeCount): Observable<CreditSignReply> {
    return new Observable((caller: Subscriber<CreditSignReply>) => {
      const opened = openModal(
        this._modals,
        ContractConclusionModalComponent,
        [contract.Phone ?? ''],
        AsSheet,
      );
      if (!opened) return caller.complete();
      const modal = opened.content;
      let isOpen = true;
      let isSending = false;
      const close = (): void => {
        if (!isOpen) return;
        isOpen = false;
        opened.close();
      };
      caller.add(close);
      caller.add(
        opened.end$.subscribe(() => {
          if (!isOpen) return;
          isOpen = false;
          // A code that is on its way uses up a try all the same.
          if (!isSending) caller.complete();
        }),
      );

      modal.confirmExit.subscribe(() => {
        modal.confirmationText = GivenUpText;
        modal.isConfirmExit = true;
      });
      modal.submit.subscribe(() => {
        isSending = true;
        const onSent = (trying: number): void => {
          const isGivenUp = isSending && !isOpen;
          isSending = false;
          count.onSent(trying);
          if (isGivenUp) {
            this._toasts.showOutcomeToast(GivenUpText);
            return caller.complete();
          }
          // The dialog for the code takes its place.
          close();
        };
        const signing = this._signContract(contract, { ...count, onSent }).subscribe({
          next: (reply) => caller.next(reply),
          complete: () => caller.complete(),
          error: (failure: unknown) => {
            isSending = false;
            const { ErrorText = NotSentText } = HttpError.safeCast(failure);
            if (!isOpen || ErrorText === NotSentText) return caller.error(failure);
            modal.errorText = ErrorText;
            modal.isError = true;
          },
        });
        caller.add(signing);
      });
    });
  }
}
