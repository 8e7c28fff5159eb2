import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { ClientBaseInfoModel } from '@bank/auth/model/client-base-info-model';
import { UserService } from '@bank/auth/user.service';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedPaymentDocumentModel } from '../../model/payment-document-model';
import { FactsCss } from '../../widgets/facts/facts-css';

interface Row {
  title: string;
  value?: string;
  /** A number that is read as one is never broken across lines. */
  isNumber?: boolean;
  /** The bank may not know it. */
  isOptional?: boolean;
}

/** What a tax document says of payer and recipient. */
@Component({
  selector: 'self-employed-tax-requisites',
  imports: [FactsCss, LoadComponent],
  template: `
    <tv-load shape="facts" failed="Не удалось загрузить реквизиты" [of]="clientInfo">
      <dl class="self-employed-facts" self-employed-facts-shared-css>
        @for (row of rows(); track row.title) {
          <div>
            <dt>{{ row.title }}</dt>
            <dd [class.tax-requisites__number]="row.isNumber">{{ row.value }}</dd>
          </div>
        }
      </dl>
    </tv-load>
  `,
  styles: '.tax-requisites__number { white-space: nowrap; }',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedTaxRequisitesComponent {
  readonly document = input.required<SelfEmployedPaymentDocumentModel>();

  private readonly _user = inject(UserService);
  protected readonly clientInfo = new Load(() =>
    this._user.getClientBaseInfo().pipe(map((info) => new ClientBaseInfoModel(info))),
  );
  protected readonly rows = computed((): Row[] => {
    const [document, client] = [this.document(), this.clientInfo.value()];
    const rows: Row[] = [
      {
        title: 'Дата и время формирования документа',
        value: formatDate(document.createTime, 'DD.MM.YYYY HH:mm'),
      },
      { title: 'Индекс документа', value: document.documentIndex },
      { title: 'Статус налогоплательщика (101)', value: document.code101 },
      { title: 'ФИО', value: client?.fio.trim(), isOptional: true },
      { title: 'Адрес', value: client?.addressreg, isOptional: true },
      { title: 'ИНН самозанятого', value: client?.inn, isNumber: true, isOptional: true },
      { title: 'Банк получателя', value: document.recipientBankName },
      { title: 'БИК банка получателя', value: document.recipientBankBik, isNumber: true },
      {
        title: 'Номер счета банка получателя',
        value: document.recipientBankAccountNumber,
        isNumber: true,
      },
      { title: 'ИНН получателя', value: document.recipientInn, isNumber: true },
      { title: 'КПП получателя', value: document.recipientKpp, isNumber: true },
      { title: 'КБК', value: document.kbk, isNumber: true },
      { title: 'ОКТМО', value: document.oktmo, isNumber: true },
      { title: 'Показатель основания платежа (106)', value: document.code106 },
      { title: 'Показатель налогового периода (107)', value: document.code107 },
      { title: 'Тип платежа (110)', value: document.code110 },
    ];
    return rows.filter(({ value, isOptional }) => value || !isOptional);
  });

  constructor() {
    this.clientInfo.load();
  }
}
