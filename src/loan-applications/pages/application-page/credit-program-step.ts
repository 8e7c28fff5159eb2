import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { reasonOf } from '@bank/core/requests/reason-of';
import { amountSign } from '@bank/forms/controls/amount-control/amount-sign';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { ControlModel } from '@bank/forms/model/control-model';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { CreditServiceProduct } from '@bank/loans/model/credit-rate-models';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { CreditTermsService } from '../../credit-terms.service';
import { CreditAnketaFieldName as Name } from '../../model/credit-anketa-vocabulary';
import { CreditCreateProgramStepModel } from '../../model/credit-create-program-step-model';
import { TitleWithHintComponent } from '../../widgets/title-with-hint/title-with-hint';
import { fullCostText, inRussian, ScheduleTerms } from './credit-figures';
import { CreditStepActionsComponent } from './credit-step-actions';

/** What the client wants to borrow, with what it comes to at once. */
@Component({
  selector: 'credit-create-form-step-creditprogram',
  imports: [
    CheckboxControl,
    CreditStepActionsComponent,
    GenericControl,
    LoadFailureComponent,
    SpinnerComponent,
    SvgComponent,
    TitleWithHintComponent,
  ],
  templateUrl: './credit-program-step.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCreateProgramStepComponent {
  readonly model = input.required<CreditCreateProgramStepModel>();
  readonly nextStepClick = output();
  readonly showPaymentScheduleClick = output<ScheduleTerms>();
  readonly showServiceInfoClick = output<CreditServiceProduct>();

  protected readonly terms = inject(CreditTermsService);
  /** "Продолжить" was tapped without a chosen rate. */
  protected readonly clickBtn = signal(false);
  /** The computed figures are out of sight: their short form stands above the button. */
  protected readonly showShortPreconditions = signal(false);
  protected readonly inRussian = inRussian;
  protected readonly Name = Name;
  protected readonly reasonOf = reasonOf;
  protected readonly sign = computed(() => amountSign(this.model().creditProgram.currCode));
  protected readonly fullCost = computed(() => fullCostText(this.model().creditProgram));
  protected readonly figures = computed(() =>
    this.model().preconditionControls.filter(
      ({ Name: name }) => name !== 'RATE_PSK' || this.fullCost(),
    ),
  );
  private readonly _figures = viewChild<ElementRef<HTMLElement>>('preconditions');

  constructor() {
    // A failed computation takes the block away, and the next one draws another.
    effect((onCleanup) => {
      const figures = this._figures()?.nativeElement;
      if (!figures || typeof IntersectionObserver === 'undefined') return;
      const watch = new IntersectionObserver((seen) =>
        this.showShortPreconditions.set(!seen.at(-1)?.isIntersecting),
      );
      watch.observe(figures);
      onCleanup(() => watch.disconnect());
    });
  }

  /** Whoever can't go on is told what is missing. */
  protected get isReady(): boolean {
    return !this.model().loading && !this.terms.load.hasFailed;
  }

  protected valueOf({ Name: name, CurrentValue }: ControlModel<number>): string {
    if (name === 'RATE_PSK') return this.fullCost();
    if (name === (Name.RATE as string)) return `${CurrentValue}%`;
    const value = inRussian(CurrentValue);
    return `${value}\u00a0${name === (Name.TERM as string) ? 'мес' : this.sign()}`;
  }

  protected showPaymentSchedule(): void {
    const { Valid, loading, sum, term, rate } = this.model();
    if (!Valid || loading || sum === undefined || term === undefined) return;
    this.showPaymentScheduleClick.emit({
      sum: String(sum),
      term: String(term),
      rate: rate === undefined ? undefined : String(rate),
    });
  }
}
