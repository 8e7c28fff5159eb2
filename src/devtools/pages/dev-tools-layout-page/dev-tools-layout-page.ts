import { Component, ViewEncapsulation } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonMenuToggle } from '@ionic/angular/ion-menu-toggle';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { showcasePages } from '../../showcase-pages';

/** The showcase's side menu and the place of its pages. */
@Component({
  imports: [
    IonContent,
    IonHeader,
    IonMenu,
    IonMenuToggle,
    IonRouterOutlet,
    IonTitle,
    IonToolbar,
    RouterLink,
    RouterLinkActive,
  ],
  templateUrl: './dev-tools-layout-page.html',
  styleUrl: './dev-tools-layout-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DevToolsLayoutPageComponent {
  protected readonly menuItems = showcasePages.map(({ title, path }) => ({
    title,
    route: [`/dev-tools/${path}`],
  }));
}
