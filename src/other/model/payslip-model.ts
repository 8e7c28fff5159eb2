import { normalizeXmlArrays, toArray } from '@bank/core/utils/object-utils';

/** What was one element or several of the source, which each have a member of their own. */
type Members = Record<string, unknown>;

export interface PayslipRecord {
  NAME?: string;
  PLAINTEXT?: string | Members;
  AUTOXML?: Members | null;
}

export interface PayslipCell {
  VALUE?: unknown;
}

/** Rows of cells; a lone cell may stand for its row, and a block may be absent or empty. */
export type PayslipBlock = (PayslipCell | PayslipCell[])[];

/** A payslip as tables. */
export interface PayslipTables {
  CAPTION?: PayslipBlock;
  HEADER?: PayslipBlock;
  TABLES?: { HEAD?: PayslipBlock; BODY?: PayslipBlock }[];
  FOOTER?: PayslipBlock;
}

/** One payslip as the employer has filed it. */
export class PayslipModel {
  readonly Name: string;
  /** Line by line. */
  readonly PlainText: readonly string[];
  readonly Autoxml?: PayslipTables;

  constructor({ NAME, PLAINTEXT, AUTOXML }: PayslipRecord) {
    this.Name = NAME ?? '';
    const lines = isRecord(PLAINTEXT) ? normalizeXmlArrays(PLAINTEXT, [/STR/]) : PLAINTEXT;
    // An empty line comes as an empty element.
    this.PlainText = toArray(lines).map((line) => (typeof line === 'string' ? line : ''));
    if (isRecord(AUTOXML) && Object.keys(AUTOXML).length) {
      // "TABLES" holds the tables and is none itself.
      this.Autoxml = normalizeXmlArrays(AUTOXML, [/ROW/, /COL/, /TABLE\d*$/]) as PayslipTables;
    }
  }
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
