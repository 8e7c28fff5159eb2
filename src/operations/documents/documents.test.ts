/*
 * Checks the document models, their confirmation, the service and the observable storage. The
 * first two groups work on models alone. The third runs `DocumentService` on a faked network: a
 * test subscribes, lets `answer` reply to the waiting calls in order, and compares what `record`
 * has collected, which is the values followed by 'end' or an error. The last two tests follow a
 * storage through its life, so the order of their calls is what they test.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { AuthorizedRequestService } from '@bank/core/requests/authorized-request.service';
import { RequestService } from '@bank/core/requests/request.service';
import { hashPassword } from '@bank/core/utils/hash-password';
import { record } from '../testing/stage';
import { ConfirmationDescription } from './confirmation-type-models';
import { DocumentService } from './document.service';
import { DocumentConfirmationModel } from './document-confirmation-model';
import { DocumentDetailsParams } from './document-details-params';
import { DocumentStatus, DocumentType } from './document-enums';
import { DocumentInfoModel } from './document-info-model';
import { CommissionResult } from './document-results';
import { ObservableStorage } from './observable-storage';
import { createDocumentModel, SelfFreeDocumentModel } from './typed-document-models';

/** Each field holds its own name, so that two that are mixed up show. */
const named = (names: string) =>
  Object.fromEntries(names.split(/\s+/).map((name) => [name, `<${name}>`]));
/**
 * Does what sending does: keys that hold undefined vanish, and only plain JSON values remain.
 */
const onTheWire = (value: unknown): unknown => JSON.parse(JSON.stringify(value));

describe('a document', () => {
  // The sets build on one another, and each row below lists just the fields that its type writes
  // back.
  const common = { id: '1', docDate: '2024-03-01' };
  const payment = { ...common, amount: 1250.5, ...named('accId accNumber description') };
  const fromAccount = { ...payment, agreeRules: true, originTemplateId: 'T' };
  const requisites = named(`sendtype corrAccNumber corrBankBik corrCardNumber corrPhone corrType inn
    uin gisGmpDoccode gisGmpDocnum stat kbk okato corrFullname corrInn corrKpp cis ground tax1 tax2
    tax3 taxdocdate taxdocnum taxtype corrFirstname corrSecondname corrLastname`);

  // The row without date and amount shows that absent fields stay absent and do not turn into null
  // or 0.
  it.each<[keyof typeof DocumentType, object]>([
    ['request_open_acc', common],
    ['transfer_by_phone', common],
    ['doc_invoice', payment],
    ['doc_service', fromAccount],
    ['doc_service', { id: 'without date and amount' }],
    ['doc_transfer', fromAccount],
    ['doc_pay_selffree', { ...fromAccount, payAmount: 14.2, corrAccId: '2', currCode: '810' }],
    ['doc_pay_transfer_rur', { ...fromAccount, ...requisites, corrDirection: 'AnotherBank' }],
  ])('of the type %s writes back what it read', (docType, fields) => {
    // These two fields are read but must not be sent, so writing them back would break the
    // comparison below.
    const model = createDocumentModel(DocumentType[docType], {
      ...fields,
      ...named('docNumber kpp'),
    });
    expect(onTheWire(model.toDto())).toEqual(fields);
    expect(model.getDocumentInfo()).toMatchObject({ docModule: 'ibankfl', docType });
  });

  // "toString" is inherited by ordinary objects, so it would pass as a status if the lookup did
  // not insist on own keys. The number 1 stays a number and "signed" stays a name.
  it.each([
    [{ status: 'new', signStatus: 'signed' }, [DocumentStatus.new, 'signed']],
    [{ status: 'toString', signStatus: 1 }, [undefined, 1]],
    [{ status: 'end', signStatus: 'unknown' }, [DocumentStatus.end, undefined]],
  ])('reads the states %j', (fields, expected) => {
    const { Status, SignStatus } = createDocumentModel(DocumentType.doc_invoice, fields);
    expect([Status, SignStatus]).toEqual(expected);
  });

  // 1.005 times 100 is slightly below 100.5 in binary, so plain rounding would give 1 where 1.01
  // is expected. The first row also covers a space between thousands and a decimal comma.
  it.each([
    ['1 100,456', 1100.46],
    [1.005, 1.01],
    [0, undefined],
  ])('sends %s between own accounts as %s', (payAmount, written) => {
    expect(new SelfFreeDocumentModel({ payAmount }).toDto().payAmount).toBe(written);
  });

  // A missing fee reads as 0 and may succeed, while an unreadable one becomes null and turns
  // success into false even though the bank said "true".
  it.each([
    [{ amount: '12,5', success: 'true' }, 12.5, true],
    [{ amount: '1 012.5', success: 'false' }, 1012.5, false],
    [{ success: 'true' }, 0, true],
    [{ amount: 'н/д', success: 'true' }, null, false],
  ])('reads the fee %j', (reply, Amount, Success) => {
    expect(new CommissionResult(reply)).toEqual({ Amount, Success });
  });
});

