/*
 * Extends the product selector with captions and a list of partner banks, which setOptions merges
 * into what is already held. The constructor lets the base class take the items, marks the control
 * with its own type and then calls start with the same value and options.
 */
import { ChangeOptions } from '@bank/forms/model/control-model-options';
import { ExtraControlType } from '@bank/forms/model/control-type';
import {
  SelectProductControlModel,
  SelectProductControlModelOptions,
} from '@bank/forms/model/select-product-control-model';
import { BankOption, PartnerBankConfig } from './banks';

export interface SelectBankControlModelOptions extends SelectProductControlModelOptions {
  titleSBP?: string;
  textSBP?: string;
  titleOther?: string;
  bankPartners?: PartnerBankConfig['Banks'];
}

/** The recipient's bank of a transfer by phone. */
export class SelectBankControlModel extends SelectProductControlModel<BankOption> {
  /**
   * Narrows the inherited type only; a declared field emits nothing that could overwrite the
   * base's value.
   */
  declare ControlOptions: SelectBankControlModelOptions;
  titleSBP?: string;
  textSBP?: string;
  titleOther?: string;
  bankPartners?: PartnerBankConfig['Banks'];

  constructor(
    name: string,
    value: BankOption | null,
    items: BankOption[],
    options: SelectBankControlModelOptions,
  ) {
    super(name, value, items, options);
    this.Type = ExtraControlType.SelectBank;
    this.start(value, options);
  }

  override setOptions(options?: SelectBankControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    // An empty or absent caption keeps the former one, so a titleSBP of '' changes nothing here.
    this.titleSBP = options?.titleSBP || this.titleSBP;
    this.textSBP = options?.textSBP || this.textSBP;
    this.titleOther = options?.titleOther || this.titleOther;
    // An empty list counts as absent: the former partners stay.
    if (options?.bankPartners?.length) this.bankPartners = options.bankPartners;
  }

  setVisibility(isVisible: boolean): void {
    this.Visible = isVisible;
  }
}
