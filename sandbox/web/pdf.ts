import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { deflateSync, inflateSync } from 'node:zlib';

const fontFolder = join(
  dirname(createRequire(import.meta.url).resolve('@fontsource/roboto/package.json')),
  'files',
);

/** One file of the typeface: a range of letters in one weight. */
interface Font {
  /** The font as PDF readers take it. */
  bytes: Buffer;
  glyphs: Map<number, number>;
  /** Widths in thousandths of the letter height, by glyph. */
  widths: number[];
}

/** Unpacks a web font: PDF wants the tables plain, one after another. */
function readFont(name: string): Font {
  const packed = readFileSync(join(fontFolder, `roboto-${name}-normal.woff`));
  const count = packed.readUInt16BE(12);
  const tables = new Map<string, Buffer>();
  const head = Buffer.alloc(12 + count * 16);
  packed.copy(head, 0, 4, 8);
  head.writeUInt16BE(count, 4);
  let offset = head.length;
  const parts = [head];
  for (let index = 0; index < count; index++) {
    const entry = 44 + index * 20;
    const tag = packed.toString('latin1', entry, entry + 4);
    const [start, size, length] = [4, 8, 12].map((at) => packed.readUInt32BE(entry + at));
    const content = packed.subarray(start, start + size);
    const table = size < length ? inflateSync(content) : content;
    tables.set(tag, table);
    const record = 12 + index * 16;
    head.write(tag, record, 'latin1');
    packed.copy(head, record + 4, entry + 16, entry + 20);
    head.writeUInt32BE(offset, record + 8);
    head.writeUInt32BE(length, record + 12);
    const padding = Buffer.alloc((4 - (length % 4)) % 4);
    parts.push(table, padding);
    offset += length + padding.length;
  }
  const table = (tag: string) => tables.get(tag) ?? Buffer.alloc(0);
  const unit = table('head').readUInt16BE(18);
  const measured = table('hhea').readUInt16BE(34);
  const widths = Array.from({ length: measured }, (_, glyph) =>
    Math.round((table('hmtx').readUInt16BE(glyph * 4) * 1000) / unit),
  );
  return { bytes: Buffer.concat(parts), glyphs: readGlyphs(table('cmap')), widths };
}

/** Which glyph draws which character, from the table of character ranges (format 4). */
function readGlyphs(cmap: Buffer): Map<number, number> {
  const glyphs = new Map<number, number>();
  for (let index = 0; index < cmap.readUInt16BE(2); index++) {
    const table = cmap.subarray(cmap.readUInt32BE(4 + index * 8 + 4));
    if (table.readUInt16BE(0) !== 4) continue;
    const doubled = table.readUInt16BE(6);
    for (let segment = 0; segment < doubled; segment += 2) {
      const end = table.readUInt16BE(14 + segment);
      const start = table.readUInt16BE(16 + doubled + segment);
      const delta = table.readUInt16BE(16 + 2 * doubled + segment);
      const rangeAt = 16 + 3 * doubled + segment;
      const range = table.readUInt16BE(rangeAt);
      for (let code = start; code <= end && code < 0xffff; code++) {
        const glyph = range ? table.readUInt16BE(rangeAt + range + (code - start) * 2) : code;
        if (glyph) glyphs.set(code, (glyph + delta) & 0xffff);
      }
    }
  }
  return glyphs;
}

const ranges = ['latin', 'cyrillic', 'latin-ext'];
const fonts = new Map<string, Font>();

function fontFor(code: number, weight: 400 | 700): [string, Font] {
  for (const range of ranges) {
    const name = `${range}-${weight}`;
    let font = fonts.get(name);
    if (!font) fonts.set(name, (font = readFont(name)));
    if (font.glyphs.has(code)) return [name, font];
  }
  return code === 63 ? fontFor(32, weight) : fontFor(63, weight);
}

interface Line {
  text: string;
  size: number;
  weight: 400 | 700;
  /** Space above the line. */
  above: number;
}

const page = { width: 595, height: 842, margin: 56 };

function widthOf(text: string, size: number, weight: 400 | 700): number {
  let width = 0;
  for (const letter of text) {
    const code = letter.codePointAt(0) ?? 32;
    const [, font] = fontFor(code, weight);
    width += font.widths[font.glyphs.get(code) ?? 0] ?? font.widths[font.widths.length - 1];
  }
  return (width * size) / 1000;
}

