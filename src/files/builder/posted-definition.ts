import { PdfDefinition } from './pdf-definition';

type Node = Record<string, unknown>;

export const FONT = { normal: 'pdf/fonts/Roboto-Regular.ttf', bold: 'pdf/fonts/Roboto-Medium.ttf' };

export interface BuildRequest {
  id: number;
  definition: PdfDefinition;
  /** The paths of the pictures that the definition names. */
  pictures: string[];
  /** The application's address, against which fonts and pictures are found. */
  base: string;
}

export interface BuildReply {
  id: number;
  /** Absent when the definition could not be built. */
  bytes?: Uint8Array<ArrayBuffer>;
}

const isNode = (value: unknown): value is Node => typeof value === 'object' && value !== null;

/** A copy in which `change` has been through every record, and `text` through every text. */
function copy(
  value: unknown,
  change: (node: Node) => Node,
  text = (same: string) => same,
): unknown {
  if (typeof value === 'string') return text(value);
  if (Array.isArray(value)) return value.map((item) => copy(item, change, text));
  if (!isNode(value) || value instanceof Date) return value;
  return change(mapValues(value, (member) => copy(member, change, text)));
}

function mapValues(node: Node, change: (value: unknown) => unknown): Node {
  return Object.fromEntries(Object.entries(node).map(([name, value]) => [name, change(value)]));
}

/**
 * A function cannot be posted to a worker: each rule of a table's layout goes as its answers, line
 * by line. `pictures` are the paths of the application's own files that the definition names.
 */
export function pack(source: PdfDefinition): { definition: PdfDefinition; pictures: string[] } {
  const pictures = new Set<string>();
  const definition = copy(source, (node) => {
    const { table, layout, image } = node;
    if (typeof image === 'string' && /^[\w/-]+\.(png|jpe?g)$/.test(image)) pictures.add(image);
    if (!isNode(table) || !isNode(layout)) return node;
    const rows = table['body'] as unknown[][];
    const length = Math.max(rows.length, rows[0]?.length ?? 0) + 1;
    const answers = (rule: unknown): unknown =>
      typeof rule === 'function' ? Array.from({ length }, (_, line) => rule(line, node)) : rule;
    return { ...node, layout: mapValues(layout, answers) };
  });
  return { definition: definition as PdfDefinition, pictures: [...pictures] };
}

/** Signs of which the typeface has no drawing, with the blank before them; it would print boxes. */
const UNPRINTABLE =
  / ?(?:(?![©®™])[\p{Extended_Pictographic}\p{Emoji_Modifier}\p{Regional_Indicator}\u200d\u20e3\ufe0f])+/gu;

/** The way back, in the worker. */
export function unpack(packed: PdfDefinition): PdfDefinition {
  const restore = (node: Node): Node => {
    const { table, layout } = node;
    if (!isNode(table) || !isNode(layout)) return node;
    const rule = (answers: unknown): unknown =>
      Array.isArray(answers) ? (line: number) => answers[line] : answers;
    return { ...node, layout: mapValues(layout, rule) };
  };
  const printable = (text: string): string =>
    text.replaceAll('\u202f', '\u00a0').replace(UNPRINTABLE, '');
  return copy(packed, restore, printable) as PdfDefinition;
}
