import { globSync, readFileSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
// Comes with @angular/build, always in the version that it needs: package.json must not name another.
import { minify } from 'rolldown/utils';

/**
 * Much of a screen's script runs at once. Told so, the browser compiles it beside the download, not
 * function by function while the client waits.
 */
const compileAtOnce = '//# allFunctionsCalledOnLoad\n';

/** A chunk of more characters is a library, of which little runs. */
const LARGEST_SCREEN = 200_000;

/** The icons of the sign-in page, as styles name them. A request for each costs more than the icon. */
const firstIcons = /url\("?(?:\.\/)?(media\/(?:login|info|chat|visibility_off)-\w{8}\.svg)"?\)/g;

/** What the builder leaves undone, and a client would wait for. */
export async function finishBuild(pages: string): Promise<void> {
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
  const rewrite = (
    files: string,
    change: (text: string, name: string) => string | Promise<string>,
  ) =>
    globSync(files, { cwd: pages }).map(async (name) => {
      const file = join(pages, name);
      await writeFile(file, await change(await readFile(file, 'utf8'), name));
    });

  await Promise.all([
    ...rewrite('styles-*.css', withIcons),
    ...rewrite(
      'main-*.js',
      async (text, name) => compileAtOnce + withIcons(await minified(text, name)),
    ),
    ...rewrite(
      'chunk-*.js',
      async (text, name) =>
        (text.length < LARGEST_SCREEN ? compileAtOnce : '') + (await minified(text, name)),
    ),
  ]);
}

/** The builder joins its chunks after it has minified them: once more, they are a twentieth smaller. */
async function minified(script: string, name: string): Promise<string> {
  const { code, errors } = await minify(name, script, {
    module: true,
    compress: { target: 'es2022' },
  });
  if (errors.length) throw new Error(`${name} could not be minified: ${errors[0].message}`);
  return code;
}
