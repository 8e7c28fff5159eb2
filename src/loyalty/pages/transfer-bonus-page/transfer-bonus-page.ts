/*
 * Converts bonuses into roubles through a form built from the client's products, a fresh bonus
 * balance and the rate. The guard is consulted twice: the form is not loaded until it is free, and
 * the order is sent through it. After an answer the form is locked and the result leads to the
 * showcase; after an error the form is built anew. In both cases an event has the showcase renew
 * its bonuses.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, switchMap } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { nameMissing } from '@bank/products/name-missing';
import { ProductService } from '@bank/products/product.service';
import { NumberFormatDirective } from '@bank/ui-kit/amounts/number-format.directive';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { BonusConversionGuard } from '../../bonus-conversion-guard';
import { CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { CashbackResultStatus } from '../../loyalty-calls';
import { bonusText } from '../../model/bonus-text';
import { takesBonuses, TransferBonusFormModel } from '../../model/transfer-bonus-form-model';
import {
  CashbackResult,
  endWithResult,
  refusedResult,
} from '../../widgets/result-modal/result-modal';

const SHOWCASE = '/cabinet/main/loyalty';

/** Turns bonuses into roubles on one of the client's accounts. */
@Component({
  imports: [
    AmountControl,
    IonContent,
    LoadComponent,
    LoadFailureComponent,
    LoaderComponent,
    NewHeaderComponent,
    NumberFormatDirective,
    SanitizeHtmlPipe,
    SelectProductControl,
    UiButtonComponent,
  ],
  templateUrl: './transfer-bonus-page.html',
  styleUrls: ['../../loyalty.scss', './transfer-bonus-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class TransferBonusPageComponent {
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _products = inject(ProductService);
  private readonly _events = inject(GlobalEventService);
  private readonly _modals = inject(ModalService);
  private readonly _pages = inject(NavController);
  /**
   * The arrow delays the access to the model, which is declared below and not yet set at this
   * point.
   */
  private readonly _end = endWithResult(() => this.model.loadAnew());

  protected readonly guard = inject(BonusConversionGuard);
  /**
   * Waits for the guard before asking, so that the balance is not read in the middle of a
   * conversion. The three answers are then fetched side by side, and one failure fails the whole
   * load. The balance is requested with the refresh flag, because the form takes its amount from
   * it. Should isFree$ emit again, switchMap drops the answers still on their way and starts over.
   */
  protected readonly model = new Load(() =>
    this.guard.isFree$.pipe(
      switchMap(() =>
        forkJoin([
          this._products.getListForOperation(),
          this._loyalty.getBonusInfo(true),
          this._loyalty.getConvertRate(),
        ]),
      ),
      map(([products, { Balance }, { ConvertRate, Descr }]) => {
        // Without a rate nothing can be converted, so the load ends without a form.
        if (!ConvertRate) return undefined;
        const form = new TransferBonusFormModel({
          RateList: ConvertRate,
          Amount: Balance,
          AccountList: products.AllProducts,
          Hint: Descr,
        });
        // The last argument picks from the products those that takesBonuses accepts, as other
        // products are no concern of this list.
        nameMissing(form.getControl('AccountList'), products, ({ AllProducts }) =>
          AllProducts.filter(takesBonuses),
        );
        return form;
      }),
    ),
  );

  /** The bank has answered to it: the page is on its way out, and takes taps for a moment more. */
  private _answered?: TransferBonusFormModel;

  constructor() {
    this.model.load();
  }

  protected toBackPage(): void {
    void this._pages.navigateBack(SHOWCASE, { replaceUrl: true });
  }

  /**
   * Two conditions stop a tap: a form that is not valid and one that has been answered already.
   * The second compares the object itself, so a form built by a later load can be sent again.
   */
  protected requestTransferBonus(form: TransferBonusFormModel): void {
    if (!form.Valid || form === this._answered) return;
    // Taken once before the sending: the request and the sum in the result come from the same
    // object, whatever happens to the form meanwhile.
    const dto = form.toDto();
    this.guard
      .send(() => this._loyalty.convertBonus(dto), {
        form,
        // The money comes later: until then the history of operations shows nothing.
        unknownAdvice: 'Проверьте историю бонусов, прежде чем повторить.',
      })
      .subscribe({
        // Runs for a refusal too, as that is also an answer. The form is marked first, so it is
        // locked before the result begins to close the page.
        next: (status) => {
          this._answered = form;
          this._refreshBalance();
          this._end(resultOf(status, dto.SUM), SHOWCASE);
        },
        // An error does not prove that nothing was converted, hence the renewed balance. The form
        // is not marked as answered here, because its successor is loaded right away.
        error: (error: unknown) => {
          this._refreshBalance();
          this._modals.showError(error);
          // What is left may be less than the form says.
          this.model.loadAnew();
        },
      });
  }

  /**
   * The showcase answers this event by loading its bonus block again with the refresh flag.
   */
  private _refreshBalance(): void {
    this._events.triggerEvent({ type: GlobalEventType.RefreshCashbackBalance });
  }
}

function resultOf(status: CashbackResultStatus, roubles: number): CashbackResult {
  if (status !== CashbackResultStatus.SUCCESS) return refusedResult;
  return {
    STATUS: status,
    isSum: true,
    TITLE: `+ ${bonusText(roubles)}\u2009₽`,
    TEXT: 'В ближайшее время бонусы поступят на указанный счет',
  };
}