describe("a document's confirmation", () => {
  // The row's description is spread last, so it overrides the defaults and names only what it is
  // about.
  const modelOf = (description: ConfirmationDescription) =>
    new DocumentConfirmationModel('D').fromDto({ type: 'KSK', leftAttempts: '2', ...description });

  // Without this the faked clock would stay in place for the tests that follow.
  afterEach(() => void vi.useRealTimers());

  // Without a timeout a description holds for 300 seconds, and the limit itself is already too
  // late. The rows at 0 seconds fail for other reasons: no attempts left, an error, or a type that
  // cannot be answered here.
  it.each<[ConfirmationDescription, number, boolean]>([
    [{}, 299, true],
    [{}, 300, false],
    [{ timeout: 60 }, 60, false],
    [{ leftAttempts: '0' }, 0, false],
    [{ errType: 'BLOCKED' }, 0, false],
    [{ type: 'RETINA' }, 0, false],
  ])('with %j after %i s can be answered: %s', (description, seconds, isValid) => {
    // The clock is faked before the model is built, so that any time the model notes belongs to
    // the clock that is moved on below.
    vi.useFakeTimers();
    const model = modelOf(description);
    vi.advanceTimersByTime(seconds * 1000);
    // Validity is worked out on request, so it has to be refreshed after time has passed.
    model.updateParamsValidity();
    expect(model.ConfirmationParamsValid).toBe(isValid);
  });

  // The salt arrives in base64 and is joined to the password in braces before hashing; a code from
  // a token is sent as it was typed.
  it.each<[ConfirmationDescription, string]>([
    [
      { type: 'USER_PASSWORD', userPasswdHashAlg: 'SHA-256', userPasswdSalt: btoa('salt') },
      hashPassword('secret{salt}', 'sha256'),
    ],
    [{ type: 'OTP_TOKEN' }, 'secret'],
  ])('answers %j', (description, result) => {
    const model = modelOf(description);
    Object.assign(model.ConfirmationTypeModel ?? {}, { InputField: 'secret' });
    expect(model.toDto()).toEqual({ docId: 'D', type: description.type, result });
  });

  // Both replies go to the same model, which shows that an earlier failure does not prevent a
  // later success.
  it('counts as confirmed by "true" alone', () => {
    const model = modelOf({});
    model.updateFromResult({ success: 'false', message: 'Неверно', leftAttempts: '1' });
    expect([model.ConfirmationSucceeded, model.ErrorText]).toEqual([false, 'Неверно']);
    model.updateFromResult({ success: 'true' });
    expect(model.ConfirmationSucceeded).toBe(true);
  });
});

