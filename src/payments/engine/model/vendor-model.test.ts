/*
 * Checks how service records become fields, vendors, steps and lists, by running the real models
 * on small records and comparing the parts that matter. The builders `fieldRecord` and
 * `vendorRecord` supply a complete record, and a test passes just what differs. Many expectations
 * pin edge cases, such as ties in order, broken masks and unknown types, so a change in the models
 * that breaks one alters what the client sees.
 */
import { MultiPaymentType } from '@bank/forms/model/sub-payment-control-model';
import { fieldRecord, vendorRecord } from '../testing/vendor-records';
import { MultiStepVendorModel } from './multi-step-vendor-model';
import { PaymentGroupListModel, PaymentTargetListModel } from './payment-list-models';
import { MultiStepVendorFieldModel, VendorFieldModel } from './vendor-field-model';
import { VendorItemModel } from './vendor-item-models';
import { VendorModel } from './vendor-model';
import { StepFieldRecord, VendorFieldRecord, VendorRecord } from './vendor-records';

describe("a vendor's field records", () => {
  // Reads one field named A with the given properties laid over the builder's. The first row below
  // shows what the builder gives by itself: a required, visible string.
  const read = (more: VendorFieldRecord['Properties']) =>
    VendorFieldModel.prepareData([fieldRecord('A', more)])[0];

  // Each row pairs the changed properties with the part of the field they decide; `toMatchObject`
  // ignores the rest. In the row with Period, `DontShow` lowers the display type to INPUT but
  // leaves `Visible` true. The last row has a rule that does not compile, and the whole mask goes
  // with it.
  it.each<[VendorFieldRecord['Properties'], object]>([
    [{}, { Type: 'STRING', DisplayType: 'MANDATORY', Visible: true }],
    [
      { Type: null, Required: false },
      { Type: 'STRING', DisplayType: 'INPUT', Visible: false },
    ],
    [
      { Type: 'Int', Direction: '1' },
      { Type: 'INTEGER', DisplayType: 'READ_ONLY', Visible: false },
    ],
    [
      { Type: 'Period', DontShow: true },
      { Type: 'DATE_RANGE', DisplayType: 'INPUT', Visible: true },
    ],
    [
      { Type: 'MaskList', ValuesToSelect: [{ label: 'Да', value: '1' }] },
      { SelectListItems: [{ Name: 'Да', Value: '1' }] },
    ],
    [
      { MaskOptions: { mask: '00', rules: { 0: '[0-9]' } } },
      { Mask: { mask: '00', rules: { 0: /[0-9]/ } } },
    ],
    [{ MaskOptions: { mask: '00', rules: { 0: '[0-' } } }, { Mask: undefined }],
  ])('%j', (record, field) => expect(read(record)).toMatchObject(field));

  // "Checkbox" is not a word of whole forms, and undefined is not null, which would have been read
  // as a string.
  it.each(['Checkbox', undefined])('the type %s fails the vendor', (Type) =>
    expect(() => read({ Type })).toThrow(
      expect.objectContaining({ ErrorText: `Неизвестный тип поля ${Type}`, ErrorCode: '' }),
    ),
  );

  // An empty `Max` must become undefined, not a limit of 0. The Memo row is required but lacks
  // `Visible`, so it is hidden and not mandatory.
  it.each<[Partial<StepFieldRecord>, object]>([
    [
      { Type: 'Input', Req: true, Visible: true, Min: '10', Max: '' },
      { DisplayType: 'MANDATORY', MinLength: 10, MaxLength: undefined },
    ],
    [
      { Type: 'Memo', Req: true, Print: true },
      { Type: 'LONG', DisplayType: 'INPUT', DontShow: true, DontTicket: false },
    ],
    [
      { Type: 'Select', DataType: 'List;Да=1;Нет=0=x;' },
      {
        SelectListItems: [
          { Name: 'Да', Value: '1' },
          { Name: 'Нет', Value: '0' },
        ],
      },
    ],
  ])('of a step: %j', (record, field) =>
    expect(
      MultiStepVendorFieldModel.prepareMultiStepData([{ ID: 'A', ...record }])[0],
    ).toMatchObject(field),
  );
});

