import { Rows } from '@bank/core/requests/reply-rows';
import { normalizeXmlArrays, toArray } from '@bank/core/utils/object-utils';

/** What was one element or several of the source, which each have a member of their own. */
type Members = Record<string, unknown>;

export interface PayslipRecord {
  NAME?: string;
  PLAINTEXT?: string | number | Members;
  AUTOXML?: Members | null;
}

/** A cell that is a mere text has no `VALUE` around it. */
export type PayslipCell = { VALUE?: unknown } | string | number | null;

/** Rows of cells; a lone cell may stand for its row, and a block may be absent or empty. */
export type PayslipBlock = PayslipRow | PayslipRow[];
type PayslipRow = PayslipCell | PayslipCell[] | null;

/** A payslip as tables. */
export interface PayslipTables {
  CAPTION?: PayslipBlock;
  HEADER?: PayslipBlock;
  TABLES?: Rows<{ HEAD?: PayslipBlock; BODY?: PayslipBlock }>;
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
    this.PlainText = toArray(lines).map(elementText);
    if (isRecord(AUTOXML) && Object.keys(AUTOXML).length) {
      // "TABLES" holds the tables and is none itself.
      this.Autoxml = normalizeXmlArrays(AUTOXML, [/ROW/, /COL/, /TABLE\d*$/]) as PayslipTables;
    }
  }
}

/** An element's text, which may have come as a number; an empty element has none. */
export function elementText(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
