import { globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
// Comes with @angular/build, always in the version that it needs: package.json must not name another.
import { rolldown } from 'rolldown';
import type { Stats } from './budgets.ts';
import { type Fetch, groupPieces } from './file-groups.ts';

/** Every client takes this way at every start, and each page only now and then. */
const WEIGHT_OF_WAY = 50;

/**
 * The builder makes a file of whatever the same pages share: hundreds of small ones, of which a page
 * asks for dozens, one after the other. This lays them together, minifies them once more, and
 * returns the account of the new files.
 *
 * @param way The chunks that are fetched while the client signs in: no later page waits for them.
 */
export async function joinChunks(pages: string, stats: Stats, way: string[]): Promise<Stats> {
  const [main] = globSync('main-*.js', { cwd: pages });
  const scripts = globSync('{main,chunk}-*.js', { cwd: pages });
  const { outputs } = stats;
  const ofKind = (name: string, wanted: string) =>
    outputs[name].imports
      .filter(({ path, kind }) => kind === wanted && path in outputs)
      .map(({ path }) => path);
  const withImports = (names: string[]) =>
    spread(names, (name) => ofKind(name, 'import-statement'));

  const first = withImports([main]);
  const onWay = without(withImports(way), first);
  const beforeSignIn = spread([main], (name) =>
    [...withImports([name])]
      .flatMap((one) => ofKind(one, 'dynamic-import'))
      .filter((one) => !way.includes(one)),
  );
  const onUse = new Set(scripts.flatMap((name) => ofKind(name, 'dynamic-import')));
  const fetches: Fetch[] = [...onUse].map((name) => {
    const pieces = without(withImports([name]), first);
    return { pieces: beforeSignIn.has(name) ? pieces : without(pieces, onWay), weight: 1 };
  });
  fetches.push({ pieces: onWay, weight: WEIGHT_OF_WAY });

  const pieces = new Map(
    scripts
      .filter((name) => !first.has(name))
      .map((name) => [
        name,
        { size: readFileSync(join(pages, name)).length, imports: ofKind(name, 'import-statement') },
      ]),
  );
  const groups = new Map<string, string>();
  groupPieces(pieces, fetches).forEach((names, index) => {
    for (const name of names) groups.set(name, `group-${index}`);
  });

  const bundle = await rolldown({
    input: { main: join(pages, main) },
    preserveEntrySignatures: 'allow-extension',
    // A piece that is used at once by one page and later by another is no fault.
    onLog: (level, log, handle) => {
      if (log.code !== 'INEFFECTIVE_DYNAMIC_IMPORT') handle(level, log);
    },
  });
  const { output } = await bundle.generate({
    minify: { compress: { target: 'es2022' }, mangle: true, codegen: true },
    entryFileNames: main,
    chunkFileNames: 'chunk-[hash].js',
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [{ debugName: 'files', name: (file) => groups.get(basename(file)) ?? 'main' }],
    },
  });
  await bundle.close();

  const kept = Object.entries(outputs).filter(([name]) => !scripts.includes(name));
  const fresh: Stats = { outputs: Object.fromEntries(kept) };
  for (const name of scripts) rmSync(join(pages, name));
  for (const file of output) {
    if (file.type !== 'chunk') throw new Error(`Joining the chunks made a ${file.fileName}`);
    writeFileSync(join(pages, file.fileName), file.code);
    fresh.outputs[file.fileName] = {
      inputs: Object.assign({}, ...file.moduleIds.map((id) => outputs[basename(id)]?.inputs)),
      imports: [
        ...file.imports.map((path) => ({ path, kind: 'import-statement' })),
        ...file.dynamicImports.map((path) => ({ path, kind: 'dynamic-import' })),
      ],
    };
  }
  return fresh;
}

/** These and all that they lead to. */
function spread(names: string[], next: (name: string) => string[]): Set<string> {
  const all = new Set(names);
  for (const name of all) for (const one of next(name)) all.add(one);
  return all;
}

const without = (names: Set<string>, others: Set<string>) =>
  new Set([...names].filter((name) => !others.has(name)));
