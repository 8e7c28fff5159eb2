import { BuildReply, BuildRequest, FONT, unpack } from './posted-definition';

/** Fonts and pictures that have come, by their path. */
const files = new Map<string, Uint8Array>();

/** Fetched here: the page's thread is busy opening the viewer, and would keep the builder waiting. */
async function fetchFile(path: string, base: string): Promise<void> {
  if (files.has(path)) return;
  const reply = await fetch(new URL(`./${path}`, base));
  if (!reply.ok) throw new Error(`${path} is missing`);
  files.set(path, new Uint8Array(await reply.arrayBuffer()));
}

async function build({ definition, pictures, base }: BuildRequest): Promise<BuildReply['bytes']> {
  const paths = [FONT.normal, FONT.bold, ...pictures];
  // The library starts while its fonts are on their way.
  const [, { default: pdfMake }] = await Promise.all([
    Promise.all(paths.map((path) => fetchFile(path, base))),
    import('pdfmake/build/pdfmake'),
  ]);
  pdfMake.setFonts({ Roboto: { ...FONT, italics: FONT.normal, bolditalics: FONT.bold } });
  // It fetches nothing by itself.
  pdfMake.setUrlAccessPolicy(() => false);
  for (const path of paths) {
    // Its types know files as texts only.
    pdfMake.addVirtualFileSystem({ [path]: { data: files.get(path) } as unknown as string });
  }
  const document = pdfMake.createPdf({ language: 'ru', ...unpack(definition) });
  return new Uint8Array(await document.getBuffer());
}

addEventListener('message', async ({ data }: MessageEvent<BuildRequest>) => {
  // The library's complaints quote the document, which is the client's: none is passed on.
  const bytes = await build(data).catch(() => undefined);
  postMessage({ id: data.id, bytes } satisfies BuildReply);
});
