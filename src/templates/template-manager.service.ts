import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ProductService } from '@bank/products/product.service';
import { TemplateListModel } from './model/template-list-model';

/** Brings a list of templates together with the accounts that they pay from. */
@Service()
export class TemplateManagerService {
  private readonly _products = inject(ProductService);

  initModel(list: TemplateListModel): Observable<TemplateListModel> {
    return this._products.getWholeListForOperation().pipe(
      map(({ AllProducts }) => {
        list.initialize(AllProducts);
        return list;
      }),
    );
  }
}
