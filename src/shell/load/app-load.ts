import { Component, inject, OnInit, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

/** The first page of every start: opens the cabinet, whose guards decide who gets in. */
@Component({
  selector: 'app-load',
  template: '',
  encapsulation: ViewEncapsulation.None,
})
export class AppLoadComponent implements OnInit {
  private readonly _navigation = inject(NavController);

  ngOnInit(): void {
    void this._navigation.navigateRoot('/cabinet');
  }
}
