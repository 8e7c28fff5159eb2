/*
 * Maps the addresses of the house screens to their pages, and builds further routes for choosing a
 * recipient above payment forms. Each page is loaded by a dynamic import, so its code is fetched
 * when its route is first needed. `houseRoutes` is a fixed list, while `recipientChoice` makes one
 * route for each form path it is given.
 */
import { Routes } from '@angular/router';

/** "Мой дом", under "/cabinet/template". */
export const houseRoutes: Routes = [
  {
    path: 'add-new-house',
    loadComponent: () =>
      import('./pages/houses/add-new-house-page').then((file) => file.AddNewHousePageComponent),
  },
  {
    path: 'save-house',
    loadComponent: () =>
      import('./pages/houses/save-house-page').then((file) => file.SaveHousePageComponent),
  },
  {
    path: 'select-recipient',
    loadComponent: () =>
      import('./pages/houses/select-recipient-page').then(
        (file) => file.SelectRecipientPageComponent,
      ),
  },
  {
    path: 'my-house',
    loadComponent: () =>
      import('./pages/houses/my-house-page').then((file) => file.MyHousePageComponent),
  },
  {
    path: 'my-house/:id',
    // "my-house" above doesn't catch "my-house/5": a route without children must use up the whole
    // address, so the router goes on to this one.
    loadComponent: () =>
      import('./pages/houses/my-house-profile-page').then(
        (file) => file.MyHouseProfilePageComponent,
      ),
  },
  {
    path: 'my-house/:id/edit',
    loadComponent: () =>
      import('./pages/houses/edit-house-name-page').then((file) => file.EditHouseNamePageComponent),
  },
  {
    path: 'meter-readings/:id',
    loadComponent: () =>
      import('./pages/houses/meter-readings-page').then((file) => file.MeterReadingsPageComponent),
  },
  {
    path: 'check-service-ls',
    loadComponent: () =>
      import('./pages/houses/check-service-ls-page').then(
        (file) => file.CheckServiceLsPageComponent,
      ),
  },
];

/** The choice among the recipients of an account that is being paid, above each form that may ask for it. */
export const recipientChoice = (...forms: string[]): Routes =>
  forms.map((form) => ({
    path: `${form}/select-recipient`,
    // The forms share one page; "a" and "b" give "a/select-recipient" and "b/select-recipient",
    // and no forms give an empty list.
    loadComponent: () =>
      import('./pages/houses/select-one-recipient-page').then(
        (file) => file.SelectOneRecipientPageComponent,
      ),
  }));
