import { Directive, inject } from '@angular/core';
import { Router } from '@angular/router';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { SchoolCardOrderService } from '../../school-card-order.service';

/** A page of a school card's order. All pupils share its address, so it reads the order at every entering. */
@Directive()
export abstract class SchoolCardPageBase {
  protected readonly order = inject(SchoolCardOrderService);
  protected readonly router = inject(Router);
  private readonly _back = inject(GoBackEventService);

  ionViewWillEnter(): void {
    if (!this.read()) this._back.leave();
  }

  /** Tells whether what the page needs has been chosen. */
  protected abstract read(): boolean;

  protected open(page: string): void {
    void this.router.navigateByUrl(`/cabinet/main/card/create/school-card/${page}`);
  }
}
