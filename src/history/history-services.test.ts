import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { ModalService } from '@bank/core/modal/modal.service';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { PdfService } from '@bank/files/pdf.service';
import { HistoryService } from './history.service';
import { HistoryManagerService } from './history-manager.service';
import { StatementService } from './statement.service';

interface Books {
  cards: { hash: string; account: string }[];
  operations: { id: string; orderId?: string; way?: string; card?: string; account: string }[];
}

describe('the history and the statements', () => {
  const bank = new StandInBank();
  const createPdf = vi.fn();
  let books: Books;

  const orderBy = (way: string) => books.operations.find((line) => line.way === way)?.orderId ?? '';
  const asked = async (service: string) =>
    (await bank.look<{ service?: string; fields: object }[]>('calls')).findLast(
      (call) => call.service === service,
    )?.fields;

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        { provide: PdfService, useValue: { createPdf } },
        { provide: ModalService, useValue: {} },
      ],
    });
    await bank.signIn('demo');
    books = await bank.look<Books>('books/demo');
  });

  it('list transfers, payment orders and transfers by phone number in that order, or fail as a whole', async () => {
    const history = TestBed.inject(HistoryService);
    const all = await firstValueFrom(history.getAllHistoryTransfers());
    expect([...new Set(all.map(({ TokenType }) => TokenType))]).toEqual([
      'transfer',
      'payment-order',
      'fps-nspk-transfer',
    ]);
    expect(all.find(({ Id }) => Id === orderBy('details'))).toMatchObject({
      TransferType: 'PaymentOrder',
      Amount: -4800,
    });

    await bank.next({
      match: 'models/transaction-history server/getList',
      answer: 'fail',
      errorCode: 'SystemError3',
    });
    await expect(firstValueFrom(history.getAllHistoryTransfers())).rejects.toMatchObject({
      ShowToast: false,
    });
  });

  it('make the receipt of a transfer with its fee and the requisites of its account', async () => {
    const manager = TestBed.inject(HistoryManagerService);
    const details = await firstValueFrom(manager.getHistoryInfoById({ Id: orderBy('card') }));
    expect(details.RequisitesTable.map(({ text }) => text)).toContain('БИК');

    manager.savePdf(details);
    const [definition, name] = createPdf.mock.lastCall as [object, string];
    expect(name).toBe('Справка по переводу на сумму 1500.00₽');
    expect(JSON.stringify(definition)).toContain('1 530,00 ₽');
  });

  it.each(['getReceiptImage', 'getTransactionData'])(
    'take an empty reply to %s for a failure',
    async (action) => {
      const history = TestBed.inject(HistoryService);
      await bank.next({ match: `models/transaction-history server/${action}`, answer: 'empty' });
      const id = orderBy('details');
      const read$ = action === 'getReceiptImage' ? history.getReceipt(id) : history.getById(id);
      await expect(firstValueFrom<unknown>(read$)).rejects.toHaveProperty('ErrorText');
    },
  );

  it('name a card by its account and its hash, but by its hash alone for the turnover', async () => {
    const statements = TestBed.inject(StatementService);
    const [{ hash, account }] = books.cards;
    const period = new DateRange({ from: new Date(2024, 3, 15, 12), to: new Date(2024, 3, 20) });
    const request = {
      TokenType: 'card',
      AccountId: hash,
      PrimaryAccountNumber: account,
      DateRange: period,
    };
    await firstValueFrom(statements.getStatementsCB(request, false, 'not sent'));
    await firstValueFrom(statements.getExpensesCB(request, 'метро', 'DEBET'));

    const page = await asked('CB_GETSTATEMENT');
    expect(page).toMatchObject({ ACCOUNTNO: account, SEARCHHASHPAN: hash });
    expect(page).toHaveProperty(
      'DATEFROM',
      expect.stringMatching(/^2024-04-15T00:00:00[+-]\d\d:\d\d$/),
    );
    expect(page).not.toHaveProperty('PAGETIME');
    expect(await asked('CB_GETTURNOVER')).toMatchObject({
      ACCOUNTNO: hash,
      DATETILL: '2024-04-20 23:59:59',
      SEARCHNAME: 'метро',
    });
  });

  it("give the platform's statement oldest first, and one operation of it or an error", async () => {
    const statements = TestBed.inject(StatementService);
    const { account } = books.cards[0];
    const request = { AccountId: account };
    const times = (await firstValueFrom(statements.getStatements(request))).map(({ DocDate }) =>
      Number(DocDate),
    );
    expect(times.length).toBeGreaterThan(30);
    expect(times).toEqual(times.toSorted());

    const item = await firstValueFrom(
      statements.getStatementWithInfo(request, orderBy('card'), account),
    );
    expect(item.Amount).toBe(-1500);
    expect(item.StatementDetails?.RequisitesTable).toHaveLength(6);
    await expect(
      firstValueFrom(statements.getStatementWithInfo(request, 'none', account)),
    ).rejects.toMatchObject({ ErrorText: 'Операция не найдена' });
  });
});
