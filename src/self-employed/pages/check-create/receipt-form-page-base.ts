import { Directive, inject } from '@angular/core';
import { goingOn, SectionMain, SectionNavigation } from '../../section-navigation';
import { ReceiptFormEnd } from '../../widgets/check-create-form/check-create-form';

/** A page with a receipt form, to which nothing leads back once the receipt is registered. */
@Directive()
export abstract class ReceiptFormPageBase {
  protected readonly navigation = inject(SectionNavigation);
  private readonly _goOn = goingOn();

  protected leave(end: ReceiptFormEnd): void {
    if (end === 'unknown') return this._goOn(() => this.navigation.backTo(SectionMain));
    this._goOn(() => this.navigation.replace(`${SectionMain}/check-detail`), 'Чек зарегистрирован');
  }
}
