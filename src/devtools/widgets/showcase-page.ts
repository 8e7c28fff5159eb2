/*
 * Lays out a page as an Ionic header above its content and sorts the projected markup into two
 * places. A `tv-refresher` goes directly into `ion-content`, and everything else lands in the
 * inner `showcase-page` block. The menu button has no click handler: `popovertarget` makes the
 * browser toggle the popover whose id is `first`, so an element with that id has to be in the
 * document. `isFirst` governs both the arrow and the slot of the menu button, which keeps the two
 * from sharing the start of the toolbar.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ArrowBackButtonComponent } from '@bank/ui-kit/icon/arrow-back-button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The frame of a showcase page: its title, the way back and the menu. */
@Component({
  selector: 'showcase-page',
  imports: [
    ArrowBackButtonComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    SvgComponent,
  ],
  template: `
    <ion-header>
      <ion-toolbar class="white">
        @if (!isFirst()) {
          <ion-buttons slot="start">
            <arrow-back-button cssClass="new-design" />
          </ion-buttons>
        }
        <ion-title>{{ title() }}</ion-title>
        <ion-buttons [attr.slot]="isFirst() ? 'start' : 'end'">
          <button type="button" class="showcase-page__menu" popovertarget="first" aria-label="Меню">
            <tv-svg iconPath="sprite.svg#menu" />
          </button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ng-content select="tv-refresher" />
      <div class="showcase-page"><ng-content /></div>
    </ion-content>
  `,
  styleUrl: './showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ShowcasePageComponent {
  readonly title = input.required<string>();
  /** Nothing lies behind the first page: its menu stands in the arrow's place. */
  readonly isFirst = input(false);
}
