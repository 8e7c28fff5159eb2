import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { CreatePinManagerService } from '../../create-pin-manager.service';
import { SignedInService } from '../../signed-in.service';
import { AUTH_METHODS_PAGE, SetPinCodeFormComponent } from './set-pin-code-form';

/** The first PIN after a password sign-in; with `editMode` in the query, another one in its place. */
@Component({
  imports: [NewHeaderComponent, SetPinCodeFormComponent],
  template: `
    @if (editMode) {
      <new-header label="Код доступа" />
    }
    <set-pin-code-form role="main" [edit]="editMode" (success)="onSuccess($event)" />
  `,
  encapsulation: ViewEncapsulation.None,
  host: { style: 'background: var(--page)' },
})
export class PinCodeSetPageComponent {
  protected readonly editMode = inject(ActivatedRoute).snapshot.queryParamMap.get('editMode');
  private readonly _navigation = inject(NavController);
  private readonly _signedIn = inject(SignedInService);
  private readonly _pins = inject(CreatePinManagerService);

  protected onSuccess(mode: string): void {
    if (mode) void this._navigation.navigateRoot(AUTH_METHODS_PAGE);
    else this._pins.keepCodeWord().subscribe({ complete: () => void this._signedIn.openCabinet() });
  }
}
