import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, Subject } from 'rxjs';
import { Suggestions } from '@bank/core/lookups/dadata.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { HistoryService } from '@bank/history/history.service';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { ProductListModel } from '@bank/products/model/product-list-model';
import { ProductService } from '@bank/products/product.service';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import {
  PaymentOrderFieldAttribute,
  PaymentOrderFieldsModel,
} from './model/payment-order-fields-model';
import { PaymentOrderNewFormModel } from './model/payment-order-new-form-model';
import { PartyDetails } from './model/payment-order-records';
import { PaymentOrderService } from './payment-order.service';
import { PaymentOrderNewFormManagerService } from './payment-order-new-form-manager.service';

const FIELDS = 'models/lyvPaymentService server/GetPaymentOrderFields';
const SUGGESTED_BANKS = '/suggestions/api/4_1/rs/suggest/bank';
const BEREG = '044599708';
const MERCHANT = '044599707';
const COMPANY = '40802810100000019527';
const SHOP = '40702810400000011843';
const TREASURY = '017003944';
const PERSON = '40817810600000042581';
const TAXES = '03100649000000018500';
const CUSTOMS = '011117955';
const DUTIES = '03100643000000012400';
/** Of the two that the customs' bank has. */
const SECOND_ACCOUNT = '40102810845370000017';

