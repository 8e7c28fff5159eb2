import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { getTextOptionRate } from './bonus-text';
import { CashbackCategoryModel } from './cashback-category-model';

/** The choice of a category. Nothing is chosen at first. */
export class SelectCategoryFormModel extends FormModel {
  constructor(private readonly _categories: readonly CashbackCategoryModel[]) {
    super();
    this.initialize();
  }

  get category(): CashbackCategoryModel | undefined {
    return this.getFormValue<CashbackCategoryModel | ''>('Category') || undefined;
  }

  protected override getControls(): ControlModel[] {
    const items = this._categories.map(
      (category) =>
        new RadioButtonItemModel(
          `${getTextOptionRate(category.Rate)} • ${category.Label}`,
          category,
          category.CategoryDescription,
        ),
    );
    return [
      new RadioButtonControlModel<CashbackCategoryModel | ''>('Category', '', items, {
        label: 'Выберите категорию',
        required: true,
        type: RadioButtonType.Rectangle,
        hideRequiredStar: true,
        additionalCss: true,
      }),
    ];
  }
}
