import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';

/** For tests: what a PDF says, read by another library than the one that writes them, with plain blanks. */
export async function pdfText(content: Uint8Array): Promise<string> {
  const task = getDocument({ data: new Uint8Array(content), verbosity: 0 });
  const file = await task.promise;
  let text = '';
  for (let number = 1; number <= file.numPages; number++) {
    const { items } = await (await file.getPage(number)).getTextContent();
    for (const item of items) if ('str' in item) text += item.hasEOL ? `${item.str} ` : item.str;
    text += ' ';
  }
  await task.destroy();
  return text.replace(/\s+/g, ' ').trim();
}
