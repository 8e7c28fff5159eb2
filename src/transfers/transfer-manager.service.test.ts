/*
 * Exercises transfer forms, most of them templates, at two depths. Some cases go through the
 * manager: a form is loaded by template identifier, changed, submitted and approved with a code,
 * then loaded again to see what was kept. The others build the form by hand and feed it products
 * and balances in a chosen order, because that order decides which amount, account or change flag
 * survives. Submissions are started without being awaited, since they settle only after the code
 * has been given.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { TransferType } from '@bank/operations/transfer-type';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { PlannedTransferFormModel } from './model/planned-transfer-form-model';
import { TransferRequestModel } from './model/transfer-request-model';
import { giveCode } from './testing/client-steps';
import { TransferManagerService } from './transfer-manager.service';

describe("a transfer's template", () => {
  const cabinet = new Cabinet();
  // Resolved at each call: the injector belongs to one test and must not be touched while the
  // suite is still being described.
  const manager = () => TestBed.inject(TransferManagerService);

  // The identifier has to be on the form first, since the manager reads it from there. Each call
  // starts from a new form, so a second load carries over nothing that was edited in the first.
  async function load(TemplateId: string): Promise<PlannedTransferFormModel> {
    const form = Object.assign(new PlannedTransferFormModel(), { TemplateId });
    await firstValueFrom(manager().initializeModelWithTemplate(form));
    return form;
  }

  beforeEach(() => cabinet.enter('demo', '/cabinet/transfer'));

  it('loses its schedule only once the bank has approved that, and is saved under its new identifier', async () => {
    const form = await load('301_1');
    expect([form.IsPlanned.CurrentValue, form.IsChange, form.TemplateName]).toEqual([
      true,
      false,
      'Коплю на отпуск',
    ]);
    form.IsPlanned.setValue(false);
    expect(form.IsChange).toBe(true);

    // Subscribes at once but is not awaited here: cancelling the schedule waits for the code that
    // is given below, so awaiting now would hang.
    const saved = firstValueFrom(manager().submit(form, 'edit'));
    await cabinet.sees('Мы отправили код');
    // While the code is being asked for, the form is still planned under its old identifier. The
    // manager changes both only after the cancellation has succeeded, so a refusal leaves them as
    // they were.
    expect([form.isPlanned, form.TemplateId]).toEqual([true, '301_1']);
    await giveCode(cabinet);
    await saved;

    expect([form.isPlanned, form.IsChange]).toEqual([false, false]);
    expect((await load('301_')).PlanForm).toBeUndefined();
  });

  it('keeps the amount that the client has typed when the balance is read anew', async () => {
    const form = new PlannedTransferFormModel();
    form.TransferType = TransferType.ToAccount;
    await firstValueFrom(manager().initOperation(form));
    const { AmountControl: amount, SrcControl: source } = form;
    // Replaces the balance on the selected source itself. Without a selected source the values
    // would land on a throwaway object and the expectations below would fail.
    const tell = (Balance: number) =>
      Object.assign(source?.CurrentValue ?? {}, { BalanceInfo$: of({ Currency: '810', Balance }) });
    // An amount set by code gives way to the balance: 5000 becomes 1000.
    amount?.setValue(5000);
    tell(1000);
    expect(amount?.CurrentValue).toBe(1000);
    // An amount entered as input stays: with a balance of 900 the limit drops to 900, yet the
    // amount remains 5000.
    amount?.setInputValue('5000');
    tell(900);
    expect([amount?.MaxAmount, amount?.CurrentValue]).toEqual([900, 5000]);
  });

  it('keeps the amount that the client is asked to confirm when the balance comes after that', async () => {
    const form = new PlannedTransferFormModel();
    form.TransferType = TransferType.ToAccount;
    await firstValueFrom(manager().initOperation(form));
    const { AmountControl: amount, SrcControl: source } = form;
    amount?.setInputValue('5000');
    // Must come before the balance does. Afterwards the limit follows the balance to 1000, while
    // the request still carries '5000', as a string.
    form.keepAmount();
    Object.assign(source?.CurrentValue ?? {}, {
      BalanceInfo$: of({ Currency: '810', Balance: 1000 }),
    });
    expect([amount?.MaxAmount, form.toModel().Amount]).toEqual([1000, '5000']);
  });

  /** Their balances have still to come. */
  const twoAccounts = () =>
    ['1', '2'].map((Id) =>
      Object.assign(new ProductModel(), {
        Id,
        Number: `408${Id}`,
        Currency: '810',
        Status: 'open',
        TransactonType: new TransactionTypeModel({ INCOMING: 1, OUTGOING: 1 }),
      }),
    );

  it('keeps an amount that was typed before the balance came, but not for another account', () => {
    const [first, second] = twoAccounts();
    const form = new PlannedTransferFormModel();
    form.TransferType = TransferType.ToAccount;
    form.setSrcProducts([first, second]);
    form.initialize();
    form.AmountControl?.setInputValue('5000');
    first.BalanceInfo$ = of({ Currency: '810', Balance: 1000 });
    expect(form.AmountControl?.CurrentValue).toBe(5000);
    // The typed amount is protected for the first account only. After the switch, 5000 is cut to
    // the second account's balance, 700.
    form.setFormValue('SrcProduct', second);
    second.BalanceInfo$ = of({ Currency: '810', Balance: 700 });
    expect(form.AmountControl?.CurrentValue).toBe(700);
  });

  it('between two accounts can be turned round while it is new', () => {
    const [first, second] = twoAccounts();
    const form = new PlannedTransferFormModel();
    form.TransferType = TransferType.ToMyAccount;
    form.setSrcProducts([first, second]);
    form.initialize();
    form.setFormValue('TgtProduct', second);
    expect(form.SrcControl?.ListItems).toContain(second);
    // Taking the target as the source empties the target field and leaves only the first account
    // to choose there.
    form.setFormValue('SrcProduct', second);
    expect([form.TgtControl?.CurrentValue, form.TgtProducts]).toEqual([null, [first]]);
  });

  it('has not changed when its own source, a deposit of two numbers, comes only at a second try', () => {
    const [first, own] = twoAccounts();
    Object.assign(own, { ProductGroupType: ProductGroup.deposit, AccountNo: '00170058321' });
    const form = new PlannedTransferFormModel();
    Object.assign(form, { TemplateId: '7', TransferType: TransferType.ToAccount });
    const retry$ = of({ AllProducts: [first, own] });
    // The first offer lacks the template's own source, so `fromModel` cannot find '4082' yet. The
    // retry brings it, and selecting it then must not count as a change by the client.
    form.offerProducts({ AllProducts: [first], missing: { names: 'вклады', retry$ } });
    form.initialize();
    form.fromModel(Object.assign(new TransferRequestModel(), { SourceAccount: own.Number }));
    form.SrcControl?.Missing?.retry$.subscribe();
    expect([form.SrcControl?.CurrentValue, form.IsChange]).toEqual([own, false]);
  });

  it('can be saved with another account to pay from', async () => {
    const form = await load('303_');
    const [other] = form.SrcProducts.filter((one) => one !== form.SrcControl?.CurrentValue);
    form.setFormValue('SrcProduct', other);
    expect(form.IsChange).toBe(true);
  });

  it('is paid only after its save has been approved', async () => {
    const form = await load('303_');
    form.AmountControl?.setValue(120);
    // Set before submitting. The payment starts only after the save has delivered, so a declined
    // save means that no payment request is received.
    await cabinet.bank.next({ match: 'models/transfers server/saveTemplate', answer: 'declined' });
    await expect(firstValueFrom(manager().submit(form, 'edit_and_pay'))).rejects.toBeDefined();
    expect(await cabinet.bank.received('server/executeTransfer')).toBe(0);

    const paid = firstValueFrom(manager().submit(form, 'edit_and_pay'));
    await giveCode(cabinet);
    expect((await paid).IsConfirm).toBe(true);
    expect((await load('303_')).AmountControl?.CurrentValue).toBe(120);
  });

  it('sends a new card only once it has been taken, and its own again when that is declined', async () => {
    const form = await load('302_');
    const own = form.toModel().PAN;
    form.editTemplateCardNumber();
    form.setCard('4111111111111111');
    form.saveTemplateCardNumber();
    expect([form.toModel().PAN, form.IsChange]).toEqual(['4111111111111111', true]);

    // Declining after the new card has been taken restores the template's own number and mask, and
    // clears the change flag.
    form.declineTemplateCardNumber();
    expect([form.toModel().PAN, form.TgtControl?.CurrentValue, form.IsChange]).toEqual([
      own,
      '*7081',
      false,
    ]);
  });
});
