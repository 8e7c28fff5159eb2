import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';

/** What one programme allows for a field of its own. */
export interface CreditAnketaLimits {
  programid?: string | number;
  /** A sum, or a share of another field. */
  MINVALUE?: number;
  MAXVALUE?: number;
  /** By the client's category. */
  value?: { type?: string; MINVALUE?: number }[];
}

/** Makes a field depend on the value of another one. The list holds limits, too, which name no field. */
export interface CreditAnketaCondition extends CreditAnketaLimits {
  /** The field whose value decides. */
  field: string;
  /** What it decides: "EDIT", "MANDATORY", "PREFILL" (whether the field is there) or "VISIBLE". */
  target: string;
  compare: unknown;
}

export interface CreditAnketaFieldRecord {
  PID?: { NAME?: string };
  PROPERTIES?: {
    EDIT?: unknown;
    GROUPID?: string | number;
    ORDER?: number;
    PREFILL?: unknown;
    TITLE?: string;
    TYPE?: string;
    /** The bank writes the first letter in Cyrillic. */
    СONDITIONS?: Rows<CreditAnketaCondition>;
    HINT?: string;
    MANDATORY?: unknown;
    PLACEHOLDER?: string;
    /** Codes by their names. */
    VALUELIST?: Record<string, unknown>;
    LINK?: string;
    TEXTLINK?: string;
    TEXT?: string;
    MASK?: string;
  };
}

/** One field of a form that the bank describes. Of its flags, the text "0" is true. */
export class CreditAnketaField {
  readonly name: string;
  readonly edit: boolean;
  readonly groupId?: string | number;
  readonly order?: number;
  readonly prefill: boolean;
  readonly title?: string;
  /** A `CreditAnketaFieldType`, or a kind that no form knows. */
  readonly type?: string;
  readonly conditions?: CreditAnketaCondition[];
  readonly hint?: string;
  readonly mandatory: boolean;
  readonly placeholder?: string;
  readonly valueList?: Record<string, unknown>;
  readonly link?: string;
  readonly textLink?: string;
  readonly text?: string;
  readonly mask?: string;

  constructor({ PID, PROPERTIES }: CreditAnketaFieldRecord) {
    this.name = PID?.NAME ?? '';
    this.edit = !!PROPERTIES?.EDIT;
    this.groupId = PROPERTIES?.GROUPID;
    this.order = PROPERTIES?.ORDER;
    this.prefill = !!PROPERTIES?.PREFILL;
    this.title = PROPERTIES?.TITLE;
    this.type = PROPERTIES?.TYPE;
    const conditions = PROPERTIES?.СONDITIONS;
    this.conditions = conditions ? rowsOf(conditions) : undefined;
    this.hint = PROPERTIES?.HINT;
    this.mandatory = !!PROPERTIES?.MANDATORY;
    this.placeholder = PROPERTIES?.PLACEHOLDER;
    this.valueList = PROPERTIES?.VALUELIST;
    this.link = PROPERTIES?.LINK;
    this.textLink = PROPERTIES?.TEXTLINK;
    this.text = PROPERTIES?.TEXT;
    this.mask = PROPERTIES?.MASK;
  }
}

/** A form as the bank describes it: of an application, an early repayment or a restructuring. */
export class CreditAnketa {
  adjustableRate = false;
  readonly creditProgram: CreditAnketaField[] = [];
  readonly personalData: CreditAnketaField[] = [];
  readonly addresses: CreditAnketaField[] = [];
  readonly addinfo: CreditAnketaField[] = [];
  readonly contacts: CreditAnketaField[] = [];
  readonly offer: CreditAnketaField[] = [];
  readonly restructParam: CreditAnketaField[] = [];
  readonly overall: CreditAnketaField[] = [];
}

const groups = [
  ['CREDITPROGRAM', 'creditProgram'],
  ['PERSONALDATA', 'personalData'],
  ['ADDRESSES', 'addresses'],
  ['ADDINFO', 'addinfo'],
  ['RESTRUCTPARAMS', 'restructParam'],
  ['OFFER', 'offer'],
  ['CONTACTS', 'contacts'],
  ['OVERALL', 'overall'],
] as const;

export interface CreditAnketaRecord extends Partial<
  Record<(typeof groups)[number][0], Rows<CreditAnketaFieldRecord>>
> {
  /** The full cost of the loan: the last field of a programme. */
  CREDITPSK?: CreditAnketaFieldRecord;
}

/** Adds the described fields to `target`. */
export function parseCreditAnketa(
  description: CreditAnketaRecord | null | undefined,
  adjustable?: unknown,
  target = new CreditAnketa(),
): CreditAnketa {
  target.adjustableRate = !!adjustable;
  for (const [key, group] of groups) {
    const records = rowsOf(description?.[key]);
    if (!records.length) continue;
    const fullCost = key === 'CREDITPROGRAM' ? (description?.CREDITPSK ?? []) : [];
    target[group].push(...records.concat(fullCost).map((record) => new CreditAnketaField(record)));
  }
  return target;
}

/** What the bank knows already, by the names of the fields that it fills. */
export type CreditPrefill = ReadonlyMap<string, unknown>;

export function toPrefill(value: object): CreditPrefill {
  return new Map(Object.entries(value).filter(([, field]) => !isNil(field)));
}
