import { Directive, inject } from '@angular/core';
import { forkJoin, map, switchMap } from 'rxjs';
import { Load } from '@bank/ui-kit/load/load';
import {
  SelfEmployedPaymentDocumentModel,
  SelfEmployedPaymentDocumentType,
} from '../../model/payment-document-model';
import { OwnInn } from '../../own-inn';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { SelfEmployedTaxPayService } from '../../tax-pay.service';

/** The tax service's payment documents of some kinds, each of which can be opened to be paid. */
@Directive()
export abstract class DocumentListPageBase {
  private readonly _service = inject(SelfEmployedService);
  private readonly _payments = inject(SelfEmployedTaxPayService);
  private readonly _inn = inject(OwnInn);
  private readonly _navigation = inject(SectionNavigation);

  protected abstract readonly heading: string;
  protected abstract readonly nothingToPay: string;
  protected abstract readonly types: readonly SelfEmployedPaymentDocumentType[];
  /** Whether a row tells that its payment is on its way. */
  protected abstract readonly showsProgress: boolean;

  protected readonly documents = new Load(() =>
    this._inn.read().pipe(
      switchMap((inn) =>
        forkJoin([this._service.getPaymentDocuments(inn), this._service.getAccrualsAndDebts(inn)]),
      ),
      map(([records, accruals]) =>
        records
          .filter(({ type }) => this.types.includes(type))
          .map((record) => {
            const document = new SelfEmployedPaymentDocumentModel(record);
            document.statementId = this._payments.paymentOf(document, accruals);
            return document;
          }),
      ),
    ),
  );

  /** A payment may have been made on the page above. */
  ionViewWillEnter(): void {
    this.documents.load();
  }

  toPay(document: SelfEmployedPaymentDocumentModel): void {
    this._payments.document = document;
    this._navigation.open(`${SectionMain}/tax-pay/pay`);
  }
}
