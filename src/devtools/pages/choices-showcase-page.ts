/*
 * Creates the models for a page of radio groups, consents, a switch, chips and a search field, and
 * draws them with the form controls in an inline template. Two small helpers shorten the building
 * of checkboxes and radio groups, so the lists below state only what differs. The models are
 * fields of the component: they live as long as the page does and keep what the user has chosen.
 * They belong to no form and are not sent from here.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { ChipsSelectorCarousel } from '@bank/forms/controls/chips-selector-carousel/chips-selector-carousel';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import {
  CheckboxControlModel,
  CheckboxControlModelOptions,
} from '@bank/forms/model/checkbox-control-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { GuideGroupTitleComponent } from '../widgets/guide-group-title';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/**
 * Shared by the two consents that need an address, one for personal data and one for the contract
 * terms.
 */
const link = 'https://bank.example/rules';
/**
 * Starts unchecked. The boxes built this way share the name 'Box', which is why the template
 * tracks them by the model object and not by name.
 */
const box = (options: CheckboxControlModelOptions) =>
  new CheckboxControlModel('Box', false, options);
/**
 * Selects the first item at the start, so the list must hold at least one: with an empty list,
 * reading Model of items[0] would throw. The value passed is that item's own Model object, not a
 * copy. Groups share one name, as the boxes do.
 */
const group = <Value>(label: string, type: RadioButtonType, items: RadioButtonItemModel<Value>[]) =>
  new RadioButtonControlModel('Group', items[0].Model, items, { label, type });

/** Radio groups in their richer layouts, consents with their links, chips and the search button. */
@Component({
  imports: [
    CheckboxControl,
    ChipsSelectorCarousel,
    GuideGroupTitleComponent,
    RadioButtonControl,
    SearchControl,
    ShowcasePageComponent,
    SwitchToggleControl,
  ],
  template: `
    <showcase-page title="Выбор и согласия">
      <search-control searchBtn disable-margin [model]="search" />
      <tv-chips-selector-carousel [carousel]="languages" />
      <div>
        @for (model of groups; track model) {
          <radio-button-control [model]="model" />
        }
        <radio-button-control
          [model]="question"
          [idSelected]="question.CurrentValue?.answerId"
          [correctAnswer]="2"
        />
      </div>
      <tv-guide-group-title>Согласия</tv-guide-group-title>
      <div>
        @for (model of boxes; track model) {
          <checkbox-control [model]="model" />
        }
        <switch-toggle-control class="panel-sample" reverse-position [model]="setting" />
      </div>
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ChoicesShowcasePage {
  protected readonly search = new TextControlModel('Search', '', { placeholder: 'Поиск' });
  /**
   * Only index 0 gets isSelected true, so the carousel starts with 'Русский' and the other three
   * are off.
   */
  protected readonly languages = ['Русский', 'Английский', 'Немецкий', 'Китайский'].map(
    (title, index) => ({ title, isSelected: index === 0 }),
  );
  /**
   * One group for each of three layouts, with item values of different kinds: objects in the
   * first, numbers in the second, and a mix in the third. That mix is why the third call names its
   * type argument as unknown, since an object with a picture path and the number 2 have no common
   * type to infer.
   */
  protected readonly groups = [
    group('Платёжная система', RadioButtonType.RowNew, [
      new RadioButtonItemModel('МИР', { id: 'mir' }),
      new RadioButtonItemModel('Visa', { id: 'visa' }),
      new RadioButtonItemModel('UnionPay', { id: 'union-pay' }),
    ]),
    group('Отделение', RadioButtonType.ColumnNew, [
      new RadioButtonItemModel('Красный проспект, 17', 1, 'Пн–пт <b>9:00–19:00</b>'),
      new RadioButtonItemModel('Улица Немировича-Данченко, 142, вход со двора', 2, 'Без выходных'),
    ]),
    group<unknown>('Дизайн карты', RadioButtonType.Rectangle, [
      new RadioButtonItemModel(
        'Классический',
        { picturePath: 'url(/static/defaultImg/card-default.png)' },
        'Бесплатно',
      ),
      new RadioButtonItemModel('Свой', 2, '500 ₽', undefined, '/static/defaultImg/gos.svg'),
    ]),
  ];
  /**
   * Kept apart from the other groups because the template also gives it the selected answer and
   * the correct one. The first item is chosen at the start, so idSelected begins as 1 while
   * correctAnswer is 2. The answerId values must stay in step with the number written in the
   * template.
   */
  protected readonly question = group(
    'Звонят из банка и просят код из СМС',
    RadioButtonType.Rectangle,
    [
      new RadioButtonItemModel(
        'Назову код',
        { answerId: 1 },
        'Банк никогда не спрашивает коды.',
        'fail',
      ),
      new RadioButtonItemModel('Положу трубку', { answerId: 2 }, 'Так и нужно.', 'success'),
    ],
  );
  /**
   * Four different shapes of a consent: a link to personal data terms, a link inside the caption
   * with the box made readonly, markup in the label with a hint and details, and a description
   * with a class of its own.
   */
  protected readonly boxes = [
    box({ label: 'Вы подтверждаете заявку', personalDataLink: link }),
    box({
      label: 'Я прочитал',
      isCaptionLink: true,
      captionLink: link,
      captionLinkText: 'условия договора',
      readonly: true,
      validationReadonly: true,
    }),
    box({
      label: 'Страхование <b>жизни</b>',
      caption: 'Снижает ставку на 2 %',
      hint: 'От страховки можно отказаться',
      detail: 'Условия страхования',
    }),
    box({ label: 'Зарплата', description: 'Получать на эту карту', cssClass: 'salary' }),
  ];
  /**
   * Starts switched on, unlike the checkboxes above.
   */
  protected readonly setting = new ToggleControlModel('Push', true, {
    label: 'Уведомления обо всех операциях по карте',
    additionalLabel: 'Бесплатно',
    hint: 'Приходят в приложение',
  });
}
