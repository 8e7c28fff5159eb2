/*
 * Turns a template into a row with display fields, the actions for its kind and a form for the
 * amount. The display fields are copied in the constructor, while the amount control waits until
 * something asks for it. From then on fromModel and updateModel move the amount between that
 * control and the template, and setProduct adds the balance of the paying account separately.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TemplateModel } from './template-model';
import { TemplateKind } from './template-type-constants';
import { VendorTemplateModel } from './vendor-template-model';

/** What a swiped row offers. */
export interface TemplateAction {
  Title: string;
  Action: string;
  Active: string;
  CssClass: string;
}

const NAMELESS = 'Без описания';
const LEAST_AMOUNT = 0.01;
/**
 * A kind that is missing here, undefined included, gets the edit action in actionsOf.
 */
const knownKinds: readonly (string | undefined)[] = ['payment', 'transfer', 'payment-order'];

/** One row of the client's templates, with the amount to pay it with. */
export class TemplateItemFormModel extends FormModel<TemplateModel> {
  /** The entry is no template. */
  readonly TemplateError: boolean;
  readonly Id: string;
  readonly Name: string;
  readonly Description?: string;
  readonly Image: string;
  readonly Type?: TemplateKind;
  readonly MainAttribute?: string;
  readonly AccountNumber?: string;
  readonly VendorAccount: string | null;
  readonly IsSchedule: boolean;
  readonly Amount?: number | string;
  /** The most that an autopayment may take. */
  readonly MaxTemplateAmount?: number | null;
  readonly Currency?: string;
  readonly Actions: readonly TemplateAction[];
  private _amountControl?: AmountControlModel;
  /** What the account holds that the template pays from, once that is known. */
  @tracked accessor MaxAmount: number | string | null | undefined;

  constructor(readonly TemplateData: TemplateModel) {
    // The form works on the listed template and not on a copy, so an amount that updateModel
    // writes to it ends up in TemplateData.
    super(() => TemplateData);
    // Read through a cast because a plain TemplateModel need not have them; without either,
    // VendorAccount becomes null.
    const { VendorId, VendorAccount } = TemplateData as Partial<VendorTemplateModel>;
    this.TemplateError = !(TemplateData instanceof TemplateModel);
    this.Id = TemplateData.Id;
    // An empty comment counts as none, and the search then finds the row by this substitute.
    this.Name = TemplateData.Comment || NAMELESS;
    this.Description = TemplateData.CMSName;
    this.Image = TemplateData.Image;
    this.Type = TemplateData.Type;
    this.MainAttribute = TemplateData.MainAttribute;
    this.AccountNumber = TemplateData.AccountNumber;
    this.VendorAccount = VendorId || VendorAccount || null;
    this.IsSchedule = TemplateData.IsSchedule;
    this.Amount = TemplateData.Amount;
    this.MaxTemplateAmount = TemplateData.MaxAmount;
    this.Currency = TemplateData.Currency;
    this.Actions = actionsOf(TemplateData.Type);
  }

  static prepareData(list: readonly TemplateModel[] | null | undefined): TemplateItemFormModel[] {
    return (list ?? []).map((template) => new TemplateItemFormModel(template));
  }

  /** Made, and the form with it, when first asked for: for hundreds of rows at once a slow phone needs seconds. */
  get AmountControl(): AmountControlModel {
    if (this._amountControl) return this._amountControl;
    const { Amount, Currency } = this.TemplateData;
    this._amountControl = new AmountControlModel('Amount', Amount, {
      required: true,
      minValue: LEAST_AMOUNT,
      showFastButton: false,
      showLabel: false,
      currency: Currency,
    });
    // Follows the assignment above: getControls reads this getter, and with the field still empty
    // it would build controls without end.
    this.initialize();
    return this._amountControl;
  }

  get ValidForm(): boolean {
    // Reading AmountControl first builds the form, so Valid judges the amount and not a form
    // without controls.
    return !!this.AmountControl && this.Valid;
  }

  setProduct(product: { Balance?: number | string | null } | null | undefined): void {
    // Without a product the last known MaxAmount stays.
    if (product) this.MaxAmount = product.Balance;
  }

  override fromModel({ Amount }: TemplateModel): void {
    // It reads a text, too.
    this.AmountControl.setValue(Amount as number);
  }

  override updateModel(template: TemplateModel): void {
    template.Amount = this.AmountControl.getValue();
  }

  protected override getControls(): ControlModel[] {
    return [this.AmountControl];
  }
}

function actionsOf(kind: TemplateKind | undefined): TemplateAction[] {
  const action = (Title: string, Action: string): TemplateAction => ({
    Title,
    Action,
    Active: 'true',
    CssClass: Action,
  });
  // A 'payment' gets pay and delete; an undefined kind gets pay under the title of a transfer,
  // then edit and delete.
  return [
    action(kind === 'payment' || kind === 'payment-order' ? 'Оплатить' : 'Перевести', 'pay'),
    ...(knownKinds.includes(kind) ? [] : [action('Редактировать', 'edit')]),
    action('Удалить', 'delete'),
  ];
}
