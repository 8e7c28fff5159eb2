import type {
  VendorFieldRecord,
  VendorGroupRecord,
  VendorRecord,
} from '@bank/payments/engine/model/vendor-records';
import { accountNumber, bank } from '../../books/numbers.ts';
import { groupOf, groups, UNIVERSAL_VENDOR, vendors } from './catalogue.ts';
import {
  type Field,
  fingerprint,
  type Group,
  idOf,
  limitsOf,
  type Values,
  type Vendor,
} from './vendor.ts';

const shades = ['#0077bd', '#12925d', '#d9730d', '#6254be', '#0b8f9c', '#c43d5a', '#3f5fc4'];

export const colourOf = (vendor: Vendor) => shades[vendors.indexOf(vendor) % shades.length];

export function requisitesOf({ code, name }: Vendor) {
  const own = String(fingerprint(code)).padStart(8, '0');
  const inn = `77${own.slice(1)}`;
  const sum = [2, 4, 10, 3, 5, 9, 4, 6, 8].reduce((all, weight, at) => all + weight * +inn[at], 0);
  return {
    Legal_SName: name.includes('«') ? `ООО ${name}` : name,
    Bank: bank.name,
    BIK: bank.bic,
    KC: bank.correspondentAccount,
    Pay_Acc: accountNumber('40702', '810', `000${own}`),
    INN: inn + ((sum % 11) % 10),
    KPP: '770101001',
    Address: `г. Москва, ул. Расчётная, д. ${(fingerprint(code) % 40) + 1}`,
    ExtraInfo: 'Платёж поступит получателю не позднее следующего рабочего дня',
    Phone: '()',
  };
}

export const groupRecord = (group: Group): VendorGroupRecord => ({
  Pid: { Id: idOf(group.code) },
  Properties: {
    Name_RU: group.name,
    IconPathDirect: `/icons/${group.code}.svg`,
    Order: groups.indexOf(group) + 1,
    Rang: 1,
  },
});

/** A vendor in a list. The groups within its own come first. */
export function listRecord(vendor: Vendor): VendorRecord {
  const group = groupOf(vendor);
  const [least, most] = limitsOf(vendor);
  return {
    Pid: { Id: idOf(vendor.code) },
    Properties: {
      Name_RU: vendor.name,
      Senior: idOf(group.code),
      SeniorName_RU: group.name,
      IconPathDirect: `/icons/${vendor.code}.svg`,
      Order: String(100 + vendors.indexOf(vendor)),
      Rang: 1,
      MrList: Boolean(vendor.bills),
      IsMultiStep: Boolean(vendor.steps),
      MCC: group.mcc,
      MinSumma: String(least),
      MaxSumma: String(most),
    },
  };
}

/** A vendor with its form; `code` is a scanned payment code, which fills what it can. */
export function wholeRecord(vendor: Vendor, code: Values = {}): VendorRecord {
  const sum: Field = { name: 'SumSTrs', title: 'Сумма', role: 'asked' };
  const service: Field = { name: 'SERVICE', title: 'Услуга', role: 'told' };
  const fields = [...vendor.fields, vendor.bills ? service : sum];
  return {
    ...listRecord(vendor),
    ExtraInfo: { DictStatus: vendor.debt || vendor.bills?.kind === 'debt' ? 1 : 0 },
    ExtraProperties: Object.entries(extraProperties(vendor)).map(([Code, Value]) => {
      return { Code, Name: Code, Value };
    }),
    VendorAttributes: vendor.code === UNIVERSAL_VENDOR ? { Legal_SName: '' } : requisitesOf(vendor),
    FormConstructor: fields.map((field, index) => fieldRecord(field, index, code)),
  };
}

function extraProperties(vendor: Vendor): Values {
  const { bills, fields, properties } = vendor;
  return {
    ...properties,
    color: colourOf(vendor),
    ...(vendor.code === UNIVERSAL_VENDOR && { Common: 'true' }),
    ...(bills && {
      SumType: bills.kind,
      ServiceName: 'SERVICE',
      PersonalAccount: fields[0].name,
      UniqueParam: 'SERVICE_ID',
      SecondHeaderField: bills.kind === 'debt' ? 'Адрес' : 'Ученик',
    }),
  };
}

const fieldRecord = (field: Field, index: number, code: Values): VendorFieldRecord => ({
  Pid: { Name: field.name },
  Properties: {
    Title: field.title,
    Comment: field.hint ?? '',
    Comment_EN: '',
    NPP: String(index + 1),
    Type: field.type ?? 'String',
    Direction: field.role === 'told' ? '1' : '0',
    Required: field.role === 'asked',
    DontShow: false,
    DontTicket: false,
    MaxLength: field.length ?? null,
    RegularExpression: field.pattern ?? null,
    MaskOptions: field.mask ?? null,
    ValuesToSelect: field.choices?.map((label, at) => ({ label, value: String(at + 1) })) ?? null,
    QRValue: code[field.fromCode ?? ''] ?? null,
    InterfaceType: field.keyboard ?? '%String',
    ParamGroup: field.role === 'optional' ? '1' : '0',
  },
});
