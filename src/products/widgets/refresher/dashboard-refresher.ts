/*
 * Turns a pull on a product list into an event for the parent. The parent starts the reloading,
 * and the spinner does not wait for its result.
 */
import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';

/** Pull-to-refresh of the product lists. It ends at once: the lists show by themselves what they wait for. */
@Component({
  selector: 'dashboard-refresher',
  imports: [IonRefresher, IonRefresherContent],
  template: `
    <ion-refresher
      #refresher
      slot="fixed"
      mode="md"
      [pullMin]="120"
      [disabled]="disabled()"
      (ionRefresh)="pulled(refresher)"
    >
      <ion-refresher-content mode="md" pullingIcon="circular" refreshingSpinner="crescent" />
    </ion-refresher>
  `,
  styles: 'dashboard-refresher { display: contents; }',
  encapsulation: ViewEncapsulation.None,
  host: { slot: 'fixed' },
})
export class DashboardRefresherComponent {
  readonly disabled = input(false);
  readonly refresh = output();

  protected pulled(refresher: IonRefresher): void {
    // The timer lets the current event finish before complete() runs, so the parent hears of the
    // refresh first, although the emit stands below.
    setTimeout(() => void refresher.complete());
    this.refresh.emit();
  }
}
