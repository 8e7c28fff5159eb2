/*
 * Lets a client choose between unbinding the bank as a partner and giving up the tax registration.
 * The choice is a single radio control, which `fromModel()` sets and `updateModel()` reads back
 * into `Type`.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';

export interface SelfEmployedDisableDto {
  Type: 'unbind-partner' | 'unregistration';
}

/** How far the client leaves: the bank's service, or the tax regime itself. */
export class SelfEmployedDisableFormModel extends FormModel<SelfEmployedDisableDto> {
  constructor() {
    super(() => ({}) as SelfEmployedDisableDto);
    this.initialize();
  }

  /**
   * Without a dto the preselected option remains.
   */
  override fromModel(dto?: SelfEmployedDisableDto | null): void {
    if (dto) this.setFormValue('Type', dto.Type);
  }

  /**
   * An empty control falls back to the milder step, which is also the preselected one, so that
   * `unregistration` is sent only when it has been chosen.
   */
  override updateModel(dto: SelfEmployedDisableDto): void {
    dto.Type = this.getFormValue('Type') ?? 'unbind-partner';
  }

  protected override getControls(): ControlModel[] {
    return [
      new RadioButtonControlModel<SelfEmployedDisableDto['Type']>(
        'Type',
        'unbind-partner',
        [
          new RadioButtonItemModel(
            'Отключить сервис самозанятых в Банке ЛЮВ (АО)',
            'unbind-partner',
            'Вы не сможете вести учет налогов на профессиональный доход в Банке ЛЮВ (АО), но сохраните налоговый статус самозанятый НП НПД',
          ),
          new RadioButtonItemModel(
            'Сняться с учета в ФНС как самозанятый налогоплательщик',
            'unregistration',
            'Вы отмените свой налоговый статус самозанятого НП НПД в ФНС и не сможете вести учет налогов на профессиональный доход в Банке ЛЮВ (АО)',
          ),
        ],
        { type: RadioButtonType.Column, showLabel: false, required: true },
      ),
    ];
  }
}
