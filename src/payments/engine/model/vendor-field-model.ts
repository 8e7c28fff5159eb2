/*
 * Reads field records from three sources, a vendor's whole form, one step of a form and the bank's
 * own directory, into one model from which controls can be made. The first two translate the
 * service's type words through a table of their own, and a word that is not in the table throws,
 * which ends the reading of the whole list. A broken mask or expression is milder: it is dropped
 * and the field remains. `Regexp` is kept as text and compiled later, while masks are compiled
 * here.
 */
import { HttpError } from '@bank/core/requests/http-error';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { FieldDisplayType } from '@bank/forms/model/control-type';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';
import {
  DirectoryAttributeRecord,
  numberIn,
  StepFieldRecord,
  VendorExtraProperty,
  VendorFieldRecord,
} from './vendor-records';

export enum VendorFieldType {
  BOOLEAN = 'BOOLEAN',
  STRING = 'STRING',
  DATETIME = 'DATETIME',
  DATE = 'DATE',
  DATE_RANGE = 'DATE_RANGE',
  TIME = 'TIME',
  INTEGER = 'INTEGER',
  LONG = 'LONG',
  DECIMAL = 'DECIMAL',
  MONEY = 'MONEY',
  SELECT = 'SELECT',
}

/** The field that carries the sum to pay. */
export const SUMSTRS_FIELD = 'SumSTrs';

/**
 * One choice of a select: the client reads `Name`, and `Value` becomes the value of the control.
 */
export interface VendorListItem {
  Name: string;
  Value: string;
}

/**
 * Null is a key of its own: a field whose type is null is a string, but one whose type is
 * undefined is not found here and throws.
 */
const formTypes = new Map<unknown, VendorFieldType>([
  ['Int', VendorFieldType.INTEGER],
  ['String', VendorFieldType.STRING],
  ['Date', VendorFieldType.DATE],
  ['Period', VendorFieldType.DATE_RANGE],
  ['MaskList', VendorFieldType.SELECT],
  [null, VendorFieldType.STRING],
]);

/**
 * The words of step forms differ from those above, and there is no entry for null, so a step field
 * without a type throws.
 */
const stepTypes = new Map<unknown, VendorFieldType>([
  ['Input', VendorFieldType.STRING],
  ['Select', VendorFieldType.SELECT],
  ['CheckBox', VendorFieldType.BOOLEAN],
  ['Memo', VendorFieldType.LONG],
]);

/** One input of a vendor's form. */
export class VendorFieldModel {
  Name = '';
  Caption = '';
  Description?: string;
  Hint?: string;
  Placeholder?: string;
  Order?: number;
  /**
   * Fields of the bank's directory are given no type and rely on this default.
   */
  Type = VendorFieldType.STRING;
  DisplayType = FieldDisplayType.INPUT;
  Required = false;
  Visible = false;
  DontShow = false;
  /** Not printed on the receipt. */
  DontTicket = false;
  MinLength?: number;
  MaxLength?: number;
  Regexp?: string;
  Mask?: MaskOptions;
  SelectListItems: VendorListItem[] = [];
  DefaultValue?: string;
  InterfaceType?: string;
  ParamGroup?: string;

  /** `longTexts` name the fields of several lines. */
  static prepareData(
    records: Rows<VendorFieldRecord>,
    longTexts: readonly VendorExtraProperty[] = [],
  ): VendorFieldModel[] {
    return rowsOf(records).map((record) => {
      const { Pid, Properties: field } = record;
      // An output field is read-only and not visible, even when the record says that it is
      // required. `Visible` does not look at `DontShow`: a required input with `DontShow` has
      // `Visible` true, yet its display type falls from mandatory to plain input.
      const isOutput = field.Direction === '1';
      return Object.assign(new VendorFieldModel(), {
        Name: Pid.Name,
        Caption: field.Title ?? '',
        Description: field.Comment,
        Hint: field.Comment,
        Placeholder: field.Comment_EN,
        Order: numberIn(field.NPP),
        Type: VendorFieldModel.getTypeFromVendrix(field.Type, Pid.Name, longTexts),
        DisplayType: displayType(isOutput, isAskedFor(record)),
        Required: !!field.Required,
        Visible: !isOutput && !!field.Required,
        DontShow: !!field.DontShow,
        DontTicket: !!field.DontTicket,
        MaxLength: numberIn(field.MaxLength),
        Regexp: field.RegularExpression ?? undefined,
        Mask: compileMask(field.MaskOptions),
        SelectListItems: rowsOf(field.ValuesToSelect).map(({ label, value }) => ({
          Name: label,
          Value: value,
        })),
        DefaultValue: field.QRValue ?? undefined,
        InterfaceType: field.InterfaceType,
        ParamGroup: field.ParamGroup,
      });
    });
  }

  /** The form of a vendor of several bills: its other fields describe the bills. */
  static prepareMrlist(
    records: Rows<VendorFieldRecord>,
    longTexts?: readonly VendorExtraProperty[],
  ): VendorFieldModel[] {
    // The records are filtered before they are read, so an unknown type in a dropped field does
    // not fail the vendor.
    return VendorFieldModel.prepareData(
      rowsOf(records).filter(
        (record) => isAskedFor(record) || record.Properties.ParamGroup === '1',
      ),
      longTexts,
    );
  }

