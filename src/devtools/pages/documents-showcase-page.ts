import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { map, switchMap, timer } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { bankAddress } from '@bank/core/requests/bank-address';
import { toBase64 } from '@bank/device/to-base64';
import { PdfBuilder } from '@bank/files/builder/pdf-builder';
import { PdfDefinition } from '@bank/files/builder/pdf-definition';
import { PdfDownloadFileService } from '@bank/files/download-file.service';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PngService } from '@bank/files/png.service';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { sampleReceipt, sampleRequisites } from '../sample-documents';
import { ShowcasePageComponent } from '../widgets/showcase-page';

const RECEIPT_NAME = 'Справка по операции на сумму 2500.50₽';

/** Every way by which a document reaches the client. */
@Component({
  imports: [PdfPagesComponent, ShowcasePageComponent, UiButtonComponent],
  template: `
    <showcase-page title="Документы">
      <div>
        @for (trial of trials; track trial.title) {
          <tv-ui-button type="secondary" (onClick)="trial.act()">{{ trial.title }}</tv-ui-button>
        }
      </div>
      @if (inline(); as source) {
        <pdf-pages [source]="source" />
      }
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DocumentsShowcasePage {
  private readonly _pdf = inject(PdfMobileService);
  private readonly _png = inject(PngService);
  private readonly _builder = inject(PdfBuilder);
  private readonly _downloads = inject(PdfDownloadFileService);
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);

  protected readonly inline = signal<PdfDefinition | null>(null);
  protected readonly trials: { title: string; act: () => unknown }[] = [
    {
      title: 'Чек',
      act: () => this._pdf.showPdf(sampleReceipt(), RECEIPT_NAME, 'Информация об операции'),
    },
    { title: 'Чек-картинка', act: () => this._showPicture() },
    {
      title: 'Лист реквизитов',
      act: () => this._pdf.showPdf(sampleRequisites(), 'Реквизиты', 'Реквизиты счета'),
    },
    { title: 'Реквизиты из банка (после входа)', act: () => this._showBankRequisites() },
    { title: 'Заявление на подпись', act: () => this._showNotice() },
    {
      title: 'Сохранить чек без просмотра',
      act: () => this._pdf.createPdfFile(sampleReceipt(), RECEIPT_NAME),
    },
    { title: 'Файл по адресу (на телефоне)', act: () => this._openTariff() },
    {
      title: 'Повреждённый файл',
      act: () => this._pdf.showPdfBase64(btoa('%PDF-1.7 and nothing more'), 'Повреждён.pdf'),
    },
    { title: 'Документ на странице', act: () => this.inline.set(sampleRequisites()) },
  ];

  private async _showPicture(): Promise<void> {
    const picture = await (await fetch('static/documents/sample-order.png')).blob();
    this._png.showPng(await toBase64(picture), 'Поручение 128.png', 'Платёжное поручение', '№ 128');
  }

  private _showBankRequisites(): void {
    this._accounts
      .getAccounts()
      .pipe(switchMap(([account]) => this._pdf.getPdfFile(account?.Id ?? '')))
      .subscribe(({ BASE64, FILENAME }) =>
        this._pdf.showPdfBase64(BASE64, FILENAME, 'Реквизиты счета'),
      );
  }

  private async _showNotice(): Promise<void> {
    const bytes = await this._builder.build({
      content: 'Прошу отменить заранее данный акцепт на списание с моего счёта.',
    });
    this._pdf.showNonAcceptCancellationNotice(
      await toBase64(new Blob([bytes])),
      'Заявление.pdf',
      'Заявление об отмене акцепта',
      'Образец',
      'Подписание',
      () => timer(600).pipe(map(() => this._modals.showInfo('Здесь банк спросил бы код'))),
    );
  }

  private _openTariff(): void {
    const { href } = new URL(bankAddress('resources/Documents/Tariff.pdf'), document.baseURI);
    this._downloads
      .openUrlFile(href, 'Тарифы банка.pdf')
      .subscribe({ error: () => this._modals.showError('Файл не загрузился') });
  }
}
