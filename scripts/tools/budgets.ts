import { readFileSync } from 'node:fs';
import { join, posix } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { root } from './project.ts';

/** The builder's account of its files. */
export interface Stats {
  outputs: Record<string, { inputs: object; imports: { path: string; kind: string }[] }>;
}

export interface Load {
  name: string;
  files: string[];
  /** Compressed, in kB, as is the budget. */
  size: number;
  budget: number;
}

/**
 * With its font, two small answers of the bank and the headers, the sign-in page costs 17 kB more
 * than its page, script and styles, and must stay under 205 kB. The last five were given when each
 * change of the core had begun with a search for bytes: a slow phone fetches them in 25 ms.
 */
const FIRST_LOAD = 188;
/** Fetched while the client signs in. The last one was given for balances that outlast a lost connection. */
const WAY_TO_MAIN_PAGE = 78;

const wayList = 'src/shell/root/cabinet-ahead.ts';

/** The source files that are fetched while the client signs in. */
export function wayToMainPage(): string[] {
  const text = readFileSync(join(root, wayList), 'utf8');
  return [...text.matchAll(/import\('(.+?)'\)/g)].map(([, name]) =>
    name.startsWith('.')
      ? posix.join(posix.dirname(wayList), `${name}.ts`)
      : `${name.replace('@bank', 'src')}.ts`,
  );
}

export function chunkOf({ outputs }: Stats, source: string): string {
  const chunk = Object.keys(outputs).find((name) => source in outputs[name].inputs);
  if (!chunk) throw new Error(`The build does not hold ${source}`);
  return chunk;
}

/** What a built release makes a client wait for, beside the budgets. */
export function loadsOf(pages: string, { outputs }: Stats, way = wayToMainPage()): Load[] {
  const read = (file: string) => readFileSync(join(pages, file));
  const withImports = (files: string[]) => {
    const all = new Set(files);
    for (const file of all) {
      for (const { path, kind } of outputs[file]?.imports ?? []) {
        if (kind === 'import-statement') all.add(path);
      }
    }
    return [...all];
  };
  const load = (name: string, files: string[], budget: number): Load => {
    const bytes = files.reduce((sum, file) => sum + brotliCompressSync(read(file)).length, 0);
    return { name, files, size: bytes / 1000, budget };
  };

  const linked = String(read('index.html')).match(/(?<=(src|href)=")[\w-]+\.(js|css)(?=")/g) ?? [];
  const first = withImports(['index.html', ...linked]);
  const later = withImports(way.map((source) => chunkOf({ outputs }, source))).filter(
    (file) => !first.includes(file),
  );
  return [
    load('the first load', first, FIRST_LOAD),
    load('the way to the main page', later, WAY_TO_MAIN_PAGE),
  ];
}

export const describe = ({ name, files, size, budget }: Load) =>
  `${name} is ${size.toFixed(1)} kB of ${budget}, in ${files.length} files`;