function wrap(text: string, size: number, weight: 400 | 700, above: number): Line[] {
  const lines: string[] = [];
  for (const word of text.split(' ')) {
    const longer = lines.length ? `${lines[lines.length - 1]} ${word}` : word;
    const fits = widthOf(longer, size, weight) <= page.width - 2 * page.margin;
    if (lines.length && fits) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines.map((line, index) => ({ text: line, size, weight, above: index ? 0 : above }));
}

const hex = (value: number) => value.toString(16).padStart(4, '0');

/** A document of the bank: a title and paragraphs, over as many pages as they need. */
export function pdf(title: string, paragraphs: readonly string[]): Buffer<ArrayBuffer> {
  const used = new Map<string, Font>();
  /** Letters of one font follow each other in one piece, so that words stay words when copied. */
  const draw = ({ text, size, weight }: Line, y: number): string => {
    const pieces: { name: string; glyphs: string }[] = [];
    for (const letter of text) {
      const code = letter.codePointAt(0) ?? 32;
      const [name, font] = fontFor(code, weight);
      used.set(name, font);
      const glyph = hex(font.glyphs.get(code) ?? 0);
      const last = pieces.at(-1);
      if (last?.name === name) last.glyphs += glyph;
      else pieces.push({ name, glyphs: glyph });
    }
    const shown = pieces.map(({ name, glyphs }) => `/${name} ${size} Tf <${glyphs}> Tj`);
    return `BT ${page.margin} ${y.toFixed(1)} Td ${shown.join(' ')} ET`;
  };

  const lines = [
    ...wrap(title, 18, 700, 0),
    ...paragraphs.flatMap((paragraph) => wrap(paragraph, 11, 400, 10)),
  ];
  const pages: string[][] = [[]];
  let y = page.height - page.margin;
  for (const line of lines) {
    const height = line.size * 1.45;
    if (y - line.above - height < page.margin) {
      pages.push([]);
      y = page.height - page.margin;
    }
    y -= line.above + height;
    pages[pages.length - 1].push(draw(line, y));
  }
  return assemble(pages, used, title);
}

function assemble(
  pages: string[][],
  fontsUsed: Map<string, Font>,
  title: string,
): Buffer<ArrayBuffer> {
  const objects: Uint8Array[] = [];
  const add = (content: string | Uint8Array): string => {
    objects.push(typeof content === 'string' ? Buffer.from(content) : content);
    return `${objects.length} 0 R`;
  };
  const stream = (content: string | Uint8Array, more = ''): string => {
    const body = deflateSync(content);
    const head = `<< /Length ${body.length} /Filter /FlateDecode ${more}>>\nstream\n`;
    return add(Buffer.concat([Buffer.from(head), body, Buffer.from('\nendstream')]));
  };

  const tree = '1 0 R';
  add(''); // The tree of pages names pages that don't exist yet.
  const resources = [...fontsUsed].map(([name, font]) => {
    const file = stream(font.bytes, `/Length1 ${font.bytes.length} `);
    const family = `/BaseFont /Roboto-${name}`;
    const descriptor = add(
      `<< /Type /FontDescriptor /FontName /Roboto-${name} /Flags 4 /FontBBox [-700 -250 1100 950] /ItalicAngle 0 /Ascent 928 /Descent -244 /CapHeight 711 /StemV 80 /FontFile2 ${file} >>`,
    );
    const letters = add(
      `<< /Type /Font /Subtype /CIDFontType2 ${family} /CIDSystemInfo << /Registry (Adobe) /Ordering (Identity) /Supplement 0 >> /CIDToGIDMap /Identity /FontDescriptor ${descriptor} /W [0 [${font.widths.join(' ')}]] >>`,
    );
    const pairs = [...font.glyphs].map(([code, glyph]) => `<${hex(glyph)}> <${hex(code)}>`);
    const blocks = Array.from({ length: Math.ceil(pairs.length / 100) }, (_, index) => {
      const block = pairs.slice(index * 100, index * 100 + 100);
      return `${block.length} beginbfchar\n${block.join('\n')}\nendbfchar`;
    });
    const text = stream(
      `/CIDInit /ProcSet findresource begin 12 dict begin begincmap /CMapName /Text def /CMapType 2 def 1 begincodespacerange <0000> <ffff> endcodespacerange\n${blocks.join('\n')}\nendcmap end end`,
    );
    const font0 = add(
      `<< /Type /Font /Subtype /Type0 ${family} /Encoding /Identity-H /DescendantFonts [${letters}] /ToUnicode ${text} >>`,
    );
    return `/${name} ${font0}`;
  });
  const kids = pages.map((content) =>
    add(
      `<< /Type /Page /Parent ${tree} /MediaBox [0 0 ${page.width} ${page.height}] /Resources << /Font << ${resources.join(' ')} >> >> /Contents ${stream(content.join('\n'))} >>`,
    ),
  );
  objects[0] = Buffer.from(`<< /Type /Pages /Kids [${kids.join(' ')}] /Count ${kids.length} >>`);
  const root = add(`<< /Type /Catalog /Pages ${tree} /Lang (ru) >>`);
  const name = [...title].map((letter) => hex(letter.charCodeAt(0))).join('');
  const info = add(`<< /Title <feff${name}> >>`);

  const parts: Uint8Array[] = [Buffer.from('%PDF-1.7\n')];
  const starts: number[] = [];
  let size = parts[0].length;
  objects.forEach((object, index) => {
    starts.push(size);
    const whole = [Buffer.from(`${index + 1} 0 obj\n`), object, Buffer.from('\nendobj\n')];
    parts.push(...whole);
    size += whole.reduce((sum, part) => sum + part.length, 0);
  });
  const table = starts.map((start) => `${String(start).padStart(10, '0')} 00000 n \n`).join('');
  parts.push(
    Buffer.from(
      `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${table}trailer\n<< /Size ${objects.length + 1} /Root ${root} /Info ${info} >>\nstartxref\n${size}\n%%EOF\n`,
    ),
  );
  return Buffer.concat(parts);
}
