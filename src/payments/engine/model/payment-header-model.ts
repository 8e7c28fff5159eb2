import { VendorModel } from './vendor-model';

export interface HeaderField {
  name: string;
  value: string;
  /** Of a choice from a list, the name of the chosen item; of a period, its dates. */
  description?: string;
}

/** What stands above a payment's form: whom it goes to, and what the client has entered before. */
export class PaymentHeaderModel {
  constructor(
    readonly icon: string | undefined,
    readonly color: string | undefined,
    readonly title: string | undefined,
    readonly fields: readonly HeaderField[] = [],
    /** The kind of a payment order. */
    readonly type = '',
  ) {}

  static fromPaymentFormViewModel(form: {
    OperationModel: VendorModel | undefined;
    HeaderFields: readonly HeaderField[];
  }): PaymentHeaderModel {
    const { IconPath, HeaderColor, ParentTitle } = form.OperationModel ?? {};
    return new PaymentHeaderModel(IconPath, HeaderColor, ParentTitle, form.HeaderFields);
  }

  static withoutFields({ icon, color, title }: PaymentHeaderModel): PaymentHeaderModel {
    return new PaymentHeaderModel(icon, color, title);
  }

  static fromPaymentOrder(form: { title?: string; type?: string }): PaymentHeaderModel {
    return new PaymentHeaderModel(undefined, '#F8F9FC', form.title, [], form.type);
  }
}
