import { afterNextRender, Component, input, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { expectSoundEndings } from '@bank/shell/testing/order-endings';
import { giveCode, lastCode } from '@bank/transfers/testing/client-steps';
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
  /** An application that the bank has approved, and moved on to this status. */
  const approved = async (last: string) => {
    const loan = { client: 'demo', program: '1101', sum: 450_000, months: 36 };
    const one = await cabinet.bank.ask<{ id: string }>('credit-application', loan);
    for (const status of ['ПРОВЕРЕН', last])
      await cabinet.bank.tell('credit-case', { client: 'demo', status });
    return one;
  };

  beforeEach(() =>
    TestBed.overrideComponent(PdnSigningPageComponent, {
      remove: { imports: [PdfPagesComponent] },
      add: { imports: [ReadPdf] },
    }),
  );

  it('fetches nobody back who has gone elsewhere by the time the documents are signed', async () => {
    const { id } = await approved('ГОТОВ ДЛЯ ОФОРМЛЕНИЯ');
    await cabinet.enter('demo', `/cabinet/main/credit/my-cases/${id}/credit-documents-signing`);
    await cabinet.sees('Я ознакомлен с');
    cabinet.all('input[type=checkbox]').at(-1)?.click();
    await cabinet.tap('Подписать');
    await cabinet.bank.next({ match: 'CB_CONTRACTCHECKSMSCODE', answer: 'late', ms: 600 });
    await giveCode(cabinet);
    await cabinet.open('/cabinet/main/deposit-create-list');
    await cabinet.sees('Документы по кредиту подписаны');
    await cabinet.tap('Ок');
    await cabinet.until(() => expect(cabinet.text).not.toContain('Документы по кредиту'));
    expect(cabinet.url).toBe('/cabinet/main/deposit-create-list');
  });

  it("counts only by the bank's word that the code was right", async () => {
    const { id } = await approved('ГОТОВ ДЛЯ ОФОРМЛЕНИЯ');
    await cabinet.enter('demo', `/cabinet/main/credit/my-cases/${id}/credit-documents-signing`);
    await cabinet.sees('Я ознакомлен с');
    cabinet.all('input[type=checkbox]').at(-1)?.click();
    await cabinet.tap('Подписать');
    const ActionResult = { Result: 'Approved', Value: { ERRORCODE: 0, RESULT: '0' } };
    const body = { data: { response: { mcp: { Body: { ActionRs: { ActionResult } } } } } };
    await cabinet.bank.next({ match: 'CB_CONTRACTCHECKSMSCODE', answer: 'body', body });
    await giveCode(cabinet);
    await cabinet.sees('неверн');
    expect(cabinet.text).not.toContain('подписаны');
  });

  it.each(['credit-documents-signing', 'about'])(
    'reads the papers of "%s" anew when the client comes back to them',
    async (address) => {
      const { id } = await approved('ГОТОВ ДЛЯ ОФОРМЛЕНИЯ');
      await cabinet.enter('demo', '/cabinet/other');
      let page: unknown;
      TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
      await cabinet.open(`/cabinet/main/credit/my-cases/${id}/${address}`);
      await cabinet.until(() => expect(cabinet.has('credit-documents')).toBe(true));
      const read = await cabinet.bank.received('CB_GETCONCLUDECONTRACTLIST');
      (page as { ionViewWillEnter(): void }).ionViewWillEnter();
      await cabinet.until(async () =>
        expect(await cabinet.bank.received('CB_GETCONCLUDECONTRACTLIST')).toBe(read + 1),
      );
    },
  );

  it('lets nobody change the consents to a contract that the bank is being asked about', async () => {
    const { id } = await approved('ГОТОВ ДЛЯ ОФОРМЛЕНИЯ');
    await cabinet.enter('demo', `/cabinet/main/credit/my-cases/${id}/about`);
    const boxes = () => cabinet.all('.credit-consents:not([inert]) input');
    await cabinet.until(() => expect(boxes()).toHaveLength(3));
    for (const box of boxes().slice(1)) box.click();
    await cabinet.tap('Подписать договор');
    await cabinet.until(() => expect(boxes()).toEqual([]));
    await cabinet.tap('Отмена');
    await cabinet.tap('Ок');
    await cabinet.until(() => expect(boxes()).toHaveLength(3));
  });

  it('is promised to nobody whose application the bank has turned down', async () => {
    const { id } = await approved('ПОЛУЧЕН ОТКАЗ');
    await cabinet.enter('demo', `/cabinet/main/credit/my-cases/${id}/about`);
    await cabinet.sees('Получен отказ');
    expect(cabinet.text).not.toContain('Заявка принята');
  });

  it('steps back over the signed notice from documents that could not be loaded', async () => {
    const { id } = await approved('НА ОФОРМЛЕНИИ');
    const application = `/cabinet/main/credit/my-cases/${id}`;
    await cabinet.enter('demo', `${application}/about`);
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open(application);
    await cabinet.open(`${application}/debt-load-indicator-signing`);
    await cabinet.tap('Подписать');
    await cabinet.sees('Мы отправили код');
    await cabinet.bank.next({ match: 'CB_GETCONCLUDECONTRACTLIST', answer: 'declined' });
    await giveCode(cabinet);
    await cabinet.sees('Не удалось загрузить документы');
    await cabinet.until(() => expect(cabinet.text).not.toContain('Мы отправили код'));
    cabinet.back();
    await cabinet.until(() => expect(cabinet.url).toBe(application));
  });

  expectSoundEndings(cabinet, [
    {
      name: 'the notice of the debt load signed',
      call: 'CB_CHECKSMSCODE',
      address: async () => {
        const { id } = await approved('НА ОФОРМЛЕНИИ');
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