describe('VendorModel', () => {
  // The tests below share these records. "hidden" has the lowest number but is not asked for,
  // "first" and "second" tie at 3, once as text and once as a number, and "meter" is optional but
  // belongs to parameter group 1.
  const form = [
    fieldRecord('hidden', { NPP: 1, DontShow: true }),
    fieldRecord('first', { NPP: '3' }),
    fieldRecord('second', { NPP: 3, Type: 'Int' }),
    fieldRecord('meter', { NPP: 10, Required: false, ParamGroup: '1' }),
  ];

  // Without `SumType` the bills count as debt, and an unknown word gives no kind. The short form
  // leaves out "hidden" and so has 3 fields; the whole form has all 4 and no kind.
  it.each([
    [{}, false, MultiPaymentType.POST_PAY, 3],
    [{ SumType: 'balance' }, false, MultiPaymentType.PRE_PAY, 3],
    [{ SumType: 'other' }, false, undefined, 3],
    [{}, true, undefined, 4],
  ])('of several bills with %j, whole form %s', (extras, wholeForm, kind, count) => {
    const vendor = new VendorModel(vendorRecord(form, { MrList: true }, extras), wholeForm);
    expect([vendor.MultiPaymentType, vendor.Fields.length]).toEqual([kind, count]);
  });

  it('finds the account field, the long texts, the requisites and the sum of a code', () => {
    const record = vendorRecord(form, { IsMultiStep: true }, { LONG_STRING: 'second' });
    // The record says that the form has steps, but without `VendorAttributes` that flag is not
    // read.
    expect(new VendorModel(record).IsSupportRequestRSTEP).toBe(false);
    const VendorAttributes = { BIK: '044', INN: '', Phone: '()' };
    // "second" wins the tie for the account, and being named in LONG_STRING outweighs its type
    // Int. The empty INN gets no row among the requisites, "()" is no phone number, and `SumSTrs`
    // is preferred to `Sum`.
    expect(
      new VendorModel({ ...record, VendorAttributes }, false, { Sum: '5', SumSTrs: '7' }),
    ).toMatchObject({
      AccountFieldName: 'second',
      Fields: [{}, {}, { Type: 'LONG' }, {}],
      VendorRequisites: [{ text: 'БИК банка получателя', value: ['044'] }],
      Phone: undefined,
      SumFromQr: '7',
      IsSupportRequestRSTEP: true,
    });
  });

  it('reads a lone field that comes without its list', () => {
    const record = { ...vendorRecord([]), FormConstructor: fieldRecord('LS') };
    expect(new VendorModel(record)).toMatchObject({ AccountFieldName: 'LS', Fields: [{}] });
  });

  // The reply has neither `Pid` nor `Properties`, and the constructor throws before it reads
  // anything from it.
  it('fails on what is no vendor', () =>
    expect(() => new VendorModel({ Error: '2' } as unknown as VendorRecord)).toThrow());

  it('keeps a step that comes again once, and is not changed by one that cannot be read', () => {
    // A step with a single field, whose visibility and type the test varies.
    const step = (Step: string, Visible: boolean, Type = 'Input') => ({
      Id: Step,
      Step,
      FormConstructor: [{ ID: 'A', Type, Visible }],
    });
    const steps = new MultiStepVendorModel(step('1', true), new VendorModel(vendorRecord([])));
    // Step 2 comes twice, the second time with its field hidden. The list must hold it once, in
    // its later state, with `SkipStep` true.
    steps.prepareNewStepData(step('2', true)).prepareNewStepData(step('2', false));
    // "Radio" is not among the types of steps, so reading the fields throws, and the current step
    // must still be 2 afterwards.
    expect(() => steps.setData(step('3', true, 'Radio'))).toThrow();
    expect(steps).toMatchObject({
      CurrentStep: '2',
      VendorName: 'Водоканал',
      MultiStepFieldsList: [{ SkipStep: false }, { SkipStep: true }],
    });
  });
});

describe('lists of vendors', () => {
  // The name repeats the id, so one string serves both for searching and for telling items apart.
  const item = (Id: string, Order?: number | string, Rang?: number) =>
    new VendorItemModel({ Pid: { Id }, Properties: { Name_RU: Id, Order, Rang } });

  it('are ordered by number, then by rank, the unplaced last', () => {
    const list = new PaymentTargetListModel([
      item('none'),
      item('ten', '10'),
      item('b', '9', 5),
      item('a', 9, 2),
    ]);
    // The two nines come first, rank 2 before rank 5. Then comes "10", compared as a number, and
    // last the item without an order.
    expect(list.PaymentTargets.map(({ Id }) => Id)).toEqual(['a', 'b', 'ten', 'none']);
  });

  it('are shown also when the service has no name for one of them', () => {
    // The cast lets a null past the type, as a service may send it whatever the type says.
    const Properties = { Name_RU: null as never };
    const nameless = new VendorItemModel({ Pid: { Id: 'x' }, Properties });
    expect(new PaymentTargetListModel([item('a'), nameless]).PaymentTargets).toHaveLength(2);
  });

  it.each([
    [['a'], true],
    [['a', 'Direct||smart_city'], true],
    [['a', 'b'], false],
    [['a', 'b', 'Direct||smart_city'], false],
  ])('%j has only one vendor: %s', (ids, isOne) =>
    expect(new PaymentTargetListModel(ids.map((id) => item(id))).HasOnlyOneVendor).toBe(isOne),
  );

  it('are shown a page at a time, and searched in any case', () => {
    // 17 items are one more than the first page of 16 holds.
    const list = new PaymentGroupListModel(
      Array.from({ length: 17 }, (_, at) => item(`ГАЗ ${at}`)),
    );
    const shown = () => [list.PaymentGroups.length, list.IsShowMore];
    expect(shown()).toEqual([16, true]);
    list.showMore();
    expect(shown()).toEqual([17, false]);
    list.searchGroup('аз 1');
    // "аз 1" is found in ГАЗ 1 and in ГАЗ 10 to ГАЗ 16, which makes 8. They fit on one page, so
    // there is no more to show.
    expect(shown()).toEqual([8, false]);
  });
});
