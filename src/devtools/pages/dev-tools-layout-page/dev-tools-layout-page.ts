import { Component, ViewEncapsulation } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import {
  IonContent,
  IonHeader,
  IonMenu,
  IonMenuToggle,
  IonRouterOutlet,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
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
