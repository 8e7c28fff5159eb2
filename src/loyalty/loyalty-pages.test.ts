import { TestBed } from '@angular/core/testing';
import { NEVER, of, Subject, throwError } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { CashbackLoyaltyService } from './cashback-loyalty.service';
import { CashbackResultStatus } from './loyalty-calls';

const SHOWCASE = '/cabinet/main/loyalty';

describe('the pages of the loyalty programme', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();
  const answer = (match: string, data: object) =>
    cabinet.bank.next({ match, answer: 'body', body: { data: { response: { data } } } });
  const fail = (match: string) => cabinet.bank.next({ match, answer: 'fail' });

  it('show the other blocks of the showcase when one fails, and bring that at a retry', async () => {
    await fail('convert get_bonus');
    await cabinet.enter('demo', SHOWCASE);
    await cabinet.sees('Не удалось загрузить бонусы');
    await cabinet.sees('Мои категории');
    await cabinet.sees('Кешбэк и скидки в любимых магазинах');
    await cabinet.tap('Повторить');
    await cabinet.sees('Доступно бонусов:');
  });

  it('show the categories also when the accounts that they belong to are not heard of', async () => {
    await fail('CB_GETCHECKINGACCOUNT');
    await cabinet.enter('demo', SHOWCASE);
    await cabinet.until(() =>
      expect(cabinet.texts('.category-tile__account')[0]).toMatch(/^Счет \d+$/),
    );
  });

  it('ask with the bonuses again who may convert them, when that was not heard of either', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const standing = vi
      .spyOn(TestBed.inject(CashbackLoyaltyService), 'getCashbackClientInfo')
      .mockReturnValue(NEVER);
    // Of the two blocks that need it.
    const failure = throwError(() => new HttpError());
    standing.mockReturnValueOnce(failure).mockReturnValueOnce(failure);
    await cabinet.open(SHOWCASE);
    await cabinet.sees('Не удалось загрузить бонусы');
    standing.mockRestore();
    await cabinet.tap('Повторить');
    await cabinet.sees('Доступно бонусов:');
    await cabinet.tap('Перевести');
    await cabinet.sees('Бонусы для перевода');
  });

  it('ask the bank again after a failed renewal, whatever is kept', async () => {
    await cabinet.enter('demo', SHOWCASE);
    await cabinet.sees('Доступно бонусов:');
    await fail('convert get_bonus');
    TestBed.inject(GlobalEventService).triggerEvent({
      type: GlobalEventType.RefreshCashbackBalance,
    });
    await cabinet.sees('Не удалось загрузить бонусы');
    await answer('convert get_bonus', { bonus: 77 });
    await cabinet.tap('Повторить');
    await cabinet.sees('Доступно бонусов:77');
  });

  it.each([
    [
      { bonus: 2750.5, bonus_new: -150, bonus_date: '2026-03-31', bonus_current_period: -12.5 },
      ['2 750,50', '31 марта спишем за февраль:150', 'Накоплено в марте: - 12,50', 'Перевести'],
    ],
    [
      {
        bonus: 0,
        bonus_new: 0,
        bonus_date: '2026-02-15',
        bonus_current_period: 7,
        current_period_date: '2026-03-01',
      },
      ['Доступно бонусов:0', '1 марта начислим за март: 7'],
    ],
    [{ bonus: 5, bonus_new: 9, bonus_current_period: 3 }, ['Доступно бонусов:5']],
  ])('write the bonuses %j', async (bonuses, texts) => {
    await answer('convert get_bonus', bonuses);
    await cabinet.enter('demo', SHOWCASE);
    await cabinet.sees('Доступно бонусов:');
    const seen = cabinet.texts('.showcase__balance')[0];
    for (const text of texts) expect(seen).toContain(text);
    expect(seen.includes('Перевести')).toBe(Number(bonuses.bonus) > 0);
    expect(cabinet.all('.showcase__lines > div')).toHaveLength(
      texts.filter((text) => /за |Накоп/.test(text)).length,
    );
  });

  it('mark the first kind that is left among popular offers', async () => {
    const offer = (id: number, name: string, payoutType: string) => ({
      id,
      payoutType,
      payoutValue: 5,
      isFavorite: true,
      partner: { name },
    });
    await answer('partner get_partner_offers', {
      partnerOfferList: [offer(1, 'Чай', 'promo-percent'), offer(2, 'Кофе', 'discount-rubles')],
    });
    await cabinet.enter('demo', `${SHOWCASE}/partners`);
    await cabinet.sees('Популярные');
    expect(cabinet.texts('.item')).toEqual(['Скидка', 'Промокод']);
    expect(cabinet.texts('partner-offer')).toEqual([expect.stringContaining('Кофе')]);
    await cabinet.tap('Промокод');
    await cabinet.until(() =>
      expect(cabinet.texts('partner-offer')).toEqual([expect.stringContaining('Чай')]),
    );
  });

  it('say that a promo code was not copied', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/partners/detail/106`);
    document.execCommand = () => false;
    await cabinet.tap('Скопировать промокод CHITAYU300');
    await cabinet.sees('Не удалось скопировать');
    Reflect.deleteProperty(document, 'execCommand');
  });

  it('convert nothing that lies between the bands, and say so at the field', async () => {
    await answer('convert get_convert_rate', {
      get_convert_rate: {
        convert_rates: [
          { min_amount: 100, max_amount: 200, rate: 0.29 },
          { min_amount: 300, rate: 0.0025 },
        ],
      },
    });
    await cabinet.enter('demo', `${SHOWCASE}/cashback/transfer`);
    await cabinet.fill('Бонусы для перевода', '100');
    await cabinet.sees('Сумма после перевода28 ₽');
    for (const bonuses of ['250', '399']) {
      await cabinet.fill('Бонусы для перевода', bonuses);
      await cabinet.sees('Такое количество бонусов перевести нельзя');
      expect(cabinet.text).not.toContain('Сумма после перевода');
      expect(cabinet.button('Перевести')?.disabled).toBe(true);
      await cabinet.fill('Бонусы для перевода', '400');
      await cabinet.sees('Сумма после перевода1 ₽');
    }
  });

  it('lead to the showcase, which tells, when nobody knows who may convert', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    cabinet.bank.outage = 'silent';
    await cabinet.open(`${SHOWCASE}/cashback/transfer`);
    expect(cabinet.url).toBe(SHOWCASE);
  });

  it('convert bonuses once, also when the answer comes between two taps', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/cashback/transfer`);
    await cabinet.fill('Бонусы для перевода', '100');
    const convert = vi
      .spyOn(TestBed.inject(CashbackLoyaltyService), 'convertBonus')
      .mockReturnValue(of(CashbackResultStatus.SUCCESS));
    await cabinet.doubleTap('Перевести');
    await cabinet.sees('В ближайшее время бонусы поступят');
    expect(convert).toHaveBeenCalledOnce();
    // Nor does a later tap on the same place close the result unread.
    expect(cabinet.has('.cashback-result__footer[inert]')).toBe(true);
  });

  it('point at the history of bonuses when a conversion has an unknown outcome', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/cashback/transfer`);
    await cabinet.fill('Бонусы для перевода', '100');
    await cabinet.bank.next({ match: 'convert convert_bonus', answer: 'lose-reply' });
    await cabinet.tap('Перевести');
    await cabinet.sees('результат операции неизвестен. Проверьте историю бонусов');
  });

  it('begin no second conversion while one is on its way, whose page has been left', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/cashback/transfer`);
    await cabinet.fill('Бонусы для перевода', '100');
    const answer = new Subject<CashbackResultStatus>();
    vi.spyOn(TestBed.inject(CashbackLoyaltyService), 'convertBonus').mockReturnValue(answer);
    await cabinet.tap('Перевести');
    await cabinet.open(SHOWCASE);
    await cabinet.open(`${SHOWCASE}/cashback/transfer`);
    await cabinet.until(() => expect(cabinet.has('loader > *')).toBe(true));
    expect(cabinet.has('amount-control')).toBe(false);
    answer.next(CashbackResultStatus.SUCCESS);
    await cabinet.sees('Бонусы для перевода');
  });

  it.each([
    [{ convert_rates: [{ min_amount: 9000, rate: 1 }] }, 'Необходимо минимум 9 000 бонусов.'],
    [{}, 'Сервис временно недоступен'],
  ])('offer no conversion by the rates %j', async (get_convert_rate, reason) => {
    await answer('convert get_convert_rate', { get_convert_rate });
    await cabinet.enter('demo', `${SHOWCASE}/cashback/transfer`);
    await cabinet.sees(reason);
    expect(cabinet.has('input')).toBe(false);
  });

  it.each([
    ['convert get_convert_rate', 'empty', 'Перевести', 'Бонусы для перевода'],
    [
      'card get_increased_categories',
      'fail',
      'Текущий счёт > Выберите',
      'с 1 числа следующего месяца',
    ],
  ])('offer a retry when "%s" ends in "%s"', async (match, reply, taps, shown) => {
    await cabinet.bank.next({ match, answer: reply });
    await cabinet.enter('demo', SHOWCASE);
    for (const name of taps.split(' > ')) {
      const { url } = cabinet;
      await cabinet.tap(name);
      await cabinet.until(() => expect(cabinet.url).not.toBe(url));
    }
    await cabinet.sees('Сервис временно недоступен');
    expect(cabinet.text).not.toContain(shown);
    await cabinet.tap('Повторить');
    await cabinet.sees(shown);
  });

  it('name no sum of bonuses for a period that has had no answer', async () => {
    await fail('bonus_history get_bonus_statement');
    await cabinet.enter('demo', `${SHOWCASE}/cashback/bonus-history`);
    await cabinet.sees('Что-то пошло не так');
    expect(cabinet.texts('.filter-options__spent')).toEqual(['—']);
    vi.spyOn(TestBed.inject(CashbackLoyaltyService), 'getCashbackHistory').mockReturnValue(NEVER);
    await cabinet.tap('Пополнение');
    await cabinet.until(() => expect(cabinet.texts('.filter-options__spent')).toEqual([]));
  });

  it('list a conversion also in a history of bonuses that was left behind a tab', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/cashback/bonus-history`);
    await cabinet.until(() => expect(cabinet.has('.bonus-statement-item')).toBe(true));
    const bonus_entries = [{ entry_name: 'Обмен на рубли', create_date: '2026-03-01T12:00:00' }];
    await answer('bonus_history get_bonus_statement', { bonus_entries });
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.TransactionComplete });
    await cabinet.sees('Обмен на рубли');
  });

  it('convert into accounts in roubles alone', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/cashback/transfer`);
    await cabinet.fill('Бонусы для перевода', '100');
    cabinet.all('select-product-control [role="combobox"]')[0].click();
    await cabinet.sees('На отпуск');
    expect(cabinet.text).not.toContain('Долларовый счёт');
  });

  it("lead from a credit card's account to the card's history, also when only its cards have the hash", async () => {
    await answer('card get_detail_card_option', {
      detail_card_options: { expenses: [{ card: '0932', card_pan_hash: 'HASH' }] },
    });
    await cabinet.enter('demo', `${SHOWCASE}/cashback/account/40817/1`);
    await cabinet.tap('История операций');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/main/card/HASH/history'));
  });

  it('keep a bar of bonuses within its bounds', async () => {
    const card = (bonus: number, bonus_limit: number) => ({ card: '4417', bonus, bonus_limit });
    await answer('card get_detail_card_option', {
      detail_card_options: {
        options: [{ month: 2 }],
        bonuses: [card(5, 0), card(40, 20), card(5, 21)],
        expenses: [{ card: '0932', expense_sum: -1200 }],
      },
    });
    await cabinet.enter('demo', `${SHOWCASE}/cashback/account/40817/1`);
    await cabinet.sees('Счет 40817');
    await cabinet.sees('Категория в феврале');
    await cabinet.sees('потратьте еще 1 200 ₽');
    await cabinet.sees('21 бонусов');
    // How far each bar lies to the left of being full.
    const places = cabinet.all('.progress-bar__fill').map(({ style }) => style.transform);
    expect(places.map((place) => Math.round(Number(/-?[\d.]+/.exec(place)?.[0])))).toEqual([
      -100, 0, -76,
    ]);
  });

  it('say that a category is gone, and nothing of a tab', async () => {
    await cabinet.enter('demo', `${SHOWCASE}/partners/category/999`);
    await cabinet.sees('Категория не найдена');
    expect(cabinet.has('new-tabs, partner-offer')).toBe(false);
  });
});

describe('the tiles of the loyalty programme', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();

  it('stand alone: without a balance and a banner they still lead on, and find both at the next showing', async () => {
    await cabinet.bank.next({ match: 'convert get_bonus', answer: 'fail' });
    await cabinet.bank.next({ match: 'partner get_banners', answer: 'fail' });
    await cabinet.enter('demo', '/cabinet/main');
    await cabinet.sees('Ваш кешбэкПодробнее');
    expect(cabinet.has('loyalty-logos .loyalty-logo')).toBe(false);
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.ResetStorage });
    await cabinet.until(() => expect(cabinet.has('loyalty-logos .loyalty-logo')).toBe(true));
    await cabinet.until(() => expect(cabinet.texts('dashboard-loyalty')[0]).toMatch(/\d \d{3}/));
    await cabinet.tap('От партнеров');
    await cabinet.until(() => expect(cabinet.url).toBe(`${SHOWCASE}/partners`));
  });

  it('name no bonuses that are owed', async () => {
    const body = { data: { response: { data: { bonus: -40 } } } };
    await cabinet.bank.next({ match: 'convert get_bonus', answer: 'body', body });
    await cabinet.enter('demo', '/cabinet/main');
    await cabinet.sees('Ваш кешбэкПодробнее');
  });
});
