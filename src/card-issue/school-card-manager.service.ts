/*
 * Takes a school card's order from the client's confirmation to its result. After the confirmation
 * the pupil's documents are read and uploaded, and the order is sent with the references they got.
 * The outcome decides what follows: success and an unknown outcome end the order, while a refusal
 * or a failed upload leaves the form for another try. The order and the form live in other
 * services, so the pupil object taken at sending serves to tell whether the order is still the
 * same one.
 */
import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, forkJoin, map, Observable, of, switchMap, take, throwError } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { commentOf } from '@bank/cards/card-requests.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, AsSheet, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { fileToBase64 } from '@bank/core/utils/file-to-base64';
import { LyvFileService } from '@bank/files/lyv-file.service';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { CardOrderRequestsService } from './card-order-requests.service';
import { CardChoice } from './model/card-choices';
import { cardTypeName, designFee, makeCurrency } from './model/card-create-confirm-model';
import { feeText } from './model/card-order-product';
import { filesOf, SchoolCardFormModel } from './model/school-card-form-model';
import { PupilDocument } from './model/school-card-records';
import { ChosenPupil, SchoolCardOrderService } from './school-card-order.service';
import {
  CardIssueConfirmModalComponent,
  CardIssueSummary,
} from './widgets/card-issue-confirm-modal';
import { SchoolCardResultModalComponent } from './widgets/school-card-result-modal';

/** The bank already has an order for this pupil. */
const ERR_SCH_CARD_EXISTS = '-20767';
/** For messages, which also go to the statistics: a file's name may tell the child's. */
const documentNames: Record<PupilDocument['DOCTYPE'], string> = {
  BIRTHCERTIFICATE: 'свидетельство о рождении',
  PASSPORT: 'паспорт учащегося',
};
/** Refusals whose text says all. */
const TOLD_BY_BANK = ['1', '-20669'];
const BRING_ALONG =
  'При посещении отделения банка не забудьте взять свой паспорт и оригиналы документов ребенка';

/** Sends the order of a school card, the pupil's documents first. */
@Service()
export class SchoolCardManagerService {
  private readonly _order = inject(SchoolCardOrderService);
  private readonly _requests = inject(CardOrderRequestsService);
  private readonly _cards = inject(CardService);
  private readonly _packets = inject(ProductNotificationService);
  private readonly _files = inject(LyvFileService);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  private readonly _navigation = inject(NavController);
  /**
   * One guard serves the whole service, so its busy state covers the uploads as well as the order
   * itself.
   */
  private readonly _guard = orderGuard();

  readonly isBusy = this._guard.isBusy;

  /** Asks for the client's word first. */
  confirm(branch: CardChoice): void {
    const summary = this._summary();
    // Without a selected card or a pupil there is nothing to sum up, and during a sending no
    // second confirmation is opened.
    if (!summary || this.isBusy()) return;
    // One press is enough: take(1) keeps a double tap on the modal's button from sending the order
    // twice.
    openModal(this._modals, CardIssueConfirmModalComponent, [summary], AsSheet)
      ?.content.submit.pipe(take(1))
      .subscribe(() => this._send(branch));
  }

  private _send({ id, name }: CardChoice): void {
    const { pupil, designCard } = this._order;
    const form = this._cards.schoolCardModel;
    // The form is held by the card service under a wider type, so its class is checked before its
    // fields are read.
    if (!pupil || !(form instanceof SchoolCardFormModel)) return;
    const { child } = pupil;
    // This runs in a subscription's callback, where no injection context exists, so one is
    // supplied. The function it returns is called later, when the outcome is known.
    const isOnDisplay = runInInjectionContext(this._injector, onDisplay);
    // Tells a failed upload from a refused order: it turns true after the uploads have succeeded,
    // just before the order is requested.
    let isSent = false;
    const order = () =>
      this._uploadDocuments(form).pipe(
        switchMap((DOCUMENTS) => {
          isSent = true;
          // A pupil the bank doesn't know has no child record, so IDCHILD and CARD go as empty
          // strings and SCHOOLCONTRACT as undefined. A design with ID 7 goes as "7", a missing one
          // as an empty string.
          return this._requests.openSchoolCard({
            SCHOOLCONTRACT: child?.SCHOOLCONTRACT,
            IDCHILD: child?.ID ?? '',
            CARD: child?.CARD ?? '',
            SCHOOL: form.school.CurrentValue ?? '',
            CARDDEPARTMENT: { id, name },
            CLASS: form.class.CurrentValue ?? '',
            DOCUMENTS,
            DESIGN: String(designCard?.ID ?? ''),
          });
        }),
      );
    this._guard
      .send(order, {
        stale: () => {
          // The notices list accounts and cards, too, and the order makes one of each.
          this._packets.clearStoredData();
          this._cards.updateCards();
        },
        unknownAdvice: 'Посмотрите на главной странице, появилась ли карта, прежде чем повторить.',
      })
      .subscribe({
        // The order of the operands matters: _end() has to run even if the client has left the
        // page, and with isOnDisplay() first it would be skipped.
        next: ({ RESULT }) => void this._succeed(this._end(pupil) && isOnDisplay(), RESULT),
        error: (error: HttpError) => {
          // The card may have been ordered after all, so the order is ended rather than kept for a
          // repeat. Of the other errors, those before the sending are merely shown, and those
          // after it go to the refusal modal.
          if (error.OutcomeUnknown) this._leave(this._end(pupil) && isOnDisplay());
          else if (isSent) this._refuse(pupil, error);
          else this._modals.showError(error);
        },
      });
  }

