import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { CreditService } from '@bank/loans/credit.service';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditCaseSearchService } from '../../credit-case-search.service';
import { CreditCaseModel } from '../../model/credit-case-model';
import { CreditCaseDetailsComponent } from '../../widgets/case-details/credit-case-details';
import { CreditDetailsCss } from '../../widgets/shared-css/credit-css';
import { CreditCaseInfoModalComponent } from './credit-case-info-modal';

/** An application, or its contract: where it stands, its terms, and the way to sign it. */
@Component({
  imports: [
    AlertComponent,
    CreditCaseDetailsComponent,
    CreditDetailsCss,
    ImageChangerDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductSumComponent,
    SanitizeHtmlPipe,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './credit-case-page.html',
  styleUrl: './credit-case-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCasePageComponent {
  private readonly _modals = inject(ModalService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _search = inject(CreditCaseSearchService);

  protected readonly load = new Load(() => this._search.getCreditCase(this.id, true));
  protected readonly creditCase = this.load.value;

  /** At this stage the page is about what comes next, and the terms stand in a modal. */
  protected readonly isBeingConcluded = computed(
    () => this.creditCase()?.Status === 'На оформлении',
  );
  protected readonly isDocumentsSigning = computed(() => {
    const one = this.creditCase();
    return this.isBeingConcluded() && !one?.ContractSigned && !!one?.HasDocumentsToSign;
  });
  protected readonly getStatus = computed(() => {
    const { Status = '', ContractSigned } = this.creditCase() ?? {};
    if (this.isBeingConcluded()) return ContractSigned ? 'Ожидает зачисления' : 'Оформление';
    return Status === 'Готов для оформления' ? 'Оформление' : Status;
  });

  private get id(): string {
    return this._route.snapshot.paramMap.get('id')?.toUpperCase() ?? '';
  }

  /** Signed, approved or paid out meanwhile, the case looks different at each showing. */
  ionViewWillEnter(): void {
    this.load.load();
  }

  /** `ending` follows the date. */
  protected numbered(number: string | number | undefined, date: Date | null, ending = ''): string {
    return date ? `${number ?? ''} от ${formatDateDots(date)}${ending}` : String(number ?? '');
  }

  openInfoModal(creditCase: CreditCaseModel): void {
    openModal(this._modals, CreditCaseInfoModalComponent, [creditCase, this.id]);
  }

  toCreditCaseAbout(): void {
    this._open('/cabinet/mainpage/credit/my-cases', 'about');
  }

  /** The notice of the debt load is signed first. */
  continue(): void {
    const hasNotice = this.creditCase()?.Documents.some(
      ({ docExtId }) => docExtId === CreditService.PDN_DOC_ID,
    );
    const page = hasNotice ? 'debt-load-indicator-signing' : 'credit-documents-signing';
    this._open('/cabinet/main/credit/my-cases', page);
  }

  private _open(section: string, page: string): void {
    const one = this.creditCase();
    if (one) void this._router.navigate([section, one.CaseId, page]);
  }
}