  /** The name of the field that holds the payer's account: the first one that the client is asked for. */
  static prepareAccountWithMinNPPAndRequired(records: Rows<VendorFieldRecord>): string {
    // A field without a number counts as the last one.
    const place = (record: VendorFieldRecord): number =>
      numberIn(record.Properties.NPP) ?? Infinity;
    let first: VendorFieldRecord | undefined;
    for (const record of rowsOf(records).filter(isAskedFor)) {
      // With `<=` the later of two equal places wins: for numbers 3 and 3 the second field holds
      // the account. `<` would give the first.
      if (!first || place(record) <= place(first)) first = record;
    }
    return first?.Pid.Name ?? '';
  }

  /** The fields of a vendor of the bank's own directory. */
  static prepareNotVendrixData(records: Rows<DirectoryAttributeRecord>): VendorFieldModel[] {
    // The directory's fields are all shown and mandatory, whatever their records say.
    return rowsOf(records).map(({ Pid, Properties }) =>
      Object.assign(new VendorFieldModel(), {
        Name: Pid.Name,
        Caption: Properties.Title ?? '',
        Description: Properties.Hint,
        Hint: Properties.Hint,
        DisplayType: FieldDisplayType.MANDATORY,
        InterfaceType: '%String2Rus',
        Visible: true,
        Order: numberIn(Properties.Order),
      }),
    );
  }

  static getTypeFromVendrix(
    type: string | null | undefined,
    name: string,
    longTexts: readonly VendorExtraProperty[] = [],
  ): VendorFieldType {
    // The names are checked before the table, so a field listed there becomes a text of several
    // lines even if its own type is Int or is unknown.
    if (longTexts.some(({ Value }) => Value === name)) return VendorFieldType.LONG;
    return formTypes.get(type) ?? unknownType(type);
  }
}

/** One input of a form that comes step by step. */
export class MultiStepVendorFieldModel extends VendorFieldModel {
  Sum?: unknown;
  RightNum?: unknown;
  Print?: boolean;
  /** Kept in a template. */
  Templete?: boolean;

  static prepareMultiStepData(records: Rows<StepFieldRecord>): MultiStepVendorFieldModel[] {
    // A step tells what to show and print, where the model also keeps what not to, so `DontShow`
    // and `DontTicket` are the reverse of `Visible` and `Print`, and a missing flag means hidden
    // or not printed. A required field is mandatory only while it is visible; a hidden one stays a
    // plain input, as the client could not fill it.
    return rowsOf(records).map((record) =>
      Object.assign(new MultiStepVendorFieldModel(), {
        Name: record.ID,
        Caption: record.Name ?? '',
        DefaultValue: record.Value ?? undefined,
        Order: numberIn(record.Order),
        Hint: record.Note,
        Description: record.Note,
        Type: MultiStepVendorFieldModel.getNewTypeFromVendrix(record.Type),
        SelectListItems: MultiStepVendorFieldModel.splitSelectString(record),
        Mask: compileMask(record.Mask),
        Regexp: record.RegExp ?? undefined,
        MinLength: numberIn(record.Min),
        MaxLength: numberIn(record.Max),
        Sum: record.Sum,
        RightNum: record.RightNum,
        Print: record.Print,
        Templete: record.Templete,
        DisplayType: displayType(!!record.ReadOnly, !!(record.Req && record.Visible)),
        Required: !!record.Req,
        Visible: !!record.Visible,
        DontShow: !record.Visible,
        DontTicket: !record.Print,
      }),
    );
  }

  static splitSelectString({ Type, DataType }: StepFieldRecord): VendorListItem[] {
    if (Type !== 'Select') return [];
    // The first part is not an option and is skipped. "List;Да=1;Нет=0=x;" gives Да with 1 and Нет
    // with 0: the empty part after the last semicolon is filtered out, and what follows a second
    // "=" is ignored.
    const [, ...options] = (DataType ?? '').split(';');
    return options.filter(Boolean).map((option) => {
      const [Name, Value] = option.split('=');
      return { Name, Value };
    });
  }

  static getNewTypeFromVendrix(type: string | undefined): VendorFieldType {
    return stepTypes.get(type) ?? unknownType(type);
  }
}

/** A vendor's expression; nothing for one that does not compile, so that its form still works. */
export function compilePattern(pattern: string | RegExp | undefined): RegExp | undefined {
  try {
    return pattern ? new RegExp(pattern) : undefined;
  } catch {
    return undefined;
  }
}

function compileMask(mask: MaskOptions | null | undefined): MaskOptions | undefined {
  // A mask without rules has nothing to compile and is returned as it came; null becomes
  // undefined.
  if (!mask?.rules) return mask ?? undefined;
  const rules: Record<string, RegExp> = {};
  for (const [character, pattern] of Object.entries(mask.rules)) {
    const rule = compilePattern(pattern);
    // One rule that does not compile drops the whole mask, since its character would have no
    // meaning in it. The rule "[0-" leaves the field without a mask.
    if (!rule) return undefined;
    rules[character] = rule;
  }
  // A copy, so that the record keeps its rules as they came.
  return { ...mask, rules };
}

/**
 * The display type, the form of several bills and the search for the account field share this
 * test, so they agree on which fields the client must fill.
 */
function isAskedFor({ Properties }: VendorFieldRecord): boolean {
  return !!Properties.Required && !Properties.DontShow;
}

/**
 * Read-only wins over mandatory.
 */
function displayType(isReadOnly: boolean, isMandatory: boolean): FieldDisplayType {
  if (isReadOnly) return FieldDisplayType.READ_ONLY;
  return isMandatory ? FieldDisplayType.MANDATORY : FieldDisplayType.INPUT;
}

/**
 * The type `never` lets the lookups end in `?? unknownType(type)` and still return a plain
 * `VendorFieldType`.
 */
function unknownType(type: string | null | undefined): never {
  throw HttpError.create(`Неизвестный тип поля ${type}`, '');
}