  /** All at once; they keep their order whichever comes first. */
  private _uploadDocuments(form: SchoolCardFormModel): Observable<PupilDocument[]> {
    // At most one birth certificate is sent, whereas the passport may bring several files.
    const certificate = filesOf(form.birthCertificate).slice(0, 1);
    const documents = [
      ...certificate.map((file) => ({ file, DOCTYPE: 'BIRTHCERTIFICATE' as const })),
      ...filesOf(form.passport).map((file) => ({ file, DOCTYPE: 'PASSPORT' as const })),
    ];
    // forkJoin() of an empty list completes without a value, and the order would then not be sent,
    // so an empty list of documents is given out instead.
    if (!documents.length) return of([]);
    // Files are read before the first upload starts. Results keep the order of the inputs, so
    // contents[index] belongs to documents[index]: with one certificate and two passport files,
    // index 0 is the certificate and 1 and 2 are the passport. One failure fails the whole lot.
    return forkJoin(documents.map(({ file }) => fileToBase64(file))).pipe(
      switchMap((contents) =>
        forkJoin(
          documents.map(({ file, DOCTYPE }, index) =>
            this._upload(file.name, contents[index], DOCTYPE).pipe(
              map((DOC) => ({ DOC, DOCUMENT: file.name, DOCTYPE })),
            ),
          ),
        ),
      ),
    );
  }

  private _upload(
    name: string,
    base64: string,
    fileType: PupilDocument['DOCTYPE'],
  ): Observable<string> {
    const target = { module: 'CB_CREATESCHOOLCARD', action: 'CREATESCHOOLCARD', fileType };
    return this._files.uploadFileToAbs(name, base64, false, target).pipe(
      catchError((failure: unknown) => {
        // An unknown outcome is replaced by a message naming the kind of document; another error
        // goes on as it is. Either way the uploads fail as a whole and the order is not requested.
        const error = HttpError.safeCast(failure);
        // Nothing has been ordered yet, so its outcome is no riddle.
        return fail(
          error.OutcomeUnknown
            ? `Не удалось отправить ${documentNames[fileType]}. Попробуйте еще раз`
            : error,
        );
      }),
    );
  }

  /** The main page comes up behind the result, which another modal may replace at any time. */
  private async _succeed(isAwaited: boolean, result?: string | number): Promise<void> {
    // A result of 123 is shown as "123."; without a result that line is left out.
    const modal = openModal(
      this._modals,
      SchoolCardResultModalComponent,
      ['success', 'Ваша заявка принята', result ? `${result}.` : undefined, BRING_ALONG],
      AsResult,
    );
    // Pressing the button is a wish to go to the main page, so it leaves whatever isAwaited says.
    modal?.content.submit.subscribe(() => {
      modal.close();
      this._leave(true);
    });
    // Waiting for the modal to open hides the change of page behind it. If there is no modal, the
    // wait ends at once.
    await modal?.opened;
    this._leave(isAwaited);
  }

  /** The client may try again: the form and its documents stay. */
  private _refuse(pupil: ChosenPupil, error: HttpError): void {
    const modal = openModal(
      this._modals,
      SchoolCardResultModalComponent,
      ['attention', ...refusalTexts(error, pupil.child?.FIO)],
      AsResult,
    );
    // The order is ended on this press and not when the refusal is shown, so closing the modal in
    // another way keeps it.
    modal?.content.submit.subscribe(() => {
      this._end(pupil);
      this._leave(true);
      modal.close();
    });
  }

  /** Forgets the order, unless a newer one has begun; answers whether it has done so. */
  private _end(pupil: ChosenPupil): boolean {
    // Compared by reference, so a late outcome of an earlier order can't wipe out the one the
    // client is filling in now.
    if (this._order.pupil !== pupil) return false;
    this._order.end();
    return true;
  }

  private _leave(isAwaited: boolean): void {
    if (!isAwaited) return;
    void this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
  }

  private _summary(): CardIssueSummary | undefined {
    const { selectedCard: card, pupil, designCard } = this._order;
    // Undefined makes confirm() stop before it opens the modal. The design may be missing, and a
    // new pupil gives an empty name.
    if (!card || !pupil) return undefined;
    return {
      cardType: cardTypeName(card),
      issueTarif: feeText(card.FEE_ISSUE ?? '', ''),
      serviceTarif: feeText(card.FEE_SERVICE ?? '', ''),
      currency: makeCurrency(card.CURRENCY),
      account: pupil.child?.SCHOOLCONTRACT
        ? 'Счет для школьной карты'
        : 'Новый счет для школьной карты',
      fio: pupil.child?.FIO ?? '',
      designPrice: designFee(card, designCard),
    };
  }
}

const fail = (reason: string | HttpError) =>
  throwError(() => (typeof reason === 'string' ? HttpError.create(reason) : reason));

/** The title, and a line below it. */
function refusalTexts(error: HttpError, fio = ''): [title: string, message?: string] {
  // Turned into a string so that the code matches the constants whether it came as a number or as
  // text.
  const code = String(error.ErrorCode);
  if (code === ERR_SCH_CARD_EXISTS) {
    return [
      `Вы уже подали заявку на выпуск "Школьной карты" ${fio}.`,
      'Ожидайте смс-сообщение о результате обработки',
    ];
  }
  // The bank's own comment goes first. ErrorText stands in for it if the code is a number other
  // than zero; with code 0 or one that isn't a number there are no words, and the advice to try
  // later is shown.
  const words = commentOf(error) || (Number(code) ? error.ErrorText : '');
  // With the code -20669 the bank's words become the title and stand alone. With another code the
  // title is the general one and the same words go below it.
  return words && TOLD_BY_BANK.includes(code)
    ? [words]
    : ['Произошла ошибка.', words || 'Попробуйте позже'];
}
