import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, Observable } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { ConfirmationManagerService } from '@bank/operations/older-confirmation/confirmation-manager.service';
import { orderGuard } from '@bank/operations/order-guard';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { VisaLogo } from '../../model/transfer-result-rows';
import {
  VISA_RULES_PATH,
  VisaBindingFormModel,
  VisaBindingModel,
  VisaBoundAliasModel,
} from '../../model/visa-alias-models';
import { BindingOutcome, VisaService } from '../../visa.service';
import { TransferPopupNoticeComponent } from '../../widgets/kind-sheets/transfer-popup-notice';

const unknownAdvice = 'Проверьте в настройках, подключен ли номер, прежде чем повторить.';

const consent = {
  Title: 'Подтверждение',
  Text: 'Подтверждая, Вы даете согласие Банку «ЛЮВ» (АО) предоставить Вашу персональную информацию, например, имя и номер мобильного телефона, отправителю для проверки при получении средств на выбранную Вами карту с использованием Вашего  номера мобильного телефона.',
  cancelButtonText: 'Отменить',
};

/** Registers the client's phone in the card network, so that money sent to it reaches one of their cards. */
@Component({
  selector: 'visa-page',
  imports: [
    GenericControl,
    InAppBrowserDirective,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './visa-page.html',
  styleUrls: ['../transfer-pages.scss', './visa-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class VisaPageComponent {
  private readonly _visa = inject(VisaService);
  private readonly _cards = inject(CardService);
  private readonly _modals = inject(ModalService);
  private readonly _confirmations = inject(ConfirmationManagerService);
  private readonly _guard = orderGuard();
  private readonly _isPreparing = busy();

  protected readonly logo = VisaLogo;
  protected readonly rulesUrl = `${SettingsLoader.Instance.bankSite?.replace(/\/$/, '') ?? ''}/${VISA_RULES_PATH}`;
  protected readonly modelBindingExists = new Load(
    () => this._visa.checkCurrentBinding(),
    () => false,
  );
  protected readonly modelNewBinding = signal<VisaBindingFormModel | null>(null);
  /** Null until a number has been registered or removed. */
  protected readonly successText = signal<string | null>(null);
  protected readonly loading = computed(() => this._guard.isBusy() || this._isPreparing());

  constructor() {
    this.getData();
  }

  getData(): void {
    this.modelNewBinding.set(null);
    this.successText.set(null);
    this.modelBindingExists.loadAnew();
  }

  addNewBinding(): void {
    forkJoin([this._visa.getAbonentList('customer'), this._cards.getCards()])
      .pipe(this._isPreparing.during())
      .subscribe({
        next: ([alias, cards]) => {
          if (alias)
            this.modelNewBinding.set(new VisaBindingFormModel(new VisaBindingModel(alias, cards)));
          else
            this._modals.showError(
              'В банке нет номера телефона, который можно подключить к сервису. Добавить его можно, позвонив в контакт-центр',
            );
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  confirmSendNewBinding(form: VisaBindingFormModel): void {
    askInModal(this._modals, TransferPopupNoticeComponent, [consent]).subscribe(() =>
      this._send(
        () => this._visa.sendNewBinding(form.toModel()),
        'Все денежные средства, отправленные на Ваш мобильный номер, будут зачисляться на выбранную карту',
      ),
    );
  }

  deleteBinding(bound: VisaBoundAliasModel): void {
    this._send(() => this._visa.deleteBinding(bound), '');
  }

  private _send(order: () => Observable<BindingOutcome>, successText: string): void {
    this._guard
      .send(() => this._confirmations.follow(order(), { unknownAdvice }), {
        movesMoney: false,
        unknownAdvice,
      })
      .subscribe({
        next: () => this.successText.set(successText),
        error: (error: HttpError) => {
          this._modals.showError(error);
          if (error.OutcomeUnknown) this.getData();
        },
      });
  }
}