describe('the documents at the bank', () => {
  let documents: DocumentService;
  let network: HttpTestingController;

  /** Answers the calls on their way, in order, and tells their addresses. */
  const answer = (...bodies: object[]): string[] =>
    network
      .match(() => true)
      .map((call, index) => {
        // `match` has already taken these calls off the queue, so the next `answer` sees only
        // newer ones. A body without a call is left unused.
        call.flush(bodies[index]);
        // Cuts off the server's part of the address and decodes the rest, so that ";" between ids
        // can be read.
        return decodeURIComponent(call.request.urlWithParams.replace(/.*personal\//, ''));
      });
  const transfer = (amount: number) => new SelfFreeDocumentModel({ amount });

  // The test bed builds new services for each test, so every one starts with an empty storage.
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
      ],
    });
    documents = TestBed.inject(DocumentService);
    network = TestBed.inject(HttpTestingController);
  });

  it('are asked for only while this session has not read them', () => {
    // Two entries of one type become a single question, hence the one element taken here.
    const [params] = DocumentDetailsParams.fromDocInfo(
      ['1', '2'].map((id) => ({ id, docType: 'doc_invoice' })),
    );
    // A function, because each reading has to look into the storage afresh.
    const read = () =>
      record(documents.getDocumentByIds(params), (list) => list.map(({ Id }) => Id));
    // Puts document 2 into the storage, so that the next reading lacks only document 1.
    documents.getDocumentById('2', DocumentType.doc_invoice).subscribe();
    answer({ invoiceDoc: [{ id: '2' }] });

    const seen = read();
    // A lone object is accepted here where the reply above held a list.
    expect(answer({ invoiceDoc: { id: '1' } })).toEqual([
      'document/byid?doc_module=ibankfl&doc_type=doc_invoice&doc_ids=1',
    ]);
    // The first reading puts the stored 2 before the fetched 1. The second finds both and follows
    // the order asked, and the empty last answer proves that no call was made.
    expect([seen, read(), answer()]).toEqual([[['2', '1'], 'end'], [['1', '2'], 'end'], []]);

    // The end of the session empties the storage, so both ids are asked for again.
    TestBed.inject(SessionEnds).end('session');
    read();
    expect(answer({})).toEqual([expect.stringContaining('doc_ids=1;2')]);
  });

  it('are not kept when they come after the end of their session', () => {
    const template = new DocumentInfoModel({ id: '5', docType: 'doc_service' });
    const seen = [
      record(documents.getDocumentById('1', DocumentType.doc_invoice)),
      record(documents.createDocument(transfer(1))),
      record(documents.loadDetailsForTemplates([template])),
    ];
    // Ends the session while the three calls are still on their way; their streams then complete
    // without a value, and nothing is stored.
    TestBed.inject(SessionEnds).end('session');
    answer({ invoiceDoc: { id: '1' } }, { id: '2' }, { id: '5' });
    expect([seen, documents.Storage.StorageRaw]).toEqual([[['end'], ['end'], ['end']], []]);
  });

  it('never share a reply with another document or question', () => {
    // The two creations are alike and must still be two orders with ids of their own. The two fees
    // share an address and differ only in the body, so replies shared by address would mix them
    // up.
    const seen = [
      ...[1, 1].map((sum) =>
        record(documents.createDocument(transfer(sum)), (one) => one.DocumentId),
      ),
      ...[100, 1000].map((sum) =>
        record(documents.getCommission(transfer(sum)), (fee) => fee.Amount),
      ),
      record(documents.getRate(transfer(1)), (rate) => rate.Amount),
    ];
    const modes = answer(
      { id: 'A' },
      { id: 'B' },
      { amount: '1' },
      { amount: '10' },
      { amount: 91 },
    );
    // Creation carries no mode; the questions use the same address and differ from it by the mode.
    expect(modes.map((address) => address.replace('document/create/selffree', ''))).toEqual([
      '',
      '',
      '?mode=commission',
      '?mode=commission',
      '?mode=rate',
    ]);
    expect(seen.map(([value]) => value)).toEqual(['A', 'B', 1, 10, 91]);
  });

  // One reply names an error and the other is merely empty, but both lack an id and must end as an
  // error with nothing stored.
  it.each([{ errorCode: '7', errorText: 'Нет' }, {}])(
    'are not created by the reply %j',
    (reply) => {
      const seen = record(documents.createDocument(transfer(1)));
      answer(reply);
      expect([seen, documents.Storage.StorageRaw]).toEqual([[{ error: expect.anything() }], []]);
    },
  );

  it('are described anew for another type of confirmation', async () => {
    // Subscribes at once, so the call is waiting when `answer` runs; awaiting it before the answer
    // would never finish.
    const created = firstValueFrom(documents.createDocument(transfer(1)));
    answer({ id: 'A' });
    const confirmation = await created;
    // Three requests lead to two calls: the second USER_PASSWORD reuses the description that is
    // still good, and KSK needs its own.
    const asked = ['USER_PASSWORD', 'USER_PASSWORD', 'KSK'].flatMap((type) => {
      confirmation.confirm(type).subscribe();
      return answer({ type, leftAttempts: '3' });
    });
    expect(asked).toEqual([
      'document/confirmation/request?doc_id=A&type=USER_PASSWORD',
      'document/confirmation/request?doc_id=A&type=KSK',
    ]);
  });

  it('stand behind templates, and are read once', () => {
    // Two separate models with one id, so the second can get its document only from the storage.
    const [first, again] = [1, 2].map(
      () => new DocumentInfoModel({ id: '5', docType: 'doc_service' }),
    );
    documents.loadDetailsForTemplates([first]).subscribe();
    expect(answer({ id: '5', providerName: 'Свет' })).toEqual(['template/get_by_id?template_id=5']);
    expect(first.DocumentDetail).toMatchObject({ ProviderName: 'Свет' });
    // False tells that nothing had to be asked.
    expect(record(documents.loadDetailsForTemplates([again]))).toEqual([false, 'end']);
    // Both templates share one instance, so a change to the document shows in both.
    expect(again.DocumentDetail).toBe(first.DocumentDetail);
  });
});

it('a storage is silent until it is initialised', () => {
  const storage = new ObservableStorage(0);
  const early = record(storage.Storage);
  // An update before `init` reaches nobody: the early listener's first value is 2.
  storage.update(1);
  storage.init(2);
  // Someone who joins later receives the current value first and then the changes.
  const late = record(storage.Storage);
  storage.update(3);
  expect([early, late]).toEqual([
    [2, 3],
    [2, 3],
  ]);
});

it('a storage works again after an error, and forgets its value on a reset', () => {
  const storage = new ObservableStorage(0);
  storage.init(1);
  storage.error('no');
  // Even a listener who comes after the error receives it, until the storage is reset.
  expect(record(storage.Storage)).toEqual([{ error: 'no' }]);
  storage.reset();
  const seen = record(storage.Storage);
  storage.init(2);
  // The reset brings back the initial 0 and sends nothing; `seen` stays subscribed and goes on
  // with 3 after the next `init`.
  storage.reset();
  expect([storage.StorageRaw, record(storage.Storage)]).toEqual([0, []]);
  storage.init(3);
  expect(seen).toEqual([2, 3]);
});
