import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { Load } from '@bank/ui-kit/load/load';
import { CreditCaseSearchService } from '../../credit-case-search.service';
import { CreditSigningManagerService } from '../../credit-signing-manager.service';
import { CreditCaseModel } from '../../model/credit-case-model';
import { AbortSigningModalComponent } from './abort-signing-modal';

/** The steps of signing an approved loan. Whoever leaves one with something to sign is asked first. */
@Directive()
export abstract class SigningPageBase {
  protected readonly manager = inject(CreditSigningManagerService);
  protected readonly modals = inject(ModalService);
  protected readonly navigation = inject(NavController);
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');
  protected readonly search = inject(CreditCaseSearchService);
  protected abstract readonly load: Pick<Load<unknown>, 'load'>;
  private _hasEntered = false;

  constructor() {
    onBack(() => {
      const unsigned = this.unsigned();
      if (unsigned && !this.manager.isBusy()) this._askToAbort(unsigned);
      return !unsigned;
    });
  }

  /** The bank may have drawn the papers up anew, perhaps at the client's wish. */
  ionViewWillEnter(): void {
    if (this._hasEntered && !this.manager.isBusy()) this.load.load();
    this._hasEntered = true;
  }

  /** The case whose documents wait here for a signature. */
  protected abstract unsigned(): CreditCaseModel | undefined;

  protected toMain(): void {
    void this.navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
  }

  private _askToAbort(creditCase: CreditCaseModel): void {
    askInModal(this.modals, AbortSigningModalComponent, [creditCase]).subscribe(() =>
      this.toMain(),
    );
  }
}
