/*
 * Shows the reason for a refused registration, looked up by the code in the route. The constructor
 * starts the one load; until it ends the loader is shown, and then the text becomes the heading of
 * the error state.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, of } from 'rxjs';
import { EmptyErrorText } from '@bank/core/requests/http-error';
import { Load } from '@bank/ui-kit/load/load';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedRegisterFormManagerService } from '../../register-form-manager.service';
import { SectionNavigation } from '../../section-navigation';
import { SelfEmployedStateComponent } from '../../widgets/state-frame/state-frame';

/** Why the tax service has turned the client down. */
@Component({
  imports: [IonContent, LoaderComponent, SelfEmployedStateComponent],
  template: `
    <ion-content class="white-page">
      @if (reason.value() ?? (reason.hasFailed ? unknown : ''); as errorTitle) {
        <self-employed-state
          kind="error"
          button="На главную"
          [heading]="errorTitle"
          (goOn)="navigation.toCabinet()"
        />
      }
    </ion-content>
    <loader typeBg="white" [loading]="reason.isAwaited" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedRegisterErrorPageComponent {
  private readonly _manager = inject(SelfEmployedRegisterFormManagerService);
  private readonly _route = inject(ActivatedRoute);
  protected readonly navigation = inject(SectionNavigation);
  /**
   * Gives the template access to the imported text, for a load that fails without a value.
   */
  protected readonly unknown = EmptyErrorText;

  /**
   * A failed lookup is turned into the general text, so the client still gets a heading and the
   * button. The code is taken from the route snapshot when the load runs.
   */
  protected readonly reason = new Load(() =>
    this._manager
      .getErrorByCode(this._route.snapshot.params['errorCode'])
      .pipe(catchError(() => of(EmptyErrorText))),
  );

  constructor() {
    this.reason.load();
  }
}
