/*
 * Sends definitions through `pack` and `unpack` as the page and the worker do, and looks at what
 * arrives.
 */
import { RequisitesPdfDocument } from '../documents/requisites-pdf-document';
import { PdfTableLayout } from './pdf-definition';
import { pack, unpack } from './posted-definition';

describe('a definition on its way to the worker', () => {
  it('keeps the rules of its tables', () => {
    const rows = ['БИК', 'ИНН'].map((text) => ({ text, value: ['1'], show: true }));
    // `structuredClone` throws on a function, just as posting to a worker would, so this line also
    // proves that no layout rule is left as one.
    const posted = structuredClone(pack(new RequisitesPdfDocument(rows).pdfContent));
    const [{ stack }] = unpack(posted.definition).content as { stack: { layout?: object }[] }[];
    const { hLineWidth } = stack[1].layout as Record<
      keyof PdfTableLayout,
      (line: number) => number
    >;
    // Two rows have three horizontal lines, 0 to 2. The rule answers from the posted list: nothing
    // above the first row, a width of 1 below each.
    expect([0, 1, 2].map((line) => hLineWidth(line))).toEqual([0, 1, 1]);
  });

  it("has only the application's own pictures fetched, and no sign that would print as a box", () => {
    const images = ['static/a.png', 'https://other.example/a.png', 'data:image/png;base64,AA'];
    const content = [
      ...images.map((image) => ({ image })),
      '1\u202f000',
      'С днём рождения 🎂👩‍💻!',
      'Лето ☀️ © 2 1️⃣',
    ];
    // All three images stay in the definition; only the relative path matches the pattern for
    // files to fetch.
    const { definition, pictures } = pack({ content });
    expect(pictures).toEqual(['static/a.png']);
    expect(unpack(definition).content).toEqual([
      ...images.map((image) => ({ image })),
      '1\u00a0000',
      'С днём рождения!',
      'Лето © 2 1',
    ]);
  });
});
