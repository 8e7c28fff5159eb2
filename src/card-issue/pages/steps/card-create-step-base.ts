import { Directive, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, Observable, switchMap, throwError } from 'rxjs';
import { onBack } from '@bank/core/navigation/back-hooks';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { HttpError } from '@bank/core/requests/http-error';
import { Load } from '@bank/ui-kit/load/load';
import { CardCreateStep, CardCreateStepUrl } from '../../model/card-create-step';
import { CardOrderProduct } from '../../model/card-order-product';
import { CardCreatePageBase } from '../card-create-page-base';

/**
 * A step towards a new card. The page may be found again long after its order has ended, so whatever
 * it shows is read from the present order at every entering.
 */
@Directive()
export abstract class CardCreateStepBase<View> extends CardCreatePageBase {
  /** One of `CardCreateStepUrl`; anything else leads to the first step. */
  protected abstract readonly url: string;
  protected readonly navigation = inject(NavController);
  protected readonly load = new Load(
    () => this._enter(),
    (view) => this.isEmpty(view),
  );
  private readonly _history = inject(RoutingState);
  private _step?: CardCreateStep;

  constructor() {
    super();
    onBack(() => {
      if (this.isBusy()) return false;
      this.service.resetStep(this.url);
      return true;
    });
  }

  /** Keeps the client's choice and leads on. */
  protected abstract submit(): void;
  /** What the step shows. The client may come back to it: what they have chosen is in `step`. */
  protected abstract read(product: CardOrderProduct, step: CardCreateStep): Observable<View>;

  ionViewWillEnter(): void {
    const isSameOrder = this._step && this.service.cardCreateSteps.includes(this._step);
    if (isSameOrder) this.load.load();
    else this.load.loadAnew();
  }

  /** The order is under way: nothing leads back. */
  protected isBusy(): boolean {
    return false;
  }

  protected isEmpty(_view: View): boolean {
    return false;
  }

  protected toNextStep(): void {
    void this.router.navigateByUrl(this.service.addressAfter(this.url));
  }

  private _enter(): Observable<View> {
    return this.readProduct().pipe(
      switchMap((product) => {
        const step = this.service.findStep(this.url);
        if (!step) return this._toFirstStep(this._missingText());
        this._step = step;
        return this.service.isReached(this.url) ? this.read(product, step) : this._toFirstStep();
      }),
    );
  }

  private _missingText(): string {
    const isStep = Object.values<string>(CardCreateStepUrl).includes(this.url);
    return `${isStep ? 'Не найден шаг формы по ссылке: ' : 'Некорректная ссылка шага формы: '}${this.url}`;
  }

  private _toFirstStep(reason = ''): Observable<never> {
    const error = HttpError.create(reason, 1);
    if (!this.isOnDisplay()) return throwError(() => error);
    this._history.replaceBy(this.service.addressOf(CardCreateStepUrl.info), { way: 'Back' });
    if (reason) this.modals.showError(error);
    return NEVER;
  }
}
