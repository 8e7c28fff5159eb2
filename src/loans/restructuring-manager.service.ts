import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { catchError, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { LyvFileService, UploadTarget } from '@bank/files/lyv-file.service';
import { nothingSent } from '@bank/operations/nothing-sent';
import { OrderGuard, orderGuard } from '@bank/operations/order-guard';
import { CreditModel } from './model/credit-model';
import { CreditRestructuringFormModel } from './model/credit-restructuring-form-model';
import { RestructuringService } from './restructuring.service';

/** What the bank has drawn up from the form. */
export interface RestructuringDocument {
  fileType: string;
  uuid: string;
  fileName: string;
  base64: string;
}

const Scans: UploadTarget = {
  module: 'CB_CREDITRESTRUCTING',
  action: 'GET_RESTRUCTING_STATEMENT',
  fileType: 'RESTRUCTING_DOC',
};

const NoFormText = 'Не удалось подготовить форму заявки. Повторите попытку позднее';
const NoStatementText = 'Не удалось сформировать заявление. Повторите попытку позднее';
const NoScansText = 'Не удалось загрузить приложенные файлы, заявка не отправлена';
/** No history shows an application. */
const UnknownAdvice = 'Уточните в банке, получена ли заявка, прежде чем повторить.';

/** The three steps of an application to change a loan's terms. */
@Service()
export class RestructuringManagerService {
  private readonly _calls = inject(RestructuringService);
  private readonly _files = inject(LyvFileService);
  private readonly _injector = inject(Injector);
  /** By a loan's contract: none waits for the scans of another. */
  private readonly _guards = new Map<string | undefined, OrderGuard>();
  /** By a loan's id: one Back too many must not cost the client what they have written. */
  private readonly _forms = new Map<string, CreditRestructuringFormModel>();

  constructor() {
    onSessionEnd(() => {
      this._guards.clear();
      this._forms.clear();
    });
  }

  /** The form as the client has left it, else as the bank describes and prefills it. */
  loadForm({ Id, CreditProgram, Currency }: CreditModel): Observable<CreditRestructuringFormModel> {
    const begun = this._forms.get(Id);
    if (begun?.Form.dirty) return of(begun);
    return forkJoin([
      this._calls.getRestructuringAnketa(String(CreditProgram ?? '')),
      this._calls.getRestructuringClientInfo(Id.toUpperCase()),
    ]).pipe(
      map(([anketa, clientData]) => {
        // Without fields it would be an application that asks for nothing.
        if (!anketa.personalData.length && !anketa.restructParam.length)
          throw HttpError.create(NoFormText);
        const model = new CreditRestructuringFormModel();
        model.initialize(anketa, clientData);
        model.setCurrency(Currency);
        this._forms.set(Id, model);
        return model;
      }),
    );
  }

  /** The bank has the application, or may have it: the next one begins anew. */
  forgetForm({ Id }: CreditModel): void {
    this._forms.delete(Id);
  }

  drawUp(model: CreditRestructuringFormModel): Observable<RestructuringDocument> {
    return this._calls.creditRestructuring(model.toDto()).pipe(
      catchError(nothingSent(NoStatementText)),
      switchMap(({ DOCUMENTS }) => {
        const uuid = rowsOf(DOCUMENTS).at(0)?.FILEUUID;
        if (!uuid) throw HttpError.create(NoStatementText);
        const fileName = 'Заявление об изменении условий кредитного договора';
        return this._files.getFileFromAbs(uuid).pipe(map((file) => ({ ...file, uuid, fileName })));
      }),
    );
  }

  send(
    model: CreditRestructuringFormModel,
    { ContractNo }: CreditModel,
    statement: RestructuringDocument,
  ): Observable<unknown> {
    const borrower = {
      name: model.getFormValue<string>('NAME'),
      surname: model.getFormValue<string>('SURNAME'),
      middleName: model.getFormValue<string>('MIDDLENAME'),
    };
    return this._guardOf(ContractNo).send(
      () =>
        this._upload(model).pipe(
          switchMap((scans) =>
            this._calls.sendRestructuringDocuments(borrower, ContractNo, [
              ...scans,
              statement.uuid,
            ]),
          ),
        ),
      { movesMoney: false, unknownAdvice: UnknownAdvice },
    );
  }

  private _guardOf(contract?: string): OrderGuard {
    const guard = this._guards.get(contract) ?? runInInjectionContext(this._injector, orderGuard);
    this._guards.set(contract, guard);
    return guard;
  }

  private _upload(model: CreditRestructuringFormModel): Observable<string[]> {
    return model.getBase64Files().pipe(
      switchMap((files) =>
        files.length
          ? forkJoin(
              files.map(({ name, base64 }) =>
                this._files.uploadFileToAbs(name, base64, false, Scans),
              ),
            )
          : of([]),
      ),
      catchError(nothingSent(NoScansText)),
    );
  }
}
