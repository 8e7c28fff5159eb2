import pdfMake from 'pdfmake/build/pdfmake';
import { BuildReply, BuildRequest, FONT, unpack } from './posted-definition';

pdfMake.setFonts({ Roboto: { ...FONT, italics: FONT.normal, bolditalics: FONT.bold } });
// The library fetches nothing by itself: what it may use comes with the request.
pdfMake.setUrlAccessPolicy(() => false);

async function build({ definition, files }: BuildRequest): Promise<BuildReply['bytes']> {
  for (const [path, data] of files) {
    // Its types know files as texts only.
    pdfMake.addVirtualFileSystem({ [path]: { data } as unknown as string });
  }
  const document = pdfMake.createPdf({ language: 'ru', ...unpack(definition) });
  return new Uint8Array(await document.getBuffer());
}

addEventListener('message', async ({ data }: MessageEvent<BuildRequest>) => {
  // The library's complaints quote the document, which is the client's: none is passed on.
  const bytes = await build(data).catch(() => undefined);
  postMessage({ id: data.id, bytes } satisfies BuildReply);
});
