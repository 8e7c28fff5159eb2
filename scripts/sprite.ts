// Draws every icon of the application into one file, `public/sprite.svg`. A name without a drawing
// fails here, before a client could see the gap.
import { existsSync, globSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const project = fileURLToPath(new URL('..', import.meta.url));
const set = `${project}node_modules/@material-symbols/svg-400/rounded`;

/** The table of icons: a name that screens use → a drawing of the icon set, or `own/…` of `icons/`. */
export function iconTable(): Record<string, string> {
  return JSON.parse(readFileSync(`${project}icons/icons.json`, 'utf8'));
}

/** The ways to ask for an icon: by its address, by `tv-icon`, through a menu row, through a button, as data. */
const askings = [
  /sprite\.svg#([^'"`$\s]+)['"`]/g,
  /<tv-icon\b[^>]*?\sname="([^"{]+)"/g,
  /\s(?:mainIcon|arrowIcon)="([^"{]+)"/g,
  /\biconName: '([^']+)'/g,
  // The items of the tab bar, known by their `tab`, have drawings of their own.
  /(?<!\btab\??: [^{}]*)\b[iI]con: '([\w-]+)'/g,
];

export function iconsIn(source: string): string[] {
  return askings.flatMap((asking) => [...source.matchAll(asking)].map(([, name]) => name));
}

/** The names that the sources ask for in so many words, with the file that does. */
export function usedIcons(): Map<string, string> {
  const used = new Map<string, string>();
  for (const file of globSync('src/**/*.{ts,html}', { cwd: project })) {
    if (file.endsWith('.test.ts')) continue;
    const source = readFileSync(project + file, 'utf8');
    for (const name of iconsIn(source)) used.set(name, file);
  }
  return used;
}

function drawing(name: string, path: string): string {
  const file = path.startsWith('own/') ? `${project}icons/${path}.svg` : `${set}/${path}.svg`;
  if (!existsSync(file)) throw new Error(`Icon "${name}": there is no drawing "${path}"`);
  const [, head, shapes] = /<svg([^>]*)>(.*)<\/svg>/s.exec(readFileSync(file, 'utf8')) ?? [];
  const box = /viewBox="([^"]+)"/.exec(head ?? '')?.[1];
  if (!box) throw new Error(`Icon "${name}": "${path}" is no drawing with a viewBox`);
  return `<symbol id="${name}" viewBox="${box}">${shapes.trim()}</symbol>`;
}

/** The whole sprite as text. */
export function sprite(table = iconTable(), used = usedIcons()): string {
  for (const [name, file] of used) {
    if (!table[name]) throw new Error(`${file} asks for the icon "${name}", which has no drawing`);
  }
  // Equal drawings stand side by side, where compression makes the second one nearly free.
  const names = Object.entries(table).sort((a, b) => a[1].localeCompare(b[1]));
  const symbols = names.map(([name, path]) => drawing(name, path)).join('\n');
  return `<svg xmlns="http://www.w3.org/2000/svg">\n${symbols}\n</svg>\n`;
}

if (import.meta.filename === process.argv[1]) {
  writeFileSync(`${project}public/sprite.svg`, sprite());
}
