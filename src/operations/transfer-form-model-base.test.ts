import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { defer, of, Subject } from 'rxjs';
import { ProductBalance } from '@bank/core/products/product-balance';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { NavigateService } from './navigate.service';
import { OperationContextBase, OperationModelBase } from './operation-model';
import { SourceProduct, TransferFormModelBase } from './transfer-form-model-base';
import { TransferType } from './transfer-type';

function product(Id: string, fields: Partial<SourceProduct> = {}): SourceProduct {
  const TransactonType = new TransactionTypeModel({ OUTGOING: 1 });
  const usual = { Id, Number: `408${Id}`, Currency: '810', Status: 'open', TransactonType };
  return Object.assign(new ProductModel(), usual, fields);
}

function formOf(products: SourceProduct[], operation: OperationContextBase = {}, amount = '') {
  const form = new TransferFormModelBase(new OperationModelBase());
  form.TransferType = operation.TransferType;
  form.setSrcProducts(products);
  form.initialize(operation, {}, amount);
  return form;
}

const source = (form: TransferFormModelBase) => form.SrcControl?.CurrentValue?.Id;
const takes = (form: TransferFormModelBase, ...amounts: number[]) =>
  amounts.map((amount) => {
    form.setFormValue('Amount', amount);
    return form.Valid;
  });

