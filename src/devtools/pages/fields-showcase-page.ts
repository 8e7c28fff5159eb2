import { Component, ViewEncapsulation } from '@angular/core';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { GuideGroupTitleComponent } from '../widgets/guide-group-title';
import { ShowcasePageComponent } from '../widgets/showcase-page';

const phone = InputMaskOptions.PhoneMaskOptions;
const field = (label: string, value = '', options: TextControlModelOptions = {}) =>
  new TextControlModel('Field', value, { label, ...options });

/** One-line fields in every state, and those that put what is typed into shape. */
@Component({
  imports: [GuideGroupTitleComponent, ShowcasePageComponent, TextControl],
  template: `
    <showcase-page title="Поля">
      @for (group of groups; track group.title) {
        <tv-guide-group-title>{{ group.title }}</tv-guide-group-title>
        @for (model of group.models; track model) {
          <text-control [model]="model" />
        }
      }
      <tv-guide-group-title>Размер s</tv-guide-group-title>
      <text-control [model]="small" size="s" />
      <div class="fields-showcase__dark">
        @for (model of dark; track model) {
          <text-control [model]="model" />
        }
      </div>
    </showcase-page>
  `,
  styles: `
    .fields-showcase__dark {
      margin-inline: calc(-1 * var(--gutter));
      padding: var(--gap-4) var(--gutter);
      background: #0a4a70;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FieldsShowcasePage {
  protected readonly groups = [
    {
      title: 'Состояния',
      models: [
        field('Пустое', '', { placeholder: 'Пример' }),
        field('Заполненное', 'Мария'),
        field('Обязательное', '', { required: true }),
        field('С ошибкой', 'Мария', { regexp: /\d/ }),
        field('Недоступное', 'Мария', { disabled: true }),
        field('Только чтение', 'Мария', { readonly: true }),
        field('', '', { placeholder: 'Без подписи' }),
      ],
    },
    {
      title: 'Подсказки',
      models: (['top', 'after-label', 'inner', 'right', 'bottom'] as const).map((hintPosition) =>
        field(`Подсказка ${hintPosition}`, '', { hint: 'Как в паспорте', hintPosition }),
      ),
    },
    {
      title: 'Ввод',
      models: [
        field('Телефон', '', { tvMask: phone, inputMode: 'tel' }),
        new PhoneControlModel('Field', '', { label: 'Телефон с кодом страны' }),
        field('Пароль', 'secret12', { inputType: 'password' }),
        field('Карта', '', { tvMask: InputMaskOptions.CardMaskOptions, inputType: 'card' }),
        field('Дата', '', { tvMask: { mask: '99.99.9999', emitOnComplete: true } }),
        field('Номер счёта', '', { regexpReplaceMask: /\D/, maxLength: 20, inputMode: 'numeric' }),
        field('Код', '', {
          regexpReplaceMask: /\D/,
          minLength: 4,
          maxLength: 4,
          inputMode: 'numeric',
          autocomplete: 'one-time-code',
        }),
        field('Скрытый номер', '40817810900000000001', { blurTextMask: { enabled: true } }),
      ],
    },
  ];
  protected readonly small = field('Маленькое', 'Мария');
  protected readonly dark = [
    field('Логин', 'maria', { styleType: 'transparent' }),
    field('Пароль на тёмном', '', {
      styleType: 'transparent',
      inputType: 'password',
      required: true,
    }),
  ];

  constructor() {
    for (const model of this.groups[0].models.slice(2, 4)) model.Control.markAsTouched();
    this.dark[1].Control.markAsTouched();
  }
}
