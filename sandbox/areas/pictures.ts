import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Reply } from '../calls/replies.ts';
import { badge } from '../web/png.ts';

/** Two shades of each card; also the names by which the books speak of card pictures. */
const cards: Record<string, readonly [string, string]> = {
  'mir-blue': ['#00adef', '#00558f'],
  'mir-violet': ['#8a7bf0', '#43309c'],
  'mir-green': ['#3ccf9a', '#0b6b50'],
  'mir-graphite': ['#5d6b78', '#1c252d'],
  default: ['#9fb0bd', '#5f7180'],
};

const mark = 'M20 45c5 0 7-3 7-10V20h18v25h-7V26h-4v9c0 11-5 16-14 16z';

function card([light, dark]: readonly [string, string], small: boolean): string {
  const shade = `<defs><linearGradient id="s" x1="1" y1="0" x2="0" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>`;
  const plate = '<rect width="344" height="216" rx="16" fill="url(#s)"/>';
  const arcs =
    '<g fill="none" stroke="#fff" stroke-opacity=".14" stroke-width="28"><circle cx="300" cy="20" r="90"/><circle cx="300" cy="20" r="160"/></g>';
  const logo = small
    ? `<path transform="translate(236 -14) scale(1.8)" fill="#fff" d="${mark}"/>`
    : `<path transform="translate(10 6) scale(.9)" fill="#fff" d="${mark}"/><text x="316" y="192" text-anchor="end" fill="#fff" font-family="Roboto, Arial, sans-serif" font-size="30" font-weight="800" letter-spacing="1">МИР</text>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 344 216">${shade}<clipPath id="c"><rect width="344" height="216" rx="16"/></clipPath><g clip-path="url(#c)">${plate}${arcs}</g>${logo}</svg>`;
}

const bankColours = [
  [23, 179, 114],
  [239, 127, 26],
  [76, 152, 210],
  [165, 2, 53],
  [98, 84, 190],
] as const;

const symbols = join(
  dirname(createRequire(import.meta.url).resolve('@material-symbols/svg-400/package.json')),
  'rounded',
);

/** The outline of a symbol of the icon set, in a square of 960 that stands on the origin. */
export const symbolPath = (name: string) =>
  / d="([^"]*)"/.exec(readFileSync(join(symbols, `${name}.svg`), 'utf8'))?.[1];

export const drawn = (svg: string) => new Reply(200, Buffer.from(svg), 'image/svg+xml');
export const nameOf = ({ incoming }: Call) => incoming.path.replace(/^.*\/|\.\w+$/g, '');

/** Pictures that the bank's lists of cards, deposits and buttons point to. */
export const pictures: Area = {
  paths: {
    /** A card; `-small` after its name leaves out what couldn't be read in a thumbnail. */
    'GET /api/resources/Cards/*': (call) => {
      const name = nameOf(call);
      const small = name.endsWith('-small');
      const colours = cards[name.replace(/-small$/, '')];
      return colours ? drawn(card(colours, small)) : undefined;
    },

    /** Logos of other banks by their identifier; a bank always has the same colour. */
    'GET /api/resources/BankPayerID/*': (call) => {
      const colour = bankColours[Number(nameOf(call).slice(-6)) % bankColours.length];
      return colour && new Reply(200, badge(colour), 'image/png');
    },

    /** Any symbol of the icon set by its name, in the accent colour. */
    'GET /api/resources/Icons/*': (call) => {
      const file = join(symbols, `${nameOf(call)}.svg`);
      if (!existsSync(file)) return undefined;
      return drawn(readFileSync(file, 'utf8').replace('<svg ', '<svg fill="#0077bd" '));
    },
  },
};
