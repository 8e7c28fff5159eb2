/*
 * Takes an account's id from the address, lets the client fill in a filter, and orders a PDF
 * statement with it. One subscription stands for the order in progress. A new order, another id,
 * leaving the page and destroying it all end that subscription, so an answer that comes too late
 * opens nothing.
 */
import { Component, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Subscription } from 'rxjs';
import { busy } from '@bank/core/reactive/busy';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { DateRangePickerControl } from '@bank/forms/pickers/date/date-range/date-range-picker-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { OperationsInquiryFilterFormModel } from '../../model/operations-inquiry-filter-form-model';

/** Orders the statement of an account or a deposit for a period, and shows it. */
@Component({
  imports: [
    CheckboxControl,
    DateRangePickerControl,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    UiButtonComponent,
  ],
  templateUrl: './operations-inquiry-page.html',
  styleUrl: './operations-inquiry-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OperationsInquiryPageComponent {
  /**
   * Null until the address has been read; each id after that brings a new, unfilled form.
   */
  protected readonly filter = signal<OperationsInquiryFilterFormModel | null>(null);
  protected readonly loading = busy();
  private readonly _pdf = inject(PdfMobileService);
  private _accountId = '';
  private _request?: Subscription;

  constructor() {
    // The parameters are watched, not read once, because the router can keep this component when
    // just the id changes.
    inject(ActivatedRoute)
      .paramMap.pipe(takeUntilDestroyed())
      .subscribe((parameters) => this._initialize(parameters.get('id') ?? ''));
    inject(DestroyRef).onDestroy(() => this._stop());
  }

  /** A statement must not open over another page. */
  ionViewWillLeave(): void {
    // Ionic can keep a page alive in its stack after the client has left it, so waiting for
    // destruction would be too late.
    this._stop();
  }

  /** A failure is left to the error dialog. */
  protected showOperationsInquiry(filter: OperationsInquiryFilterFormModel): void {
    // Of two orders in a row, only the later one can still open its file.
    this._stop();
    this._request = this._pdf
      .getAccountStatementPdf(this._accountId, filter.toModel())
      .pipe(this.loading.during())
      .subscribe(({ BASE64, FILENAME }) => this._pdf.showPdfBase64(BASE64, FILENAME));
  }

  private _initialize(accountId: string): void {
    // Must come before the new id is taken: otherwise the old account's statement could open on
    // the page of the new one.
    this._stop();
    this._accountId = accountId;
    this.filter.set(new OperationsInquiryFilterFormModel());
  }

  private _stop(): void {
    this._request?.unsubscribe();
  }
}
