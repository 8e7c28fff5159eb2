import {
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  OnInit,
  output,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, map, ReplaySubject, switchMap, takeUntil } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { LyvFileService } from '@bank/files/lyv-file.service';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { ProductCache } from '@bank/products/product-cache';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { EarlyPayService } from '../../early-pay.service';
import { EarlyPayManagerService } from '../../early-pay-manager.service';
import { CreditViewModel } from '../../model/credit-view-model';
import { EarlyPayFailedText, EarlyPayFormModel } from '../../model/early-pay-form-model';

/** The bank's notices about repaying a loan early, the form, and the schedule that it would give. */
@Component({
  selector: 'credit-early-pay',
  imports: [AlertComponent, GenericControl, LoadComponent, LoaderComponent, UiButtonComponent],
  templateUrl: './credit-early-pay.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditEarlyPayComponent implements OnInit {
  /** With its details. */
  readonly credit = input.required<CreditViewModel>();
  readonly earlyPayDone = output();

  private readonly _manager = inject(EarlyPayManagerService);
  private readonly _calls = inject(EarlyPayService);
  private readonly _files = inject(LyvFileService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _isOnDisplay = onDisplay();
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _stop = new ReplaySubject<void>(1);

  protected readonly form = new Load(() => this._manager.updateEarlyPayInfo(this.credit()));
  protected readonly failedText = EarlyPayFailedText;
  protected readonly plainAlert = ['Header', 'Aside'];

  constructor() {
    // The loan comes anew with a client who returns to the page, perhaps from bringing money for it;
    // the cache tells of one who returns to the application.
    effect(() => {
      this.credit();
      untracked(() => this._renewFigures());
    });
    inject(ProductCache)
      .OnReloadStorage$.pipe(takeUntilDestroyed())
      .subscribe(() => this._renewFigures());
  }

  ngOnInit(): void {
    this._destroyed.onDestroy(() => this._stop.next());
    this.form.load();
  }

  protected isButtonEnabled(model: EarlyPayFormModel): boolean {
    return model.isComplete && !model.loading && !this._manager.isBusy();
  }

  protected repayAheadOfSchedule(model: EarlyPayFormModel): void {
    if (!this.isButtonEnabled(model)) return;
    this._manager.repayAheadOfSchedule(model, this.credit(), {
      stop$: this._stop,
      done: () => this._end(),
      unknown: () => this.form.loadAnew(),
    });
  }

  protected downloadSchedule(model: EarlyPayFormModel): void {
    if (!this.isButtonEnabled(model)) return;
    model.loading = true;
    this._calls
      .getEarlyPaySchedule(this.credit(), model.toDto())
      .pipe(
        switchMap(({ DESCR, FILEUUID = '' }) =>
          this._files.getFileFromAbs(FILEUUID).pipe(map(({ base64 }) => ({ base64, DESCR }))),
        ),
        this._untilPageLeft(),
        takeUntil(this._stop),
        finalize(() => (model.loading = false)),
      )
      .subscribe({
        next: ({ base64, DESCR }) => this._pdf.showPdfBase64(base64, DESCR),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  private _renewFigures(): void {
    const model = this.form.value();
    if (model?.controls.length) this._manager.renewFigures(model, this.credit());
  }

  /** A client who has gone elsewhere meanwhile stays there, and finds a new form here. */
  private _end(): void {
    if (this._destroyed.destroyed) return;
    if (this._isOnDisplay()) this.earlyPayDone.emit();
    else this.form.loadAnew();
  }
}
