import { globSync, readFileSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { chunkOf, type Stats, wayToMainPage } from './budgets.ts';
import { joinChunks } from './join-chunks.ts';

/**
 * Much of a screen's script runs at once. Told so, the browser compiles it beside the download, not
 * function by function while the client waits.
 */
const compileAtOnce = '//# allFunctionsCalledOnLoad\n';

/** A chunk of fewer characters only leads to others. */
const SMALLEST_SCREEN = 1000;
/** A chunk of more characters is a library, of which little runs. */
const LARGEST_SCREEN = 200_000;

/** The icons of the sign-in page, as styles name them. A request for each costs more than the icon. */
const firstIcons =
  /url\("?(?:\.\/)?(media\/(?:home-fill|info|chat|visibility_off)-\w{8}\.svg)"?\)/g;

/** The builder leaves the page itself as it is written: comments, also those of its script, and indents. */
const unread = /<!--[^]*?-->|\/\*[^]*?\*\/|^\s*\/\/ .*|^\s+/gm;

/**
 * Does what the builder leaves undone, and a client would wait for. Returns the account of the files
 * that stand there now.
 */
export async function finishBuild(pages: string, builders: Stats): Promise<Stats> {
  const way = wayToMainPage().map((source) => chunkOf(builders, source));
  const stats = await joinChunks(pages, builders, way);
  const withIcons = (text: string) =>
    text.replace(firstIcons, (_, file: string) => {
      const drawing = readFileSync(join(pages, file), 'utf8').trim();
      // Fit for an address without quotes, inside a script's text with any.
      const escaped = drawing.replace(
        /["'()#%\s]/g,
        (sign) => `%${Buffer.from(sign).toString('hex')}`,
      );
      return `url(data:image/svg+xml,${escaped})`;
    });
  const rewrite = (files: string, change: (text: string) => string) =>
    globSync(files, { cwd: pages }).map(async (name) => {
      const file = join(pages, name);
      await writeFile(file, change(await readFile(file, 'utf8')));
    });

  await Promise.all([
    ...rewrite('index.html', (text) => text.replace(unread, '')),
    ...rewrite('styles-*.css', withIcons),
    ...rewrite('main-*.js', (text) => compileAtOnce + withIcons(text)),
    ...rewrite('chunk-*.js', (text) =>
      text.length > SMALLEST_SCREEN && text.length < LARGEST_SCREEN ? compileAtOnce + text : text,
    ),
  ]);
  return stats;
}
