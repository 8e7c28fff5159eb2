import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, NEVER, of, Subject, throwError } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { HttpError } from '@bank/core/requests/http-error';
import { AppOptions } from '@bank/core/settings/app-options';
import { AppOptionsPreset } from '@bank/core/settings/app-options-preset';
import { CreditService } from '@bank/loans/credit.service';
import { TransferType } from '@bank/operations/transfer-type';
import { PaymentStateKey, PaymentStateStore } from '@bank/payments/engine/payment-state-store';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { TransferFormState } from '../../model/handed-state';
import { SbpTransferFormModel } from '../../model/sbp-transfer-form-model';
import { TransferAnswer, TransferService } from '../../transfer.service';
import { TransferManagerService } from '../../transfer-manager.service';

interface PastOperation {
  way?: string;
  amount: number;
  orderId?: string;
  party?: { phone?: string; bankId?: string };
}

const BY_PHONE = '/cabinet/transfer/phone/fast-payment-system';

describe('the transfer form', () => {
  const cabinet = new Cabinet();
  const isSendable = () => !cabinet.button('Перевести')?.disabled;
  const hand = (state: TransferFormState) => TestBed.inject(Router).navigate([BY_PHONE], { state });
  const partner = {
    Id: '100000000111',
    Title: 'Сбербанк',
    GroupName: 'bank',
    ImageSrc: '',
  } as const;

  beforeEach(() => AppOptions.setOptions(AppOptionsPreset));

  it("forgets the former phone's recipient, also while the next one is looked up", async () => {
    await cabinet.enter('demo', BY_PHONE);
    await cabinet.fill('Телефон получателя', '+7 921 555-44-18');
    await cabinet.sees('Пётр Сергеевич И.');
    await cabinet.fill('Сумма', '100');
    await cabinet.until(() => expect(isSendable()).toBe(true));

    await cabinet.bank.next({
      match: 'payments/FpsNspk/Model server/getDefaultBankForAlias',
      answer: 'late',
      ms: 400,
    });
    await cabinet.fill('Телефон получателя', '+7 913 555-70-81');
    await cabinet.until(() => expect(isSendable()).toBe(false));
    expect(cabinet.text).not.toContain('Пётр');
    await cabinet.sees('Северный банк');
    await cabinet.tap('Перевести');
    await cabinet.sees('Елена Викторовна С.');
  });

  it("holds the hub's least amount, whatever is typed later", async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    await hand({
      phone: '79104427581',
      bankId: partner.Id,
      bankList: [partner],
      sberHubEnabled: true,
      amount: 500,
    });
    await cabinet.until(() => expect(cabinet.button('Перевести')?.disabled).toBe(false));
    await cabinet.fill('Сумма', '9,99');
    await cabinet.until(() => expect(isSendable()).toBe(false));
  });

  it("goes to a partner's card through the hub also without a message", async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const state: TransferFormState = { cardNumber: '2202201234563019', sberHubEnabled: true };
    await TestBed.inject(Router).navigate(['/cabinet/transfer/external/to-card'], { state });
    await cabinet.fill('Сумма', '500');
    await cabinet.until(() => expect(isSendable()).toBe(true));
    await cabinet.tap('Перевести');
    await cabinet.sees('К переводу');
  });

  it('refuses a handed number that is not Russian', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    await hand({ phone: '996555214365', bankId: partner.Id, bankList: [partner] });
    await cabinet.sees('возможен только на российский номер');
    expect(cabinet.button('Перевести')).toBeUndefined();
  });

  it('takes a recent recipient also without a name, which nobody could type', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const state: TransferFormState = { cardNumber: '40817810500001234567' };
    const address = '/cabinet/transfer/last-transfer/lyv-account';
    await TestBed.inject(Router).navigate([address], { state });
    await cabinet.fill('Сумма', '100');
    await cabinet.until(() => expect(cabinet.button('Перевести')?.disabled).toBe(false));
  });

  it('puts no other account in the place of a deposit that pays nothing out', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const { deposits } = await cabinet.bank.look<{ deposits: { account: string }[] }>('books/demo');
    await cabinet.open(`/cabinet/transfer/create/my-account?srcId=${deposits[0].account}`);
    await cabinet.sees('Выберите источник средств');
  });

  it('names the deposit that is refilled also when it comes after the accounts', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const { deposits } = await cabinet.bank.look<{ deposits: { account: string }[] }>('books/demo');
    await cabinet.bank.next({ match: 'CB_GETDEPOSIT_DETAIL', answer: 'late', ms: 2000 });
    await cabinet.open(`/cabinet/transfer/create/my-account?tgtId=${deposits[0].account}`);
    await cabinet.sees('Выберите счет зачисления');
    expect(cabinet.text).not.toContain('обязательно для заполнения');
    await cabinet.sees('Вклад зачисления');
  });

  async function pastOperation(way: string) {
    const { operations } = await cabinet.bank.look<{ operations: PastOperation[] }>('books/demo');
    return operations.find((one) => one.way === way && one.amount < 0 && one.orderId);
  }

  it('repeats the operation of its address, whichever the statement has opened last', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const repeated = await pastOperation('phone');
    const opened = { Id: 'another', PayeePhone: '79990001122', PayeeBankId: partner.Id, Amount: 5 };
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.statementItem, opened);
    await cabinet.open(`${BY_PHONE}/${repeated?.orderId}?type=SBP_TRANSFER`);
    await cabinet.until(() => {
      const [phone] = cabinet
        .all<HTMLInputElement>('input')
        .filter(({ value }) => value.startsWith('+7 ('));
      expect(phone.value.replace(/\D/g, '')).toBe(`7${repeated?.party?.phone}`);
    });
  });

  const repeat = (Id: string | undefined) => {
    const form = new SbpTransferFormModel();
    form.TransactionId = Id;
    form.OperType = 'SBP_TRANSFER';
    form.TransferType = TransferType.FastPaymentSystem;
    return firstValueFrom(TestBed.inject(TransferManagerService).initializeModelWithHistory(form));
  };

  it('repeats a transfer to the phone that the statement names, also at a second try', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const { orderId: Id } = (await pastOperation('phone')) ?? {};
    const opened = { Id, PayeePhone: '79990001122', Amount: 5 };
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.statementItem, opened);
    await cabinet.bank.next({
      match: 'models/transaction-history server/getTransactionData',
      answer: 'empty',
    });
    await expect(repeat(Id)).rejects.toHaveProperty('ErrorText');
    expect((await repeat(Id)).PhoneControl?.CurrentValue).toBe('9990001122');
  });

  it("repeats a transfer to its own phone and bank, whichever of them the statement's row leaves out", async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const { orderId: Id, party } = (await pastOperation('phone')) ?? {};
    for (const named of [{}, { PayeePhone: party?.phone }, { PayeeBankId: party?.bankId }]) {
      TestBed.inject(PaymentStateStore).put(PaymentStateKey.statementItem, { Id, ...named });
      const { PhoneControl, bank } = await repeat(Id);
      expect([PhoneControl?.CurrentValue, bank?.Id]).toEqual([party?.phone, party?.bankId]);
    }
  });

  it('offers no form without a recipient for the repeat of a payment order', async () => {
    await cabinet.enter(
      'demo',
      `/cabinet/transfer/repeat/${(await pastOperation('details'))?.orderId}`,
    );
    await cabinet.sees('Эту операцию нельзя повторить');
    expect(cabinet.button('Перевести')).toBeUndefined();
  });

  it("lets a repeated transfer's phone be given again when its banks could not be read", async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const manager = TestBed.inject(TransferManagerService);
    const form = new SbpTransferFormModel();
    form.TransferType = TransferType.FastPaymentSystem;
    await firstValueFrom(manager.initOperation(form));
    form.PhoneControl?.setValue('9215554418');
    form.localBank = partner;
    await cabinet.bank.next({
      match: 'payments/FpsNspk/Model server/getServiceMemberList',
      answer: 'fail',
    });
    manager.getBankListFPS(form).subscribe();
    expect(form.PhoneControl?.Readonly).toBe(true);
    await cabinet.until(() => expect(form.PhoneControl?.Readonly).toBe(false));
    form.PhoneControl?.setValue('9215554418');
    await cabinet.until(() => expect(form.RecipientName).toBe('Пётр Сергеевич И.'));
    expect(form.bank?.Id).toBe(partner.Id);
    // Somebody else's number: the former recipient's bank goes with the former one.
    form.PhoneControl?.setValue('9135557081');
    await cabinet.until(() => expect(form.bank?.Title).toBe('Северный банк'));
  });

  it('asks again for the banks of a phone that could not be read, without the number typed anew', async () => {
    await cabinet.enter('demo', '/cabinet/transfer/phone/fast-payment-system');
    const match = 'payments/FpsNspk/Model server/getServiceMemberList';
    for (const tap of ['Ок', 'Повторить']) {
      await cabinet.bank.next({ match, answer: 'fail' });
      if (tap === 'Ок') await cabinet.fill('Телефон получателя', '9135557081');
      else await cabinet.tap(tap);
      await cabinet.tap('Ок');
      await cabinet.sees('Не удалось загрузить список банков');
    }
    await cabinet.tap('Повторить');
    await cabinet.sees('Северный банк');
    expect(cabinet.text).not.toContain('Не удалось загрузить');
  });

  it.each([
    ['refused', { answer: 'declined', errorText: 'Тариф не найден' }, 'Тариф не найден'],
    ['empty', { answer: 'empty' }, 'Неизвестная ошибка'],
  ])('takes no %s pricing for a fee of nothing', async (_, reply, shown) => {
    await cabinet.enter('demo', '/cabinet/transfer/external/to-card?amount=100');
    await cabinet.fill('Карта зачисления', '4111 1111 1111 1111');
    await cabinet.bank.next({ match: 'models/transfers server/preCalcFee', ...reply });
    await cabinet.tap('Перевести');
    await cabinet.sees(shown);
    expect(cabinet.text).not.toContain('Проверьте введенные данные');
  });

  it.each([
    ['is no card of its own', of([])],
    ['stands in a list that fails', throwError(() => new HttpError())],
  ])('finds the credit card to refill that %s, while another loan is silent', async (_, cards$) => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const credits = TestBed.inject(CreditService);
    vi.spyOn(TestBed.inject(CardService), 'getCards').mockReturnValue(cards$);
    const loans = [{ CreditId: '1' }, { CreditId: '2' }];
    vi.spyOn(credits, 'getCreditsWithoutCards').mockReturnValue(of(loans) as never);
    vi.spyOn(credits, 'getKeptCreditInfo').mockImplementation((id) =>
      id === '1' ? NEVER : (of({ LinkedCards: [{ Id: 'A' }] }) as never),
    );
    const card$ = TestBed.inject(TransferManagerService).findOwnCard('A');
    expect(await firstValueFrom(card$)).toEqual({ Id: 'A' });
  });

  it('says in place that it could not be prepared, and tries again', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    await cabinet.bank.next({
      match: 'payments/FpsNspk/Model server/getServiceMemberList',
      answer: 'fail',
    });
    await cabinet.open('/cabinet/transfer/phone/me2me');
    await cabinet.sees('Сервис временно недоступен');
    await cabinet.tap('Повторить');
    await cabinet.sees('Из банка');
  });

  it('leaves the next transfer alone that is begun before the bank has approved, and starts afresh', async () => {
    const next = '/cabinet/transfer/internal/to-account';
    await cabinet.enter('demo', '/cabinet/transfer');
    TestBed.inject(RoutingState).loadRouting();
    const answer = new Subject<TransferAnswer>();
    vi.spyOn(TestBed.inject(TransferService), 'executeTransfer').mockReturnValue(answer);
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    const [source, target] = accounts.map(({ number }) => number);
    const query = `tgtId=${target}&srcId=${source}&amount=100`;
    await cabinet.open(`/cabinet/transfer/create/my-account?${query}`);
    await cabinet.tap('Перевести');
    await cabinet.tap('Подтвердить');
    await cabinet.until(() => expect(answer.observed).toBe(true));
    await cabinet.open(next);
    answer.next({ Result: 'Approved', TransactionId: '1' });
    await cabinet.sees('Вернуться на главную');
    await cabinet.until(() =>
      expect(cabinet.all<HTMLInputElement>('amount-control input').at(0)?.value).toBe(''),
    );
    expect(cabinet.url).toBe(next);
  });

  it('leaves its source to no transfer that is begun on the main page next', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    TestBed.inject(RoutingState).loadRouting();
    const approved = of<TransferAnswer>({ Result: 'Approved', TransactionId: '1' });
    vi.spyOn(TestBed.inject(TransferService), 'executeTransfer').mockReturnValue(approved);
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    const [source, target] = accounts.map(({ number }) => number);
    await cabinet.open('/cabinet/main');
    const query = `tgtId=${target}&srcId=${source}&amount=100`;
    await cabinet.open(`/cabinet/transfer/create/my-account?${query}`);
    await cabinet.tap('Перевести');
    await cabinet.tap('Подтвердить');
    await cabinet.sees('Вернуться на главную');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/main'));
  });

  it('holds no recipient any more whose transfer was sent after the client had left', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const answer = new Subject<TransferAnswer>();
    vi.spyOn(TestBed.inject(TransferService), 'executeTransfer').mockReturnValue(answer);
    await hand({ phone: '79104427581', bankId: partner.Id, bankList: [partner] });
    await cabinet.fill('Сумма', '100');
    await cabinet.tap('Перевести');
    await cabinet.until(() => expect(answer.observed).toBe(true));
    await cabinet.open('/cabinet/transfer/internal/to-account');
    answer.next({ Result: 'Approved', TransactionId: '1' });
    await cabinet.sees('Вернуться на главную');
    await cabinet.until(() =>
      expect(cabinet.all<HTMLInputElement>('amount-control input').at(0)?.value).toBe(''),
    );
    const filled = cabinet.all<HTMLInputElement>('input').map(({ value }) => value);
    expect(filled.join().replace(/\D/g, '')).not.toContain('9104427581');
  });

  it('takes the next transfer only once the last one is over, instead of losing it', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    const answer = new Subject<TransferAnswer>();
    vi.spyOn(TestBed.inject(TransferService), 'executeTransfer').mockReturnValue(answer);
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    const [source, target] = accounts.map(({ number }) => number);
    const own = `/cabinet/transfer/create/my-account?tgtId=${target}&srcId=${source}`;
    await cabinet.open(`${own}&amount=100`);
    await cabinet.tap('Перевести');
    await cabinet.tap('Подтвердить');
    await cabinet.until(() => expect(answer.observed).toBe(true));

    await cabinet.open('/cabinet/transfer');
    await cabinet.open(`${own}&amount=200`);
    await cabinet.until(() => expect(cabinet.has('tv-ui-button [aria-busy]')).toBe(true));
    expect(cabinet.button('Перевести')?.disabled).toBe(true);
    answer.next({ Result: 'Approved', TransactionId: '1' });
    await cabinet.until(() => expect(cabinet.button('Перевести')?.disabled).toBe(false));
  });
});
