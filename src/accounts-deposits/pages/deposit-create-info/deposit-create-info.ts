import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ProductCreateInfoCss } from '@bank/products/widgets/shared-css/product-create-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { ShowMoreDirective } from '@bank/ui-kit/directives/show-more.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { TextLineBreakerPipe } from '@bank/ui-kit/pipes/text-line-breaker.pipe';
import { DepositOffersService } from '../../deposit-offers.service';
import { DepositProductModel } from '../../model/deposit-product-model';
import { DepositProductParametersModel } from '../../model/deposit-product-parameters-model';

/** One offer with its picture, its description and all its parameters. */
@Component({
  selector: 'deposit-create-info',
  imports: [
    HintComponent,
    ImageChangerDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductCreateInfoCss,
    ProductSumComponent,
    ShowMoreDirective,
    TextLineBreakerPipe,
    UiButtonComponent,
  ],
  templateUrl: './deposit-create-info.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositCreateInfoComponent {
  private readonly _offers = inject(DepositOffersService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);

  protected readonly load = new Load(() =>
    this._offers.getOffer(this._route.snapshot.paramMap.get('id')),
  );
  protected readonly parameters = computed(() => {
    const product = this.load.value();
    return product ? new DepositProductParametersModel(product).Items : [];
  });
  protected readonly isShowMore = signal(false);
  protected readonly isShowMoreVisible = signal(false);

  constructor() {
    this.load.load();
  }

  protected toOpening({ Id }: DepositProductModel): void {
    void this._router.navigate(['/cabinet/main/deposit-create-list', Id, 'deposit-open']);
  }
}
