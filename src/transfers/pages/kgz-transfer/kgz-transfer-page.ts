import { Component, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { Params } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { onEntry } from '@bank/core/navigation/on-entry';
import { whileHere } from '@bank/core/navigation/while-here';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TransferTitleModel } from '../../model/transfer-title-model';
import { TransferNavigationService } from '../../transfer-navigation.service';
import { showTransferResult } from '../../widgets/transfer-result/transfer-result';
import { KgzTransferCreateComponent } from './kgz-transfer-create';

@Component({
  selector: 'kgz-transfer-page',
  imports: [IonContent, KgzTransferCreateComponent, NewHeaderComponent],
  template: `
    <new-header label="В страны СНГ: Кыргызстан" [isNewLineLabel]="true" />
    <ion-content>
      <div class="transfer-body">
        <!-- Every entry gets a form of its own. -->
        @for (query of entries(); track query) {
          <kgz-transfer-create (success)="transferSuccess($event)" (outcomeUnknown)="leave()" />
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../transfer-pages.scss',
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class KgzTransferPageComponent {
  protected readonly entries = signal<Params[]>([]);

  private readonly _form = viewChild(KgzTransferCreateComponent);
  private readonly _route = inject(TransferNavigationService);
  private readonly _navigation = inject(NavController);
  private readonly _modals = inject(ModalService);
  private readonly _isHere = whileHere();

  constructor() {
    onEntry((_, route) => {
      this._route.setRouteParams(route);
      this.entries.set([{ ...route.snapshot.queryParams }]);
    });
    onBack(() => !this._form()?.Model?.Loading);
  }

  async transferSuccess(operation: TransferTitleModel): Promise<void> {
    await showTransferResult(this._modals, operation);
    this.leave();
  }

  /** A client who has gone elsewhere meanwhile stays there, and finds a fresh form here later. */
  protected leave(): void {
    if (!this._isHere()) {
      this.entries.update(([query]) => [{ ...query }]);
      return;
    }
    void this._navigation.navigateBack('/cabinet/payment', {
      replaceUrl: true,
      queryParams: this.entries()[0],
    });
  }
}
