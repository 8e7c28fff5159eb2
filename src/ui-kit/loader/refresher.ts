import { Component, output, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { SvgComponent } from '../icon/svg';

/** From here a release refreshes, in px of the content's way. */
const PULL_MIN = 40;
const PULL_MAX = 80;

/** Pull-to-refresh for the page content that it stands in. The page calls `complete` once it has loaded. */
@Component({
  selector: 'tv-refresher',
  imports: [IonRefresher, SvgComponent],
  template: `
    <ion-refresher
      slot="fixed"
      class="tv-refresher"
      [pullFactor]="0.2"
      [pullMin]="PULL_MIN"
      [pullMax]="PULL_MAX"
      (ionPull)="PullRefresh()"
      (ionPullEnd)="way.set(0)"
      (ionRefresh)="doRefresh()"
    >
      @if (isRefreshing()) {
        <div class="tv-refresher__icon is-active" role="status" aria-label="Обновление">
          <span class="tv-refresher__loader"></span>
        </div>
      } @else {
        <div
          class="tv-refresher__icon"
          [style.opacity]="way() < 45 ? way() / 100 : 1"
          [style.transform]="'translateY(' + way() + 'px) rotate(' + 2 * way() + 'deg)'"
        >
          <tv-svg iconPath="sprite.svg#keyboard_arrow_down" without-hover />
        </div>
      }
    </ion-refresher>
  `,
  styleUrl: './refresher.scss',
  encapsulation: ViewEncapsulation.None,
  host: { slot: 'fixed' },
})
export class RefresherComponent {
  readonly onRefresh = output<void>();
  protected readonly PULL_MIN = PULL_MIN;
  protected readonly PULL_MAX = PULL_MAX;
  /** How far the content has been pulled, in px. */
  protected readonly way = signal(0);
  protected readonly isRefreshing = signal(false);
  private readonly _refresher = viewChild.required(IonRefresher);

  complete(): void {
    this.removeClass();
    void this._refresher().complete();
  }

  /** Shows the spinner in place of the arrow. */
  setClass(): void {
    this.isRefreshing.set(true);
  }

  removeClass(): void {
    this.isRefreshing.set(false);
    this.way.set(0);
  }

  protected async PullRefresh(): Promise<void> {
    this.way.set((await this._refresher().getProgress()) * PULL_MIN);
  }

  protected doRefresh(): void {
    // First: a page that has its data at hand completes within the event.
    this.setClass();
    this.onRefresh.emit();
  }
}
