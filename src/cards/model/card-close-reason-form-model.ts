/*
 * Builds the form that asks why a card is being closed, as one group of radio buttons. Each button
 * carries a whole reason object, and the form gives out only the code of the chosen one.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';

export interface CloseReason {
  /** What the bank is sent. */
  id: string;
  name: string;
}

export const NotInUse: CloseReason = { id: '5', name: 'Не использую' };

const reasons: readonly CloseReason[] = [
  { id: '7', name: 'Потеряна' },
  { id: '8', name: 'Испорчена' },
  { id: '6', name: 'Украдена' },
  NotInUse,
];

export class CardCloseReasonFormModel extends FormModel {
  constructor() {
    super();
    this.initialize();
  }

  /** The code of the chosen reason. */
  get statusVal(): string | undefined {
    // Before a choice the control holds '', whose id is undefined, so the result is undefined;
    // `?.` covers null as well.
    return this.getFormValue<Partial<CloseReason> | null>('CloseStatus')?.id;
  }

  protected override getControls(): ControlModel[] {
    const items = reasons.map((reason) => new RadioButtonItemModel(reason.name, reason));
    return [
      new RadioButtonControlModel<CloseReason | ''>('CloseStatus', '', items, {
        label: 'Почему Вы закрываете карту?',
        type: RadioButtonType.ColumnNew,
      }),
    ];
  }
}
