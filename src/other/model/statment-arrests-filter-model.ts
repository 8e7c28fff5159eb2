/*
 * Lets the user pick one of three document statuses for a certificate, as a required group of
 * radio buttons. Each button carries its whole RestrictType, so the chosen value brings both the
 * caption and the numeric restrictId.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { requiredField } from './statment-product';

export interface RestrictType {
  status: string;
  restrictId: number;
}

const restrictTypes: readonly RestrictType[] = [
  { status: 'Все', restrictId: 2 },
  { status: 'На исполнении', restrictId: 1 },
  { status: 'Исполнено', restrictId: 0 },
];

/** Which arrests and recoveries the certificate is to name. */
export class StatmentArrestsFilterModel extends FormModel {
  /**
   * The second entry is chosen at the start. It is the same object that its button holds, not a
   * copy, so the two are equal by identity.
   */
  readonly restrictType = new RadioButtonControlModel<RestrictType>(
    'RestrictType',
    restrictTypes[1],
    restrictTypes.map((type) => new RadioButtonItemModel(type.status, type)),
    { ...requiredField, label: 'Статус документа', type: RadioButtonType.Rectangle },
  );

  constructor() {
    super();
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this.restrictType];
  }
}
