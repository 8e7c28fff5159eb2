import { inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationExtras, Params, Router } from '@angular/router';
import { from, Observable } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { ProductGroup, ProductType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { CreditService } from '@bank/loans/credit.service';
import { CreditModel } from '@bank/loans/model/credit-model';
import { ClosedCardText } from '@bank/products/model/closed-card-text';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { CardModel } from './model/card-model';

/** Under "main" a page has the tab bar, under "mainpage" it has none. */
type Root = 'main' | 'mainpage';

const OWN_TRANSFER = '/cabinet/transfer/create/my-account';

/**
 * What the actions on products do in the cabinet. The main page loads it, so the flows of cards are
 * fetched on use.
 */
@Service()
export class CabinetProductActionService extends ProductActionHandler {
  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _modals = inject(ModalService);
  private readonly _cache = inject(ProductCache);
  private readonly _credits = inject(CreditService);
  private readonly _deposits = inject(DepositService);
  /** The loans of the cards that the client has set out to refill in this session. */
  private readonly _refilled = new Set<string>();
  private readonly _untilPageLeft = untilPageLeft();

  constructor() {
    super();
    onSessionEnd(() => this._refilled.clear());
    this._cache.OnReloadStorage$.pipe(takeUntilDestroyed()).subscribe(() => this._renewRefilled());
  }

  override selectProduct = this._page('main');
  override statementProduct = this._page('mainpage', 'history');
  override paymentSchedule = this._page('mainpage', 'payment-schedule');
  override productInfo = this._page('mainpage', 'info');
  override setNotification = this._page('mainpage', 'setting', 'notifications');
  override productSettings = this._page('mainpage', 'setting');
  override productRequisites = this._page('mainpage', 'requisites');
  override productCashback = this._page('mainpage', 'cashback');
  override closeDeposit = this._page('mainpage', 'close');
  override routeToOperationsInquiry = this._page('main', 'operationsInquiry');
  override routeToCreditAdditionalInfo = this._page('main', 'additional-info');
  override routeToCreditDocuments = this._page('main', 'documents');
  override routeToPINChange = this._page('main', 'change-pin');
  override routeToSecretInfo = this._page('main', 'secret-info');
  override routeToReissue = this._page('main', 'reissue');

  override earlyPay(product: ProductModel): void {
    this._open('mainpage', product, ['early-repayment'], { state: product });
  }

  override restructuring(product: ProductModel): void {
    this._open('mainpage', product, ['restructuring'], { state: product });
  }

  override rename(product: ProductModel): void {
    if (!product.ProductGroupType) log('Отсутствует продукт для переадресации');
    this._open('main', product, [product instanceof CardModel ? 'rename' : 'setting']);
  }

  override setLimit(product: ProductModel): void {
    if (!(product instanceof CardModel)) return;
    const { ProductGroupType, HostDataType, PAN } = product;
    this._open('main', { ProductGroupType, Id: `${HostDataType}-${PAN}` }, ['setting', 'limits']);
  }

  override productFreePeriods(product: ProductModel): void {
    this._open('main', product instanceof CardModel ? loanOf(product) : product, ['free-periods']);
  }

  override routeToLinkedContract(product: ProductModel): void {
    if (product instanceof CardModel) this._open('main', loanOf(product), []);
  }

  override routeToReferences({ Id, Type }: ProductModel): void {
    void this._router.navigateByUrl('/cabinet/other/statments', {
      state: { productId: Id, productType: Type },
    });
  }

  override pay(product: ProductModel): void {
    this._go('/cabinet/payment', { srcId: accountOf(product) });
  }

  /** A deposit that pays out only inside the bank has one kind of transfer; everything else gets the menu of kinds. */
  override transfer(product: ProductModel): void {
    const source = { srcId: accountOf(product) };
    if (product.ProductGroupType !== ProductGroup.deposit) {
      return this._go('/cabinet/transfer', source);
    }
    this._when(this._deposits.getDeposits(), (deposits) => {
      const may = deposits.find(({ Id }) => Id === product.Id)?.TransactonType;
      this._go(may?.Intrabank && !may.Outgoing ? OWN_TRANSFER : '/cabinet/transfer', source);
    });
  }

  override refill(product: ProductModel): void {
    if (product instanceof CardModel && isRefilledByNumber(product)) {
      if (product.Contract) this._refilled.add(product.Contract.toLowerCase());
      this._refillCard(product);
    } else if (product instanceof CreditModel && product.Type === ProductType.card) {
      this._when(this._credits.getKeptCreditInfo(product.CreditId), (details) => {
        const card = details?.LinkedCards.at(0);
        if (card) this._refillCard(card);
        else this._modals.showError(details ? ClosedCardText : 'Не удалось загрузить договор');
      });
    } else {
      this._go(OWN_TRANSFER, { tgtId: accountOf(product) });
    }
  }

  override payLoan(): void {
    this._modals.showInfo('Кредит можно погасить в отделении банка.');
  }

  override closeContr(): void {
    this._modals.showInfo('В разработке');
  }

  override toggleBlock(product: ProductModel, block: boolean): void {
    if (!(product instanceof CardModel)) return;
    this._when(from(import('./actions/card-block-manager.service')), ({ CardBlockService }) =>
      this._injector.get(CardBlockService).toggleBlock(product, block),
    );
  }

  override toggleClose(product: ProductModel): void {
    if (!(product instanceof CardModel)) return;
    this._when(from(import('./actions/card-close-manager.service')), ({ CardCloseService }) =>
      this._injector.get(CardCloseService).toggleClose(product),
    );
  }

  override toggleNotificationModal(product: ProductModel, on: boolean): void {
    if (!(product instanceof CardModel)) return;
    const code$ = from(import('./actions/card-notification-manager.service'));
    this._when(code$, ({ CardNotificationService }) =>
      this._injector.get(CardNotificationService).toggleNotification(product, on),
    );
  }

  private _page(root: Root, ...tail: string[]): (product: ProductModel) => void {
    return (product) => this._open(root, product, tail);
  }

  /** The address names the product's group: a credit card's loan is under "credit", too. */
  private _open(root: Root, product: Addressed, tail: string[], extras?: NavigationExtras): void {
    const { ProductGroupType, Id } = product;
    const group = ProductGroupType && ProductGroup[ProductGroupType];
    if (group && Id) void this._router.navigate(['/cabinet', root, group, Id, ...tail], extras);
  }

  private _go(path: string, queryParams: Params): void {
    void this._router.navigate([path], { queryParams });
  }

  private _refillCard({ Id, MaskedPAN = '' }: CardModel): void {
    this._go('/cabinet/transfer/internal/to-card', { tgtId: Id, pan: `*${MaskedPAN.slice(-4)}` });
  }

  private _renewRefilled(): void {
    for (const contract of this._refilled) {
      this._cache.removeCredit(contract);
      // Nobody waits for it: after a failure the loan's page asks by itself.
      this._credits.getCreditInfo(contract).subscribe({ error: () => undefined });
    }
  }

  /** Unless the client has gone to another page meanwhile. */
  private _when<Value>(read: Observable<Value>, next: (value: Value) => void): void {
    read.pipe(this._untilPageLeft()).subscribe({
      next,
      error: (error: unknown) => this._modals.showError(error),
    });
  }
}

type Addressed = Pick<ProductModel, 'ProductGroupType' | 'Id'>;

function loanOf({ Contract }: CardModel): Addressed {
  return { ProductGroupType: ProductGroup.credit, Id: Contract };
}

/** A card is never a source or a target of its own; its account is. */
function accountOf(product: ProductModel): string | undefined {
  return product instanceof CardModel ? product.PrimaryAccountNumber : product.Id;
}

function isRefilledByNumber({ ProductType: type }: CardModel): boolean {
  return type === ProductType.credit || type === ProductType.plastic;
}