describe('a payment by bank details', () => {
  const bank = new StandInBank();
  let form: PaymentOrderNewFormModel;

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideUiKit()] });
    await bank.signIn('demo');
    form = new PaymentOrderNewFormModel();
  });
  afterEach(() => form.destroy$.next());

  const manager = () => TestBed.inject(PaymentOrderNewFormManagerService);
  const open = () => firstValueFrom(manager().initializeModel(form));
  const until = (holds: () => void) => vi.waitFor(holds, { timeout: 10_000, interval: 20 });
  const asked = () => bank.received('server/GetPaymentOrderFields');
  const read = (...names: string[]) => names.map((name) => form.getFormValue<unknown>(name));

  /** As the client does: typed, looked up and taken. */
  function type(name: string, text: string): void {
    const control = form.getControl(name);
    control?.Control.markAsDirty();
    control?.setValue(text);
    if (control instanceof Autocomplete) control.onChageQuery.next(text);
  }
  async function payTo(bic: string, account: string, direction: string): Promise<void> {
    type('Bik', bic);
    type('BeneficiaryAccNumber', account);
    await until(() => expect([form.paymentDirection, form.loading]).toEqual([direction, false]));
  }
  /** From now on the bank wants these fields, whatever it is told. */
  function want(
    paymentAttributesOut: PaymentOrderFieldAttribute[],
    paymentDirection = 'LEGAL',
  ): void {
    const answer = new PaymentOrderFieldsModel({ paymentDirection, paymentAttributesOut });
    const orders = TestBed.inject(PaymentOrderService);
    vi.spyOn(orders, 'getPaymentOrderFields').mockReturnValue(of(answer));
  }
  /** Long enough for every reaction of the form. */
  const rest = () => new Promise((resolve) => setTimeout(resolve, 600));

  it('puts no other account in the place of one that can make no such payment', async () => {
    await open();
    expect(read('SrcProduct')[0]).toBeTruthy();
    form.setQueryParams({ srcId: 'dollars' });
    expect(read('SrcProduct')[0]).toBeFalsy();
  });

  it('says in the field itself that there is no account to pay from', async () => {
    const none = of(new ProductListModel());
    vi.spyOn(TestBed.inject(ProductService), 'getListForOperation').mockReturnValue(none);
    await open();
    expect(form.getControl('SrcProduct')?.Hint).toBe('Нет счетов для списания');
  });

  it('asks for its fields once they are decided, and not again for an unchanged answer', async () => {
    await open();
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    await rest();
    expect(await asked()).toBe(2);
    form.setFormValue('Amount', 500);
    await rest();
    expect([await asked(), ...read('Comment')]).toEqual([2, 'Перевод собственных средств']);
    expect(form.isSettled).toBe(true);
  });

  it('forgets the recipient with their account, and pays nobody until the bank has answered', async () => {
    await open();
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    type('Addressee', 'Сорокин Андрей');
    await bank.next({ match: FIELDS, answer: 'late', ms: 500 });
    type('Bik', TREASURY);
    expect(read('BankName', 'CorrAccNumber')).toEqual(['', '']);
    type('BeneficiaryAccNumber', TAXES);
    await until(() => expect(form.paymentDirection).toBe('NO_DIRECTION'));
    expect(form.isSettled).toBe(false);
    await until(() => expect(form.paymentDirection).toBe('TAX_CUSTOM'));
    expect(read('Addressee', 'Comment').filter(Boolean)).toEqual([]);
  });

  it('cannot be paid after a failed answer, which another try mends', async () => {
    const showError = vi.spyOn(TestBed.inject(ModalService), 'showError');
    await open();
    await bank.next({ match: FIELDS, answer: 'declined', errorCode: '204' });
    await bank.next({ match: FIELDS, answer: 'fail', errorText: 'Сбой' });
    type('Bik', BEREG);
    type('BeneficiaryAccNumber', PERSON);
    await until(() => expect([form.loading, form.isFieldSetMissing]).toEqual([false, true]));
    expect(form.isSettled).toBe(false);
    form.askForFields();
    await rest();
    form.askForFields();
    await until(() => expect(form.paymentDirection).toBe('INDIVIDUAL'));
    expect(showError).toHaveBeenCalled();
  });

  it('tells a BIK that nobody has from one that could not be looked up', async () => {
    await open();
    type('Bik', '040000000');
    const errors = () => form.getControl('Bik')?.Control.errors;
    const message = 'Проверьте правильность введённых данных';
    await until(() => expect(errors()).toEqual({ Bik: { message } }));
    await bank.next({ match: SUGGESTED_BANKS, answer: 'fail' });
    type('Bik', BEREG);
    await until(() => expect([form.isDNHaveCorrAcc, errors()]).toEqual([true, null]));
    type('Bik', '');
    expect(errors()).toEqual({ Bik: { message: 'Поле обязательно для заполнения' } });
  });

  it("holds the recipient's account against the bank's own anew when that is entered", async () => {
    await open();
    await bank.next({ match: SUGGESTED_BANKS, answer: 'fail' });
    type('Bik', '044525000');
    await until(() => expect(form.isDNHaveCorrAcc).toBe(true));
    type('BeneficiaryAccNumber', '40101810800000010041');
    const isWrong = () => form.getControl('BeneficiaryAccNumber')?.Control.invalid;
    expect(isWrong()).toBe(true);
    form.setFormValue('CorrAccNumber', '0');
    expect(isWrong()).toBe(false);
  });

  it("gives the recipient's name back when a payment to oneself is called off", async () => {
    await open();
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    type('Addressee', 'Сорокин Андрей');
    form.setFormValue('Me2Me', true);
    expect(read('Addressee')).not.toEqual(['Сорокин Андрей']);
    form.setFormValue('Me2Me', false);
    expect(read('Addressee')).toEqual(['Сорокин Андрей']);
  });

  it('names the client above a template once its money goes to themselves', async () => {
    form.InitializedWithTemplate = true;
    await open();
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    form.setFormValue('Me2Me', true);
    expect(form.headerModel?.title).toBe('Соколова Мария Андреевна');
  });

  it("replaces the recipient's name with the INN, but never one that the client has typed", async () => {
    await open();
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    type('InnRecipient', '780411952781');
    await rest();
    const name = form.getControl('Addressee');
    name?.setValue('ИП Первый');
    name?.Control.markAsPristine();
    type('InnRecipient', '771503486128');
    expect(read('Addressee')).toEqual(['']);
    type('Addressee', 'ИП Второй');
    type('InnRecipient', '500100732259');
    expect(read('Addressee')).toEqual(['ИП Второй']);
  });

  it('puts no name of the former INN beside one that was entered while the bank was looking', async () => {
    await open();
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    type('Comment', 'Аренда');
    await bank.next({ match: FIELDS, answer: 'late', ms: 1500 });
    // Entered before it was looked up: the name comes with the bank's answer.
    form.setFormValue('InnRecipient', '780411952775');
    await rest();
    expect(form.loading).toBe(true);
    type('InnRecipient', '500100732259');
    await until(() => expect(form.loading).toBe(false));
    expect(read('Addressee', 'Kpp').filter(Boolean)).toEqual([]);
  });

  it('names nobody of an account that was corrected twice while the bank was looking', async () => {
    await open();
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    type('Comment', 'Аренда');
    await bank.next({ match: FIELDS, answer: 'late', ms: 2000 });
    form.setFormValue('InnRecipient', '780411952775');
    await until(() => expect(form.loading).toBe(true));
    type('Bik', BEREG);
    type('BeneficiaryAccNumber', PERSON);
    await until(() => expect(form.paymentDirection).toBe('NO_DIRECTION'));
    type('BeneficiaryAccNumber', SHOP.slice(0, -1));
    // The answer is still about the entrepreneur.
    await until(() => expect(read('Addressee')[0]).toBeTruthy());
    await payTo(BEREG, SHOP, 'LEGAL');
    expect(read('InnRecipient', 'Addressee')).toEqual(['', '']);
  });

  it('names nobody whose INN is found only when the money goes to another account', async () => {
    const found = new Subject<Suggestions<PartyDetails>>();
    vi.spyOn(TestBed.inject(PaymentOrderService), 'getInnListDadata').mockReturnValue(found);
    await open();
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    type('InnRecipient', '780411952775');
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    found.next({ suggestions: [{ value: 'ИП Лебедев', data: { inn: '780411952775' } }] });
    expect(read('Addressee')[0]).toBeFalsy();
  });

  it('wants no KPP of an entrepreneur, also when the bank asks for one with its next answer', async () => {
    want([
      { id: 'InnRecipient', keyboard: 'autocomplete', required: true, important: true },
      { id: 'Kpp', keyboard: 'text', required: true },
    ]);
    await open();
    form.setFormValue('InnRecipient', '780411952781');
    expect(form.isValid).toBe(true);
    await firstValueFrom(manager().initOperation(form));
    expect(form.isValid).toBe(true);
  });

  it('asks anew about a value that the bank has refused when the client mends another one', async () => {
    const orders = TestBed.inject(PaymentOrderService);
    vi.spyOn(orders, 'getPaymentOrderFields').mockImplementation((asked) => {
      const isWrong = asked.some(({ value }) => value === '7707401553');
      const error = isWrong ? 'Получатель не выставлял такой УИН' : null;
      const paymentAttributesOut = [
        { id: 'BeneficiaryAccNumber', keyboard: 'text', direction: true },
        { id: 'InnRecipient', keyboard: 'autocomplete', important: true },
        { id: 'Uin', keyboard: 'text', important: true, error },
      ];
      return of(new PaymentOrderFieldsModel({ paymentDirection: 'LEGAL', paymentAttributesOut }));
    });
    await open();
    form.setFormValue('BeneficiaryAccNumber', TAXES);
    form.setFormValue('InnRecipient', '7707401553');
    form.setFormValue('Uin', '07301234567890123456');
    await until(() => expect(form.getControl('Uin')?.errors).toHaveProperty('refused'));
    form.setFormValue('InnRecipient', '2901103661');
    await until(() => expect([form.isValid, form.isSettled]).toEqual([true, true]));
  });

  it('lets a scanned bill be paid whose BIK was wrong, and not the account that the bank refused', async () => {
    form.qrText = `ST00012|Name=Сорокин Андрей|PersonalAcc=${PERSON}|BIC=${MERCHANT}|Purpose=Подарок`;
    await open();
    await until(() => expect(form.bik).toBe(MERCHANT));
    const errors = () => form.getControl('BeneficiaryAccNumber')?.errors;
    expect(errors()).toHaveProperty('refused');
    type('Bik', BEREG);
    await until(() => expect([errors(), form.isSettled]).toEqual([null, true]));
  });

  it('pays no recipient whom the bank has refused before it has been asked again', async () => {
    const orders = TestBed.inject(PaymentOrderService);
    const ask = vi.spyOn(orders, 'getPaymentOrderFields').mockImplementation((asked) => {
      const error = asked.some(({ value }) => value === 'Ромашка') ? 'Счет закрыт' : null;
      const paymentAttributesOut = [
        { id: 'BeneficiaryAccNumber', keyboard: 'text', direction: true },
        { id: 'Oktmo', keyboard: 'autocomplete', important: true },
        { id: 'Addressee', keyboard: 'text', important: true, error },
      ];
      return of(new PaymentOrderFieldsModel({ paymentDirection: 'LEGAL', paymentAttributesOut }));
    });
    await open();
    form.setFormValue('BeneficiaryAccNumber', TAXES);
    form.setFormValue('Oktmo', '45348000');
    form.setFormValue('Addressee', 'Ромашка');
    await until(() => expect(form.getControl('Addressee')?.errors).toHaveProperty('refused'));
    await rest();
    ask.mockClear();
    form.setFormValue('Oktmo', '45349000');
    await until(() => expect(ask).toHaveBeenCalledOnce());
    await until(() => expect([form.loading, form.isValid]).toEqual([false, false]));
  });

  it('asks once about an account for which the bank names no direction', async () => {
    want([{ id: 'BeneficiaryAccNumber', keyboard: 'text', direction: true }], '');
    await open();
    form.setFormValue('BeneficiaryAccNumber', PERSON);
    await rest();
    await rest();
    const { getPaymentOrderFields } = TestBed.inject(PaymentOrderService);
    expect(getPaymentOrderFields).toHaveBeenCalledTimes(2);
    expect(form.isSettled).toBe(false);
  });

  it('leaves a purpose that the bank itself has named', async () => {
    const Comment = 'Перевод собственных средств';
    want(
      [{ id: 'Comment', keyboard: 'autocomplete', defaultvalue: Comment }],
      'INTRABANK_TRANSFERS',
    );
    await open();
    expect(read('Comment')).toEqual([Comment]);
  });

  it('takes a UIN in groups, as receipts write it', async () => {
    want([{ id: 'Uin', keyboard: 'text' }]);
    await open();
    form.setFormValue('Uin', '1882 2300 2300 0012 3456');
    expect(read('Uin')).toEqual(['18822300230000123456']);
  });

  it("offers the bank's dictionaries in a list that the bank has left empty", async () => {
    want([
      { id: 'Nds', keyboard: 'select', options: [] },
      { id: 'Ground', keyboard: 'select', options: [] },
    ]);
    await open();
    const offered = ['Nds', 'Ground'].map(
      (name) => form.getControl<SelectControlModel>(name)?.ListItems.length,
    );
    expect(offered.every(Boolean)).toBe(true);
  });

  const fromHistory = async (past: object): Promise<void> => {
    const operation = Object.assign(new OperationDetailsModel(), past);
    vi.spyOn(TestBed.inject(HistoryService), 'getById').mockReturnValue(of(operation));
    await firstValueFrom(manager().initializeModelWithHistory(form));
  };

  it.each([
    [
      'a past order',
      () => fromHistory({ FIELD_14: CUSTOMS, FIELD_15: SECOND_ACCOUNT, FIELD_17: DUTIES }),
    ],
    [
      'a scanned bill',
      async () => {
        form.qrText = `ST00012|Name=Таможня|PersonalAcc=${DUTIES}|BIC=${CUSTOMS}|CorrespAcc=${SECOND_ACCOUNT}`;
        await open();
      },
    ],
  ])("pays to the one of a bank's accounts that %s names", async (_, begin) => {
    await begin();
    await until(() => expect(form.bik).toBe(CUSTOMS));
    expect(read('CorrAccNumber')).toEqual([SECOND_ACCOUNT]);
    // The client looks into the field, and takes the same bank once more.
    const bik = form.getControl<Autocomplete>('Bik');
    const [same] = bik?.items ?? [];
    bik?.itemSelectedEvent(same);
    expect(read('CorrAccNumber')).toEqual([SECOND_ACCOUNT]);
  });

  it("puts one of the bank's own accounts in the place of a past order's that it has closed", async () => {
    await fromHistory({ FIELD_14: CUSTOMS, FIELD_15: '40101810000000010017', FIELD_17: DUTIES });
    await until(() => expect(form.bik).toBe(CUSTOMS));
    expect(read('CorrAccNumber')).toEqual(['40102810545370000003']);
  });

  it('keeps no account of a bank picked by its name when the client goes back to the former BIK', async () => {
    await open();
    type('Bik', CUSTOMS);
    await until(() => expect(form.bik).toBe(CUSTOMS));
    form.setBank({ Bic: BEREG, Name: 'Банк «Берег»', Account: '30101810000000000708' });
    form.setFormValue('Bik', CUSTOMS);
    expect(read('CorrAccNumber')).toEqual(['']);
  });

  it('keeps what is paid for, and nothing of whom, when a repeated order goes to another account', async () => {
    await fromHistory({
      Amount: 1500,
      SourceAccount: '40817810300174064417',
      FIELD_14: MERCHANT,
      FIELD_16: 'ИП Карпов',
      FIELD_17: COMPANY,
      FIELD_24: 'Аренда',
      FIELD_61: '780411952781',
      FIELD_482: '1',
      NDS_PERCENTAGE: '20',
      PAYMENT_DIRECTION: 'INDIVIDUAL_ENTREPRENEUR',
    });
    const isReady = (direction: string) =>
      until(() => expect([form.paymentDirection, form.loading]).toEqual([direction, false]));
    await isReady('INDIVIDUAL_ENTREPRENEUR');
    await rest();
    expect(read('Addressee', 'Comment', 'WithNds')).toEqual(['ИП Карпов', 'Аренда', true]);
    type('Comment', 'Ремонт');
    form.setFormValue('WithNds', false);

    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    await rest();
    expect(read('Me2Me', 'Addressee', 'Comment').map((value) => value || '')).toEqual([
      '',
      '',
      'Ремонт',
    ]);
    expect(form.getControl('Addressee')?.Readonly).toBeFalsy();

    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    await rest();
    expect(read('InnRecipient', 'Comment', 'WithNds').map((value) => value || '')).toEqual([
      '',
      'Ремонт',
      '',
    ]);
  });

  it('goes on as soon as the client has chosen a source for an order whose account is closed', async () => {
    await fromHistory({
      Amount: 1500,
      SourceAccount: '40817810900000000001',
      FIELD_14: BEREG,
      FIELD_16: 'Сорокин Андрей',
      FIELD_17: PERSON,
      FIELD_24: 'Возврат долга',
      PAYMENT_DIRECTION: 'INDIVIDUAL',
    });
    await until(() => expect(read('CorrAccNumber')[0]).toBeTruthy());
    await rest();
    expect(form.paymentDirection).toBe('');
    form.setFormValue('SrcProduct', form.SrcProducts[0]);
    await until(() => expect([form.paymentDirection, form.loading]).toEqual(['INDIVIDUAL', false]));
    expect(read('Addressee', 'Comment')).toEqual(['Сорокин Андрей', 'Возврат долга']);
  });

  it('keeps a purpose and a tax that the client has entered when the account is corrected', async () => {
    await open();
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    type('Comment', 'Ремонт');
    form.setFormValue('WithNds', true);
    form.setFormValue('Nds', '20');
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    await rest();
    expect(read('Comment', 'WithNds', 'Nds')).toEqual(['Ремонт', true, '20']);
  });

  it('gives the rate of a tax back that was switched off by mistake', async () => {
    await open();
    await payTo(MERCHANT, COMPANY, 'INDIVIDUAL_ENTREPRENEUR');
    form.setFormValue('WithNds', true);
    form.setFormValue('Nds', '20');
    form.setFormValue('WithNds', false);
    expect(read('Nds')).toEqual(['0']);
    form.setFormValue('WithNds', true);
    expect(read('Nds')).toEqual(['20']);
  });

  it('tells the bank of an emptied field as an empty text', () => {
    const paymentAttributesOut = [
      { id: 'InnRecipient', keyboard: 'autocomplete', important: true },
    ];
    form.initialize(new PaymentOrderFieldsModel({ paymentAttributesOut }));
    // As the field does when the client has deleted its text.
    form.setFormValue('InnRecipient', null);
    expect(form.takeQuestion()).toEqual([{ id: 'InnRecipient', value: '' }]);
  });

  it('tells the bank of a payment that it has called free', () => {
    const marks = ['false', 'true'].map((free) => {
      form.initialize(new PaymentOrderFieldsModel({ free }));
      return form.toModel().FIELD_482;
    });
    expect(marks).toEqual(['0', '1']);
  });

  it('takes the word "false" for a switch that is off, and names the tax itself', () => {
    const set = (defaultvalue?: string) =>
      new PaymentOrderFieldsModel({
        paymentAttributesOut: [{ id: 'WithNds', keyboard: 'switch', defaultvalue }],
      });
    form.initialize(set());
    const switched = ['true', 'false', '1', '0'].map((value) => {
      form.initialize(set(value));
      return read('WithNds')[0];
    });
    expect(switched).toEqual([true, false, true, false]);
    expect(form.getControl('WithNds')?.Label).toBe('НДС');
  });

  it('leaves the recipient of a scanned bill with its account', async () => {
    form.qrText = `ST00012|Name=ИП Карпов|PersonalAcc=${COMPANY}|BIC=${MERCHANT}|PayeeINN=780411952781|Purpose=Аренда|Sum=150000`;
    await open();
    await rest();
    expect(read('Addressee', 'Comment')).toEqual(['ИП Карпов', 'Аренда']);
    await payTo(BEREG, PERSON, 'INDIVIDUAL');
    expect(read('Addressee')[0]).toBeFalsy();
    expect(read('Comment')).toEqual(['Аренда']);
  });

  it('says at once what is wrong with a scanned bill', async () => {
    form.qrText = `ST00012|Name=ФНС|PersonalAcc=${TAXES}|BIC=${TREASURY}|PayeeINN=7707401553|UIN=18201234567890123456`;
    await open();
    const uin = form.getControl('Uin')?.Control;
    const message = 'По этому УИН можно заплатить только в личном кабинете налогоплательщика';
    expect([uin?.errors, uin?.touched]).toEqual([{ refused: { message } }, true]);
  });

  it("gives a tax's document back when a ground without one is called off", async () => {
    await open();
    await payTo(TREASURY, TAXES, 'TAX_CUSTOM');
    form.setFormValue('Ground', 'ТР');
    type('taxDocNumber', '15');
    type('taxDocDate', '05.03.2026');
    const documentWith = (ground: string) => {
      form.setFormValue('Ground', ground);
      return read('taxDocNumber', 'taxDocDate');
    };
    expect(documentWith('ЗД')).toEqual(['0', '0']);
    expect(documentWith('ТП')).toEqual(['0', '05.03.2026']);
    expect(documentWith('ТР')).toEqual(['15', '05.03.2026']);
    type('taxDocNumber', '0');
    expect(documentWith('АП')).toEqual(['0', '05.03.2026']);
    type('taxDocNumber', '');
    expect(documentWith('ТП')).toEqual(['0', '05.03.2026']);
    expect(documentWith('ТР')).toEqual(['', '05.03.2026']);
  });

  it("keeps a scanned tax's document when its ground is drawn, and fills only what is missing", async () => {
    form.qrText = 'ST00012|Name=ФНС';
    want([
      {
        id: 'Ground',
        keyboard: 'select',
        defaultvalue: 'ЗД',
        options: ['ЗД', 'ТП'].map((Value) => ({ Value, Name: Value })),
      },
      { id: 'taxDocNumber', keyboard: 'text', defaultvalue: 'ТР15' },
      { id: 'taxDocDate', keyboard: 'text' },
    ]);
    await open();
    // The first is what the list of grounds does when it is drawn.
    for (const ground of ['ЗД', 'ТП', 'ЗД']) {
      form.setFormValue('Ground', ground);
      expect(read('taxDocNumber')).toEqual([ground === 'ЗД' ? 'ТР15' : '0']);
    }
    expect(read('taxDocDate')).toEqual(['0']);
  });

  it('repeats a tax as it was paid, and fills nothing again that the client has emptied', async () => {
    const past = {
      Amount: '1500',
      SourceAccount: '40817810300174064417',
      FIELD_14: TREASURY,
      FIELD_16: 'Казначейство России (ФНС России)',
      FIELD_17: TAXES,
      FIELD_22: '07301234567890123456',
      FIELD_24: 'Налог на имущество',
      FIELD_60: '0',
      FIELD_61: '7707401553',
      FIELD_101: '13',
      FIELD_103: '770801001',
      FIELD_104: '18210601020041000110',
      FIELD_105: '45348000',
      FIELD_106: 'ТП',
      FIELD_107: 'ГД.00.2025',
      FIELD_108: 'ТР;15',
      FIELD_109: '05.03.2026',
    };
    await fromHistory({ ...past, Amount: 1500 });
    await until(() => expect([form.paymentDirection, form.loading]).toEqual(['TAX_CUSTOM', false]));
    await rest();
    // As the list of grounds does when it is drawn.
    form.setFormValue('Ground', past.FIELD_106);
    expect(form.toModel()).toMatchObject({
      ...past,
      FIELD_107_ROLE: 'TAX_PERIOD',
      FIELD_108_ROLE: 'TAX_DOC_NUM',
    });
    expect(form.isFilledForm && form.isValid && form.isSettled).toBe(true);

    type('Uin', '0');
    await rest();
    expect(read('Uin')).toEqual(['0']);

    type('taxPeriod', 'ГД.00.2024');
    type('Bik', CUSTOMS);
    type('BeneficiaryAccNumber', DUTIES);
    await rest();
    await until(() => expect([form.paymentDirection, form.loading]).toEqual(['TAX_CUSTOM', false]));
    const kept = { Ground: 'ТП', Oktmo: '45348000', taxPeriod: 'ГД.00.2024', taxDocType: 'ТР' };
    expect(read(...Object.keys(kept))).toEqual(Object.values(kept));
    expect(read('Kbk', 'Uin', 'InnRecipient').filter(Boolean)).toEqual([]);
  });

  it("reads the day of a tax receipt's document, and leaves out a number that is too long for it", async () => {
    await fromHistory({
      SourceAccount: '40817810300174064417',
      FIELD_14: TREASURY,
      FIELD_17: TAXES,
      FIELD_108: '18201234567890123456',
      FIELD_109: '2026-12-01T09:30:00.000Z',
    });
    await until(() => expect(read('taxDocDate')).toEqual(['01.12.2026']));
    expect(read('taxDocNumber')).toEqual(['0']);
  });
});
