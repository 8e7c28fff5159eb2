import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { AccountCardListComponent } from '../account-card-list/account-card-list';

/** Accounts and credit cards as a row of tiles on the main page. */
@Component({
  selector: 'dashboard-account-card-slider',
  imports: [AccountCardListComponent],
  template: `
    <div class="account-card-slider-title">
      <h2>Счета и карты</h2>
      @if (list.countAllAccountsAndCards() > 1 && !list.loading()) {
        <button
          type="button"
          class="account-card-slider-title__all"
          (click)="toAccountAndCardPage()"
        >
          Все
        </button>
      }
    </div>
    <account-card-list
      #list
      class="account-card-slider-content"
      [class.account-card-slider-content--single]="list.countAllAccountsAndCards() === 1"
    />
  `,
  styleUrl: './account-card-slider.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DashboardAccountCardSliderComponent {
  private readonly _router = inject(Router);

  protected toAccountAndCardPage(): void {
    void this._router.navigateByUrl('/cabinet/main/accounts-and-cards');
  }
}
