/*
 * Holds the data and the few actions behind the page of alert samples. Two groups, normal and
 * inverted, go over the same four alert types and carry their own markup strings, built once when
 * the component is created. A single signal holds the open state of the product details, and the
 * getter for the button's caption follows it. Copying is handed to the copy service.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { AlertAccordionComponent } from '@bank/ui-kit/alerts/alert-accordion';
import { AlertProductComponent } from '@bank/ui-kit/alerts/alert-product';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CopyService } from '../../copy.service';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { PropertyNameComponent } from '../../widgets/property-name';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { alertMarkup, sampleText } from './alert-markup';

/**
 * Both groups refer to this one array, so a type added here appears in the two of them. The type
 * strings are the values named in the description of the type property below.
 */
const alerts = [
  { title: 'Информация', type: 'default' },
  { title: 'Ошибка', type: 'error' },
  { title: 'Внимание', type: 'attention' },
  { title: 'Успех', type: 'success' },
];

/** Every look of the alerts beside the markup that a developer writes for it. */
@Component({
  imports: [
    AlertAccordionComponent,
    AlertComponent,
    AlertProductComponent,
    GuideGroupTitleComponent,
    PropertyNameComponent,
    ShowcasePageComponent,
    SvgComponent,
  ],
  templateUrl: './alerts-showcase-page.html',
  styleUrl: './alerts-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AlertsShowcasePageComponent {
  /**
   * The inversion flag is given twice in a group, once as data and once to alertMarkup; the two
   * must agree, or the sample and its markup would differ.
   */
  protected readonly AlertGroups = [
    { title: 'Стандартные', alerts, inversion: false, markup: alertMarkup(false) },
    { title: 'Глобальные (инвертированные)', alerts, inversion: true, markup: alertMarkup(true) },
  ];
  protected readonly text = sampleText;
  /**
   * Descriptions are plain strings; the line break in the first one is a real newline character
   * and needs styling that keeps it in order to be seen.
   */
  protected readonly properties = [
    {
      name: 'type',
      type: 'enum',
      description:
        "Тип алерта. По умолчанию 'default'.\nEnums: 'default', 'error', 'success', 'attention'",
    },
    {
      name: 'withIcon',
      type: 'boolean',
      description: 'По умолчанию false. Для алерта с иконкой.',
    },
    {
      name: 'inversion',
      type: 'boolean',
      description:
        'По умолчанию false. Для алерта с инверсией (к примеру, на другом фоне страницы алерт должен иметь другой фон).',
    },
    {
      name: 'withClose',
      type: 'boolean',
      description:
        'По умолчанию false. Для алерта с возможностью закрытия по крестику. tv-alert-accordion закрыть нельзя.',
    },
    {
      name: 'isEveryNext',
      type: 'boolean',
      description: 'По умолчанию false. Каждый следующий алерт',
    },
    {
      name: 'withColumn',
      type: 'boolean',
      description: 'По умолчанию false. Когда алерт занимает всю ширину и нужны колонки',
    },
  ];
  /** Opens the details of all product alerts at once. */
  protected readonly showMore = signal(false);
  private readonly _copy = inject(CopyService);

  /**
   * Reads the signal on every call, so a template that uses it is refreshed after a toggle: false
   * gives 'Подробнее', true gives 'Свернуть'. The sample markup refers to this same name.
   */
  protected get ShowMoreText(): string {
    return this.showMore() ? 'Свернуть' : 'Подробнее';
  }

  /**
   * Derives the new state from the current one, so two calls in a row restore the first state.
   */
  protected showMoreToggle(): void {
    this.showMore.update((isOpen) => !isOpen);
  }

  protected copy(text: string): void {
    this._copy.copyToClipboard(text);
  }
}