describe('the form of a money operation', () => {
  const incoming = product('in', { TransactonType: new TransactionTypeModel({ INCOMING: 1 }) });

  it('starts from the primary product, else the first open one, of those that allow the operation', () => {
    const [closed, open] = [product('1', { Status: 'closed' }), product('2')];
    const primary = product('3', { Status: 'open:primary' });
    expect(source(formOf([closed, open, primary]))).toBe('3');
    expect(source(formOf([incoming, closed, open]))).toBe('2');
    expect(source(formOf([open, incoming], { TransferType: TransferType.Me2Me }))).toBe('in');
    const empty = formOf([]);
    expect([empty.SrcProductsError, empty.SrcControl?.Readonly, empty.Valid]).toEqual([
      true,
      true,
      false,
    ]);
  });

  it('takes a message as phones and documents write it, in signs that other banks take', () => {
    const form = formOf([product('1')], { TransferType: TransferType.ToCard });
    form.setFormValue('Message', '«Ёлка» — 2\u00a0билета\nи сок…');
    const message = form.MessageControl;
    expect([message?.CurrentValue, message?.errors]).toEqual(['"Ёлка" - 2 билета и сок...', null]);
    form.setFormValue('Message', 'Спасибо 🎉');
    expect(message?.errors).toEqual({
      pattern: { message: expect.stringContaining('русские и латинские буквы') },
    });
  });

  it.each<[OperationContextBase, number[]]>([
    [{ MinAmount: 0, MaxAmount: 1000 }, [0, 0.01, 1000, 1000.01]],
    [{ MinAmount: 10, MaxAmount: 20 }, [9.99, 10, 20, 20.01]],
    [
      { TransferType: TransferType.Me2Me, MinAmount: 10, MaxAmount: 20 },
      [0, 0.01, 600_000, 600_000.01],
    ],
  ])('bounds the amount of %j', (operation, amounts) => {
    const form = formOf([product('1'), incoming], operation);
    expect(takes(form, ...amounts)).toEqual([false, true, true, false]);
  });

  it('keeps the limit of pulled money, whatever the receiving account holds', () => {
    const empty = product('in', { TransactonType: incoming.TransactonType, Balance: 0 });
    const form = formOf([empty], { TransferType: TransferType.Me2Me });
    form.setAmountParams();
    expect(takes(form, 600_000, 600_000.01)).toEqual([true, false]);
  });

  it('hears of typing, quick amounts and Enter in its amount field', async () => {
    const form = formOf([product('1')]);
    const heard: unknown[] = [];
    form.updateTotalSum = (amount) => heard.push(amount);
    form.OnAmountEnter.subscribe(() => heard.push('Enter'));
    const fixture = TestBed.createComponent(AmountControl);
    fixture.componentRef.setInput('model', form.AmountControl);
    await fixture.whenStable();

    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    field.value = '12,5';
    field.dispatchEvent(new InputEvent('input'));
    fixture.nativeElement.querySelector('button').click();
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(heard).toEqual([12.5, 112.5, 'Enter']);
  });

  it("bounds the amount by the present source's balance, and by no former one's", () => {
    const late = new Subject<ProductBalance>();
    const poor = product('1');
    const form = formOf([poor, product('2', { BalanceInfo$: late }), product('3')], {
      MaxAmount: 1000,
    });
    form.setAmountParams();
    // As the picker does, once it is drawn.
    poor.BalanceInfo$ = of({ Balance: 500, Currency: '810' });
    expect(takes(form, 500, 500.01)).toEqual([true, false]);
    form.setFormValue('SrcProduct', '2');
    expect(form.Valid).toBe(true);
    late.next({ Balance: 0, Currency: '810' });
    expect(form.Valid).toBe(false);
    form.setFormValue('SrcProduct', '3');
    late.next({ Balance: 1, Currency: '810' });
    expect(takes(form, 1000, 1000.01)).toEqual([true, false]);
  });

  it.each<[string, number | undefined, boolean]>([
    ['stays valid when it is filled from the order that has taken its money', 1000, true],
    ['asks for a balance that has not come when its account is chosen again', undefined, false],
  ])('%s', (_, Balance, isValid) => {
    let balance = Balance;
    const BalanceInfo$ = defer(() => of({ Balance: balance, Currency: '810' }));
    const form = formOf([product('1', { Balance, BalanceInfo$ })], { MaxAmount: 5000 });
    form.setAmountParams();
    form.setFormValue('Amount', 600);
    balance = 400;
    form.fromModel(form.toModel());
    expect(form.Valid).toBe(isValid);
  });

  it.each([
    ['card', 'C-ACCOUNT'],
    ['deposit', 'D-ACCOUNT'],
    ['account', '408account'],
  ])('writes and finds a %s by its account', (id, SourceAccount) => {
    const form = formOf([
      product('first'),
      product('card', { ProductGroupType: ProductGroup.card, PrimaryAccountNumber: 'C-ACCOUNT' }),
      product('deposit', { ProductGroupType: ProductGroup.deposit, AccountNo: 'D-ACCOUNT' }),
      product('account'),
    ]);
    form.fromModel({ SourceAccount, Amount: '1 250,5' });
    expect(source(form)).toBe(id);
    expect(form.toModel()).toMatchObject({ SourceAccount, Amount: '1250.5', Currency: '810' });
  });

  it('prefers the very account to one whose number only contains it', () => {
    const form = formOf([product('12'), product('1')]);
    form.fromModel({ SourceAccount: '4081' });
    expect(source(form)).toBe('1');
  });

  it.each(['', undefined, '999'])('chooses no source for the account "%s"', (SourceAccount) => {
    const form = formOf([product('1')]);
    form.fromModel({ SourceAccount, Amount: '1' });
    expect([source(form), form.Valid]).toEqual([undefined, false]);
  });

  it.each([
    [TransferType.ToCard, 'Ёж №1 "a@b" \\', true],
    [TransferType.ToCard, '[1]', false],
    [TransferType.ToCard, 'я'.repeat(101), false],
    [TransferType.FastPaymentSystem, `[${'я'.repeat(138)}]`, true],
    [TransferType.FastPaymentSystem, 'я'.repeat(141), false],
  ])('judges a message of %s', (type, message, isValid) => {
    const form = formOf([product('1')], { TransferType: type }, '1');
    form.setFormValue('Message', message);
    expect(form.Valid).toBe(isValid);
  });

  it('takes source and amount from the address, and leaves the source open for a given target', () => {
    const navigation = TestBed.runInInjectionContext(() => new NavigateService());
    const enter = (params: object) => {
      const queryParams = { amount: '150', srcId: '2' };
      const snapshot = { fragment: 'edit', params, queryParams };
      navigation.setRouteParams({ snapshot } as unknown as ActivatedRoute, true);
    };
    enter({ templateId: '9', multiPayment: 'false' });
    expect([navigation.edit, navigation.isMultiPayment, navigation.TemplateId]).toEqual([
      true,
      false,
      '9',
    ]);
    // It has a source of its own.
    expect(navigation.QueryParams).toEqual({ amount: '150' });
    navigation.resetRouteParams();
    expect([navigation.IsTemplate, navigation.TemplateId]).toEqual([false, undefined]);

    enter({});
    const form = formOf([product('1'), product('2')]);
    form.setQueryParams(navigation.QueryParams);
    expect([source(form), form.AmountControl?.CurrentValue]).toEqual(['2', 150]);
    form.setQueryParams({ tgtId: '1', srcId: 'stranger' });
    expect(source(form)).toBeUndefined();

    navigation.templateTitle = 'Маме';
    TestBed.inject(SessionEnds).end('session');
    expect([navigation.QueryParams, navigation.templateTitle]).toEqual([{}, undefined]);
  });
});
