import { afterNextRender, Component, input, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { expectSoundEndings } from '@bank/shell/testing/order-endings';
import { lastCode } from '@bank/transfers/testing/client-steps';
import { PdnSigningPageComponent } from './pdn-signing-page';

/** Nothing can be drawn here. */
@Component({ selector: 'pdf-pages', template: '' })
class ReadPdf {
  readonly source = input<unknown>();
  readonly shown = output();
  readonly failed = output();

  constructor() {
    afterNextRender(() => this.shown.emit());
  }
}

describe('a signature for a loan', () => {
  const cabinet = new Cabinet();

  beforeEach(() =>
    TestBed.overrideComponent(PdnSigningPageComponent, {
      remove: { imports: [PdfPagesComponent] },
      add: { imports: [ReadPdf] },
    }),
  );

  expectSoundEndings(cabinet, [
    {
      name: 'the notice of the debt load signed',
      call: 'CB_CHECKSMSCODE',
      address: async () => {
        const loan = { client: 'demo', program: '1101', sum: 450_000, months: 36 };
        const { id } = await cabinet.bank.ask<{ id: string }>('credit-application', loan);
        for (const status of ['ПРОВЕРЕН', 'НА ОФОРМЛЕНИИ'])
          await cabinet.bank.tell('credit-case', { client: 'demo', status });
        return `/cabinet/main/credit/my-cases/${id}/debt-load-indicator-signing`;
      },
      prepare: async () => {
        await cabinet.tap('Подписать');
        await cabinet.sees('Мы отправили код');
        await cabinet.fill('Цифра 1', await lastCode(cabinet));
        return 'Подтвердить';
      },
      kept: () => cabinet.bank.ask('credit-cases'),
      done: /Шаг 2 из 2/,
      advice: 'Откройте заявку в разделе',
    },
  ]);
});
