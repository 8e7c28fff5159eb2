import pdfMake from 'pdfmake/build/pdfmake';
import { BuildReply, BuildRequest, unpack } from './posted-definition';

const normal = 'pdf/fonts/Roboto-Regular.ttf';
const bold = 'pdf/fonts/Roboto-Medium.ttf';
const known = new Set<string>();

pdfMake.setFonts({ Roboto: { normal, bold, italics: normal, bolditalics: bold } });
// The library fetches nothing by itself: what it may use is put into its file system here.
pdfMake.setUrlAccessPolicy(() => false);

async function provide(path: string, base: string): Promise<void> {
  if (known.has(path)) return;
  const reply = await fetch(new URL(`./${path}`, base));
  if (!reply.ok) throw new Error(`${path} is missing`);
  const data = new Uint8Array(await reply.arrayBuffer());
  // Its types know files as texts only.
  pdfMake.addVirtualFileSystem({ [path]: { data } as unknown as string });
  known.add(path);
}

async function build({ base, definition: packed }: BuildRequest): Promise<BuildReply['bytes']> {
  const { definition, pictures } = unpack(packed);
  await Promise.all([normal, bold, ...pictures].map((path) => provide(path, base)));
  return new Uint8Array(await pdfMake.createPdf({ language: 'ru', ...definition }).getBuffer());
}

addEventListener('message', async ({ data }: MessageEvent<BuildRequest>) => {
  // The library's complaints quote the document, which is the client's: none is passed on.
  const bytes = await build(data).catch(() => undefined);
  postMessage({ id: data.id, bytes } satisfies BuildReply);
});
