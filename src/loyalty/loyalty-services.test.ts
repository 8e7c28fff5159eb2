import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { HttpError } from '@bank/core/requests/http-error';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { AdditionalInfoFaqService } from './additional-info-faq.service';
import { CashbackService } from './cashback.service';
import { CashbackLoyaltyService } from './cashback-loyalty.service';
import { CashbackResultStatus } from './loyalty-calls';
import { PartnerService } from './partner.service';

const CALL = 'models/lyvCashbackService server/getResponse';

describe('the loyalty services', () => {
  const bank = new StandInBank();
  let loyalty: CashbackLoyaltyService;
  // Spoils a single call: in the first test the read right after the failed one succeeds again.
  const fail = () => bank.next({ match: CALL, answer: 'fail' });
  // Wraps the data in the envelope of a reply, so that a test gives only the innermost part.
  const answer = (match: string, data: object) =>
    bank.next({ match, answer: 'body', body: { data: { response: { data } } } });
  // A count so far, of use only as a difference between two moments.
  const asked = () => bank.received('server/getResponse');

  beforeEach(async () => {
    await bank.signIn('demo');
    loyalty = TestBed.inject(CashbackLoyaltyService);
  });

  it('does not keep a standing that could not be read, and keeps a good one when its renewal fails', async () => {
    await fail();
    const first = await firstValueFrom(loyalty.getCashbackClientInfo());
    expect(first).toEqual({
      IsValidClient: false,
      RejectedReasons: ['Сервис временно не доступен. Попробуйте позже'],
    });
    // Had the failed answer been kept, this plain read would give `false` again.
    expect((await firstValueFrom(loyalty.getCashbackClientInfo())).IsValidClient).toBe(true);

    await fail();
    // The argument `true` asks for a renewal, which uses up the queued failure; the good standing
    // read above is what comes back.
    expect((await firstValueFrom(loyalty.getCashbackClientInfo(true))).IsValidClient).toBe(true);
    const before = await asked();
    expect((await firstValueFrom(loyalty.getCashbackClientInfo())).IsValidClient).toBe(true);
    // An equal count proves that the failed renewal did not make the next plain read go to the
    // bank.
    expect(await asked()).toBe(before);
  });

  it('asks for no balance of a client who takes no part', async () => {
    await bank.signIn('novice');
    // The standing is read before the count is taken, so that its own call does not blur the
    // result: the zero balance must then cost no call at all.
    await firstValueFrom(loyalty.getCashbackClientInfo());
    const before = await asked();
    expect((await firstValueFrom(loyalty.getBonusInfo())).Balance).toBe(0);
    expect(await asked()).toBe(before);
  });

  it('keeps the details of each card of an account apart', async () => {
    const [option] = (await firstValueFrom(loyalty.getCardOption())) ?? [];
    const key = { account: option.AccountNo ?? '', segment: option.Segment ?? '' };
    const all = await firstValueFrom(loyalty.getDetailCardOption(key));
    const cards = [...all.BonusesCards, ...all.ExpensesCards];
    expect(cards).toHaveLength(2);
    // Without a hash the details hold both cards; with one, just that card. If answers were held
    // by account and segment alone, the list of two would come back here for each hash.
    for (const { HashPan, CardNo } of cards) {
      const one = await firstValueFrom(loyalty.getDetailCardOption({ ...key, hashPan: HashPan }));
      expect([...one.BonusesCards, ...one.ExpensesCards].map((card) => card.CardNo)).toEqual([
        CardNo,
      ]);
    }
  });

  it('tells an unknown outcome of a conversion from a refused one, and reads the balance anew after both', async () => {
    const { accounts } = await bank.look<{ accounts: { number: string }[] }>('books/demo');
    const order = { ACCTNO: accounts[0].number, BONUS: 1000, SUM: 1000 };
    const balance = async () => (await firstValueFrom(loyalty.getBonusInfo())).Balance;
    const before = await balance();

    // The bank carries out the conversion and only its reply is lost: the balance below is 1000
    // lower although the caller got an error.
    await bank.next({ match: CALL, answer: 'lose-reply' });
    const failure = await lastValueFrom(loyalty.convertBonus(order)).catch((error) => error);
    expect(HttpError.safeCast(failure).OutcomeUnknown).toBe(true);
    expect(await balance()).toBe(before - 1000);

    // A sum of 5000 for 1000 bonuses is refused. The refusal arrives as an emitted status, not as
    // an error, and leaves the balance where it was.
    const refused = lastValueFrom(loyalty.convertBonus({ ...order, SUM: 5000 }));
    expect(await refused).toBe(CashbackResultStatus.ERROR);
    // Taken once the refusal has arrived; the one further call shows that the balance is fetched
    // again even when it has not changed.
    const asks = await asked();
    expect(await balance()).toBe(before - 1000);
    expect(await asked()).toBe(asks + 1);
  });

  it("finds a category's offers, and every offer under the letter of its partner", async () => {
    const partners = TestBed.inject(PartnerService);
    const [category] = await firstValueFrom(partners.getListOfCategories());
    const ofCategory = await firstValueFrom(partners.getPartnerByCategoryId(category.id));
    expect(ofCategory.map(({ label }) => label)).toEqual(['Ярмарка.Онлайн']);
    const groups = await firstValueFrom(partners.getPartnersForSearch());
    expect(groups[0]).toMatchObject({ sign: 'А', list: [{ label: 'Азбука чая' }] });
    const offers = await firstValueFrom(partners.getPartnerOffersList());
    // The lengths differ as soon as the grouping loses an offer or lists one twice.
    expect(groups.flatMap(({ list }) => list)).toHaveLength(offers.length);
  });

  it('explains the programme also where a topic has one question, but not where it has no list', async () => {
    const help = TestBed.inject(AdditionalInfoFaqService);
    await answer('cashback_faq get_faq_info', { faq_info: [{ data: null }] });
    await expect(firstValueFrom(help.getFaqLoyaltyList())).rejects.toBe(loyalty.ERROR_MESSAGE);
    // A lone question comes as a bare object and has to end up as a list of one, hence the nested
    // brackets in the expectation.
    await answer('cashback_faq get_faq_info', { faq_info: [{ data: { title: 'Как?' } }] });
    const topics = await firstValueFrom(help.getFaqLoyaltyList());
    expect(topics.map(({ data }) => data)).toEqual([[{ title: 'Как?' }]]);
  });

  it("reads the history of the cards' cashback, where no operations are no failure", async () => {
    const cashback = TestBed.inject(CashbackService);
    const { ProgId = '' } = (await firstValueFrom(cashback.getCashbackInfo())) ?? {};
    const months = (await firstValueFrom(cashback.getCashbackHistory(ProgId))) ?? [];
    expect(months.flatMap(({ Operations }) => Operations).length).toBeGreaterThan(0);

    const longAgo = new DateRange({ from: '2001-01-01', to: '2001-02-01' });
    expect(await firstValueFrom(cashback.getCashbackHistory(ProgId, longAgo))).toEqual([]);
    // Unlike an empty period, a call that fails must reach the caller as an error, or it would
    // look like a history without operations.
    await bank.next({ match: 'CB_GETCASHBACKOPERHIST', answer: 'fail', errorCode: '-20618' });
    await expect(firstValueFrom(cashback.getCashbackHistory(ProgId))).rejects.toBeInstanceOf(
      HttpError,
    );
  });
});
