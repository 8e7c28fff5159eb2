import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CreditCaseModel } from '../../model/credit-case-model';

/** Asks a client who leaves with the documents unsigned. */
@Component({
  selector: 'abort-signing-modal',
  imports: [ProductSumComponent, SvgComponent, UiButtonComponent],
  template: `
    @if (creditCase(); as one) {
      <div class="abort-signing__card">
        <span class="abort-signing__icon"
          ><tv-svg iconPath="sprite.svg#currency-rub" without-hover
        /></span>
        <div class="abort-signing__loan">
          <p class="abort-signing__sum">
            <product-sum
              format="whole"
              [amount]="one.CreditSum?.VALUE"
              [currency]="one.CreditSum?.CURRENCY"
            />
          </p>
          <p>{{ one.CreditProgramTitle }}</p>
          <p class="abort-signing__note">Необходимо подписать документы</p>
        </div>
        @if (one.Rate) {
          <p class="abort-signing__rate">{{ one.Rate }}%</p>
        }
      </div>
    }
    <h1 class="modal__title">Прервать подписание документов?</h1>
    <div class="modal__content">
      <p class="modal__text">
        Вы можете продолжить подписание позже в разделе Кредиты на главном экране
      </p>
    </div>
    <div class="modal__footer">
      <div class="modal__controls">
        <tv-ui-button type="secondary" (onClick)="abort()">Прервать</tv-ui-button>
      </div>
    </div>
  `,
  styles: `
    @use 'drawing';

    .abort-signing {
      &__card {
        display: flex;
        gap: var(--gap-3);
        margin-bottom: var(--gap-4);
        padding: var(--gap-4);
        border-radius: var(--radius-card);
        background: var(--surface-soft);
        color: var(--text);
        font: var(--type-body);
      }

      &__icon {
        @include drawing.badge;

        background: var(--accent-strong);
        color: #fff;
      }

      &__loan {
        flex: 1;
        min-width: 0;
      }

      &__sum,
      &__rate {
        color: var(--title);
        font: var(--type-h3);
      }

      &__note {
        margin-top: var(--gap-1);
        color: var(--text-soft);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AbortSigningModalComponent extends ModalComponentBase<void> {
  protected readonly creditCase = signal<CreditCaseModel | undefined>(undefined);

  override initialize(creditCase: CreditCaseModel | undefined): void {
    this.creditCase.set(creditCase);
  }

  abort(): void {
    this.submit.next();
    this.submit.complete();
  }
}
