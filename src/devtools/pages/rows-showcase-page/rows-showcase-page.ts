import { Component, ViewEncapsulation } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AccordionItemComponent } from '@bank/ui-kit/accordion/accordion-item';
import { BankItemComponent } from '@bank/ui-kit/accordion/bank-item';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import {
  FilterOptionsCss,
  HistoryGroupCss,
  HistoryItemCss,
  HistoryItemIconCss,
  PageListCss,
  ProgressLineCss,
  SmartSearchCss,
} from '@bank/ui-kit/shared-css/shared-css';
import { ContactComponent } from '@bank/ui-kit/widgets/contact';
import { ItemComponent } from '@bank/ui-kit/widgets/item';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { SampleComponent } from '../../widgets/sample';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

@Component({
  imports: [
    AccordionItemComponent,
    BankItemComponent,
    ContactComponent,
    FilterOptionsCss,
    GuideGroupTitleComponent,
    HistoryGroupCss,
    HistoryItemCss,
    HistoryItemIconCss,
    IonItem,
    IonLabel,
    IonList,
    IonToggle,
    ItemComponent,
    NavItemComponent,
    PageListCss,
    ProgressLineCss,
    SampleComponent,
    ShowcasePageComponent,
    SmartSearchCss,
    SvgComponent,
  ],
  templateUrl: './rows-showcase-page.html',
  styleUrl: './rows-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RowsShowcasePage {
  protected readonly operations = [
    {
      kind: 'buy',
      title: 'Продукты у дома',
      note: '12:40 · Супермаркеты',
      sum: '− 1 840,30 ₽',
      status: 'approved',
    },
    {
      kind: 'outgoing-cash',
      title: 'Перевод по номеру телефона Константину Константиновичу',
      note: '09:05 · Переводы',
      sum: '− 1 250 000,00 ₽',
      status: 'in-process',
      withType: true,
    },
    {
      kind: 'incoming-operation',
      title: 'Зарплата',
      note: '18:22 · Зачисление',
      sum: '+ 96 500,00 ₽',
      status: 'approved',
      isIncome: true,
    },
    {
      kind: 'pull-cash-machine',
      title: 'Выдача наличных',
      note: '10:15 · Банкоматы',
      sum: '− 5 000,00 ₽',
      status: 'declined',
    },
  ];
  protected readonly kinds = [
    'pull-cash-machine',
    'commission-client',
    'outgoing-cash',
    'enter-cash',
    'transfer-accounts',
    'buy',
    'payment-work',
    'operation-account',
    'payment-order',
    'transfer-number-phone',
    'expense-operation',
    'incoming-operation',
    'default',
    'fps',
  ];
  protected readonly links = [
    { iconClass: 'to-phone', label: 'По номеру телефона', isNew: true },
    { iconClass: 'to-card', label: 'По номеру карты' },
    { iconClass: 'to-account', label: 'По номеру счёта' },
    { iconClass: 'my-account', label: 'Между своими счетами' },
    { iconClass: 'payment-order', label: 'Платёжное поручение' },
    { iconClass: 'kgz-transfer', label: 'За рубеж' },
    { iconClass: 'visa-service', label: 'Перевод на карту Visa' },
  ];
}
