import { TestBed } from '@angular/core/testing';
import { firstValueFrom as first } from 'rxjs';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { DocumentService } from '@bank/operations/documents/document.service';
import { DocumentDetailsParams } from '@bank/operations/documents/document-details-params';
import { DocumentStatus, DocumentType } from '@bank/operations/documents/document-enums';
import { DocumentInfoModel } from '@bank/operations/documents/document-info-model';
import { PayTransferRurDocumentModel } from '@bank/operations/documents/pay-transfer-rur-document-model';
import { SelfFreeDocumentModel } from '@bank/operations/documents/typed-document-models';
import { OperationContextBase, OperationModelBase } from '@bank/operations/operation-model';
import { TransferFormModelBase } from '@bank/operations/transfer-form-model-base';
import { ProductListModel } from './model/product-list-model';
import { ProductService } from './product.service';

describe("payments from the client's products, with the bank", { timeout: 30_000 }, () => {
  const bank = new StandInBank();
  const docType = DocumentType.doc_pay_transfer_rur;
  // A function, so that each use gets a fresh document and no test sees what an earlier call did
  // to it.
  const transfer = () =>
    new PayTransferRurDocumentModel({ amount: '1 250,50', corrFullname: 'ООО «Весна» & Co' });
  let documents: DocumentService;

  // Sign-in is awaited before the service is injected.
  beforeEach(async () => {
    await bank.signIn('demo');
    documents = TestBed.inject(DocumentService);
  });

  it('draws a document up, learns how to sign it, and reads it back for its owner alone', async () => {
    expect(await first(documents.getCommission(transfer()))).toEqual({ Amount: 30, Success: true });
    const created = await first(documents.createDocument(transfer()));
    expect(await first(created.confirm())).toMatchObject({
      Type: 'USER_PASSWORD',
      ConfirmationParamsValid: true,
    });

    const id = created.DocumentId;
    // The amount typed as "1 250,50" must come back as the number 1250.5, and the quotes and
    // ampersand of the name must survive the round trip.
    const written = { Id: id, Amount: 1250.5, CorrFullName: 'ООО «Весна» & Co' };
    const query = new DocumentDetailsParams({ ids: id, docType });
    expect(await first(documents.getDocumentByIds(query, true))).toMatchObject([
      { ...written, Status: DocumentStatus.new },
    ]);
    // The details are written into the very object that was passed in, which is why it is checked
    // and not the result.
    const template = new DocumentInfoModel({ id, docType: 'doc_pay_transfer_rur' });
    await first(documents.loadDetailsForTemplates([template], true));
    expect(template.DocumentDetail).toMatchObject(written);

    // From here on another client is signed in, and the same id must look as if there were no such
    // document.
    await bank.signIn('second');
    await expect(first(documents.getDocumentById(id, docType))).rejects.toMatchObject({
      ErrorCode: 'DocumentNotFound',
    });
  });

  it('keeps no document that the bank refuses or whose reply is lost', async () => {
    // A refusal: the bank's own error code must reach the caller.
    const forNothing = new PayTransferRurDocumentModel({ amount: 0 });
    await expect(first(documents.createDocument(forNothing))).rejects.toMatchObject({
      ErrorCode: 'Transfer.Amount',
    });
    const match = '/api/http-jsonrest/personal/document/create/pay_transfer_rur';
    // The reply to the matching request gets lost, so the caller can't know whether the document
    // was made. The error must say so.
    await bank.next({ match, answer: 'lose-reply' });
    await expect(first(documents.createDocument(transfer()))).rejects.toMatchObject({
      OutcomeUnknown: true,
    });
    // Neither failure may leave a document in the service's storage.
    expect(documents.Storage.StorageRaw).toEqual([]);
  });

  it('names the products that a document may use, and what dollars cost between them', async () => {
    const { AccIdProducts: from, CorrAccIdProducts: to } = await first(
      documents.getAffordableProducts(DocumentType.doc_pay_selffree, ProductListModel),
    );
    const books = await bank.look<{ accounts: { number: string }[] }>('books/demo');
    // The order is compared too, not just the set of accounts.
    expect(from.Accounts.map(({ Id }) => Id)).toEqual(books.accounts.map(({ number }) => number));

    const exchange = new SelfFreeDocumentModel({
      accId: from.Accounts.find(({ Currency }) => Currency === '810')?.Id,
      corrAccId: to.Accounts.find(({ Currency }) => Currency === '840')?.Id,
      payAmount: '100,5',
    });
    // 100.5 dollars at 91.4 roubles each make 9185.7 roubles.
    expect(await first(documents.getRate(exchange))).toEqual({ Amount: 9185.7, PayAmount: 100.5 });
  });

  it('pays for a debit card from its account', async () => {
    const { AllProducts, Cards } = await first(
      TestBed.inject(ProductService).getWholeListForOperation(),
    );
    const form = new TransferFormModelBase(new OperationModelBase());
    form.setSrcProducts(AllProducts);
    form.initialize(new OperationContextBase());
    // The form offers no cards as a source, so a card has to be paid from through its account.
    expect(form.SrcProducts.map(({ GroupName }) => GroupName)).not.toContain('card');

    const accounts = Cards.filter(({ Type }) => Type === 'debit').map(
      (card) => card.PrimaryAccountNumber,
    );
    const debited = accounts.map((srcId) => {
      // Clears the previous choice, or a number that selects nothing would pass with the account
      // of the pass before.
      form.setFormValue('SrcProduct', null);
      form.setQueryParams({ srcId });
      return form.toModel().SourceAccount;
    });
    expect(debited).toEqual(accounts);
    // Two empty lists would be equal as well, so at least one real account number is demanded.
    expect(debited).toContainEqual(expect.any(String));
  });
});
