import { createHash } from 'node:crypto';
import { readFileSync, statSync } from 'node:fs';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Context } from 'hono';
import { mediaType } from './media-types.ts';

type Coding = 'br' | 'gzip';

interface StaticFile {
  plain: Buffer<ArrayBuffer>;
  etag: string;
  modified: number;
  packed: Partial<Record<Coding, Promise<Buffer<ArrayBuffer>>>>;
}

/** Read and packed once for all banks of this process. */
const files = new Map<string, StaticFile>();

function fileAt(path: string): StaticFile | undefined {
  const stats = statSync(path, { throwIfNoEntry: false });
  if (!stats?.isFile()) return undefined;
  const known = files.get(path);
  if (known?.modified === stats.mtimeMs) return known;
  const plain = readFileSync(path);
  const etag = `"${createHash('sha1').update(plain).digest('base64url')}"`;
  const file: StaticFile = { plain, etag, modified: stats.mtimeMs, packed: {} };
  files.set(path, file);
  return file;
}

const packers: Record<Coding, (plain: Buffer) => Promise<Buffer<ArrayBuffer>>> = {
  br: (plain) =>
    promisify(brotliCompress)(plain, {
      params: {
        [constants.BROTLI_PARAM_QUALITY]: constants.BROTLI_MAX_QUALITY,
        [constants.BROTLI_PARAM_SIZE_HINT]: plain.length,
      },
    }),
  gzip: (plain) => promisify(gzip)(plain, { level: 9 }),
};

/** Files whose name carries a hash of their content never change. They lie in these two folders. */
const hashed = /^\/(media\/)?[^/]+-[A-Za-z0-9_-]{8}\.[a-z0-9]+$/;
const packable = /^(text|application\/(json|wasm|manifest)|image\/svg|font\/ttf)/;

/**
 * What a page may load. Inline scripts of the page itself pass by their digest; styles are let
 * through, since components bring theirs along at run time.
 */
export function contentPolicy(html: string): string {
  const digests = [...html.matchAll(/<script(?![^>]*\ssrc=)[^>]*>([\s\S]*?)<\/script>/g)].map(
    ([, text]) => `'sha256-${createHash('sha256').update(text).digest('base64')}'`,
  );
  return [
    "default-src 'self'",
    ["script-src 'self' 'wasm-unsafe-eval'", ...digests].join(' '),
    "connect-src 'self' blob:",
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob:",
    "font-src 'self' data:",
    "media-src 'self' blob:",
    "worker-src 'self' blob:",
    "frame-src 'self' blob: https:",
    "object-src 'none'",
    "base-uri 'self'",
    "form-action 'self'",
    "frame-ancestors 'self'",
  ].join('; ');
}

const packed = (file: StaticFile, coding: Coding) =>
  (file.packed[coding] ??= packers[coding](file.plain));

/** Serves the built application: its files, and its page for every address that is a route. */
export function pagesFrom(folder: string) {
  // Packing well takes its time, so what the page loads first is packed before anybody asks.
  const html = fileAt(join(folder, 'index.html'))?.plain.toString() ?? '';
  for (const [, name] of html.matchAll(/(?:src|href)="\/?([\w./-]+\.(?:js|css))"/g)) {
    const file = fileAt(join(folder, name));
    if (file) void packed(file, 'br');
  }

  return async (c: Context): Promise<Response> => {
    const asked = normalize(decodeURIComponent(c.req.path));
    const wanted = join(folder, asked);
    const own = wanted.startsWith(normalize(folder + sep)) ? fileAt(wanted) : undefined;
    // A missing file must not be answered with the page: a script would fail without a trace.
    if (!own && extname(asked)) return c.text('Такого файла нет', 404);

    const path = own ? wanted : join(folder, 'index.html');
    const file = own ?? fileAt(path);
    if (!file) return c.text('Приложение ещё не собрано', 404);

    const type = mediaType(path);
    c.header('Content-Type', type);
    c.header('ETag', file.etag);
    c.header(
      'Cache-Control',
      hashed.test(c.req.path) ? 'public, max-age=31536000, immutable' : 'no-cache',
    );
    c.header('Vary', 'Accept-Encoding');
    c.header('X-Content-Type-Options', 'nosniff');
    if (path.endsWith('.html')) {
      c.header('Content-Security-Policy', contentPolicy(file.plain.toString()));
      c.header('Referrer-Policy', 'strict-origin-when-cross-origin');
      c.header('Cross-Origin-Opener-Policy', 'same-origin');
      c.header('Permissions-Policy', 'camera=(self), geolocation=(self), microphone=()');
    }
    if (c.req.header('If-None-Match') === file.etag) return c.body(null, 304);

    const accepted = c.req.header('Accept-Encoding') ?? '';
    const coding = (['br', 'gzip'] as const).find((name) => accepted.includes(name));
    if (!coding || !packable.test(type) || file.plain.length < 256) return c.body(file.plain);
    c.header('Content-Encoding', coding);
    return c.body(await packed(file, coding));
  };
}
