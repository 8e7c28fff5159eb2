import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { CreditCaseSearchService } from '../../credit-case-search.service';
import { CreditCaseModel } from '../../model/credit-case-model';
import { CreditCaseDetailsComponent } from '../../widgets/case-details/credit-case-details';
import { CreditDetailsCss } from '../../widgets/shared-css/credit-css';

/** The terms of an application whose page has no room for them. */
@Component({
  selector: 'product-info-modal',
  imports: [CreditCaseDetailsComponent, CreditDetailsCss],
  template: `
    <h1 class="modal__title">Информация</h1>
    @if (creditCase; as shown) {
      <div class="credit-details" credit-details-shared-css>
        <credit-case-details sumFormat="balance" [creditCase]="shown" />
      </div>
    }
  `,
  styles: `
    product-info-modal .credit-details__group {
      padding-inline: 0;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditCaseInfoModalComponent extends ModalComponentBase {
  @tracked accessor creditCase: CreditCaseModel | undefined;

  private readonly _search = inject(CreditCaseSearchService);
  private readonly _destroyed = inject(DestroyRef);

  /** Shows the given case, and what the lists say of it by now. */
  override initialize(creditCase: CreditCaseModel, id: string): void {
    this.creditCase = creditCase;
    this._search
      .getCreditCase(id)
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: (found) => (this.creditCase = found ?? creditCase),
        // What is shown is still true.
        error: () => undefined,
      });
  }
}
