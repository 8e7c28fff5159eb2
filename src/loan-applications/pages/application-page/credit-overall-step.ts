import { Component, computed, inject, input, output, ViewEncapsulation } from '@angular/core';
import { amountSign } from '@bank/forms/controls/amount-control/amount-sign';
import { ControlModel } from '@bank/forms/model/control-model';
import { CreditAnketaFieldType as Kind } from '@bank/loans/model/credit-anketa-field-type';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditCommissionsService } from '../../credit-commissions.service';
import { CreditAnketaFieldName as Name } from '../../model/credit-anketa-vocabulary';
import { CreditCreateOverallStepModel } from '../../model/credit-create-steps';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';
import { TitleWithHintComponent } from '../../widgets/title-with-hint/title-with-hint';
import { fullCostText, inRussian, ScheduleTerms } from './credit-figures';
import { CreditStepActionsComponent } from './credit-step-actions';

/** The conditions that the client has come to, what their services cost, and the last consents. */
@Component({
  selector: 'credit-create-form-step-overall',
  imports: [CreditStepActionsComponent, LoadComponent, SvgComponent, TitleWithHintComponent],
  template: `
    @let step = model();
    <div class="credit-create-form__fields-container overall">
      @for (figure of figures(); track figure) {
        <div class="overall__field">
          <span class="overall__field-header"
            ><title-with-hint [title]="figure.Label" [hint]="figure.Hint"
          /></span>
          <span class="overall__field-info">{{ valueOf(figure) }}</span>
        </div>
      }
      @for (field of step.additionalFieldGroup; track field) {
        @if (field.type === Kind.Schedule) {
          <button type="button" class="overall__schedule" (click)="showPaymentSchedule()">
            <tv-svg class="overall__schedule-icon" iconPath="sprite.svg#file-pdf" />
            <span class="overall__schedule-link">График платежей</span>
          </button>
        } @else if (!commissions.isEmpty) {
          <tv-load
            class="overall__commission-info"
            [count]="1"
            failed="Не удалось узнать стоимость услуг"
            [of]="commissions"
          >
            <h2 class="overall__field-header">{{ field.title }}</h2>
            @for (line of commissions.items(); track $index) {
              <div class="overall__commission-info-container">
                @if (commissions.items().length > 1) {
                  <span class="overall__commission-info-name">{{ line.name }}</span>
                }
                <span class="overall__commission-info-value">{{ line.value }}</span>
              </div>
            }
          </tv-load>
        }
      }
    </div>
    <credit-step-actions
      class="credit-create-form__action-agreements_overall"
      [model]="step"
      [enabled]="step.isValid && !commissions.needsPlaceholder"
      (nextStepClick)="nextStepClick.emit()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditCreateOverallStepComponent {
  readonly model = input.required<CreditCreateOverallStepModel>();
  readonly creditProgram = input.required<CreditProgramViewModel>();
  readonly nextStepClick = output();
  readonly showPaymentScheduleClick = output<ScheduleTerms>();

  protected readonly commissions = inject(CreditCommissionsService).load;
  protected readonly Kind = Kind;
  private readonly _fullCost = computed(() => fullCostText(this.creditProgram()));
  /** What the client has settled on; a condition that has no value says nothing. */
  protected readonly figures = computed(() =>
    this.model().genericControls.filter((control) => this.valueOf(control)),
  );

  protected valueOf({ Name: name, CurrentValue }: ControlModel<unknown>): string {
    if (name === 'RATE_PSK') return this._fullCost();
    if (!CurrentValue) return '';
    if (name === (Name.RATE as string)) return `${String(CurrentValue)}%`;
    const value = this.formatNumberValue(Number(CurrentValue));
    if (name === (Name.TERM as string)) return `${value} мес`;
    return `${value} ${amountSign(this.creditProgram().currCode)}`;
  }

  /** 2 500, and 2500.50 */
  formatNumberValue(value: number): string {
    return Number.isInteger(value) ? inRussian(value) : value.toFixed(2);
  }

  protected showPaymentSchedule(): void {
    const [sum, term, rate] = [Name.SUM, Name.TERM, Name.RATE].map(
      (name) => this.model().getControl(name)?.CurrentValue as number | undefined,
    );
    if (!sum || !term || !rate) return;
    this.showPaymentScheduleClick.emit({ sum: `${sum}`, term: `${term}`, rate: `${rate}` });
  }
}
