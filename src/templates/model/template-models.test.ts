import { NonAcceptModel } from './non-accept-model';
import { TemplateModel } from './template-model';
import { TemplateListEntry, TemplateSimpleModel } from './template-simple-model';
import { VendorTemplateModel } from './vendor-template-model';

describe('the entries of the lists of templates', () => {
  it.each<[TemplateListEntry['Properties'], object]>([
    [
      { TransferType: 'ToAccount', AccountNumber: '408171234' },
      { Type: 'transfer', MainAttribute: 'Счёт *1234', ImageType: 'operation-account' },
    ],
    [
      { TransferType: 'ToCard', PAN: '1', MaskedPAN: '22** 5678' },
      { Type: 'transfer', MainAttribute: 'Карта *5678' },
    ],
    [{ VendorAccount: '5' }, { Type: 'payment', TransferType: undefined }],
    [{ Comment: 45 as unknown as string }, { Comment: '45' }],
    [{ TransferType: 'PaymentOrder' }, { Type: 'payment-order', ImageType: 'payment-order' }],
    [
      { ScheduleAttributes: { Properties: { Warnings: [{}, { Pid: { Id: 'W' } }] } } },
      { IsSchedule: true, Warnings: ['W'], PlanModel: undefined },
    ],
  ])('%j', (Properties, template) =>
    expect(
      new TemplateModel(new TemplateSimpleModel({ Pid: { Id: '1_' }, Properties })),
    ).toMatchObject(template),
  );

  it('are skipped when they are empty', () => {
    expect(TemplateSimpleModel.prepareData([{}])).toBeUndefined();
    expect(VendorTemplateModel.prepareVXData({})).toEqual([]);
  });

  it("of a vendor have local days, numbers, and their bills' JSON as text", () => {
    const AttrValuesItem = [{ AttrValuesKey: 'SubPayment0', Value: [{ FIELDNAME: 'A' }] }];
    const PT = [
      {
        ID: '1',
        PaymentType: '0',
        ExpireDate: '20251231',
        NextPayment: '20250105',
        AttrValues: { AttrValuesItem },
      },
    ];
    expect(
      VendorTemplateModel.prepareVXData({ AGETPT: { PaymentTemplates: { PT } } }),
    ).toMatchObject([
      {
        AutoPaymentInfo: {
          PaymentType: 0,
          ExpireDate: new Date(2025, 11, 31),
          NextPayment: '05.01.2025',
        },
        VendorAttributes: [{ Name: 'SubPayment0', Value: '[{"FIELDNAME":"A"}]' }],
      },
    ]);
  });
});

it('an authorisation is known by its account and its code apart', () => {
  const entry = new NonAcceptModel({ PERSONAL_ACCOUNT: '12', RECIPIENT_CODE: '34' });
  expect([entry.is('12', 34), entry.is('123', 4)]).toEqual([true, false]);
});
