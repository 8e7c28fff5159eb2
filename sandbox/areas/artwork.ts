/*
 * Draws SVG pictures on request from a two-part name. The first part picks four shades from the
 * palette; the second is either a ground, drawn as a backdrop, or else a symbol, which `emblem`
 * puts on a plate. The pieces are strings joined into one drawing, and they depend on each other
 * through the gradient's id "g", which `shade` defines and the others fill with.
 */
import type { Area } from '../calls/area.ts';
import { drawn, nameOf, symbolPath } from './pictures.ts';

/** From the palest shade to the deepest. */
export type Shades = readonly [pale: string, soft: string, light: string, deep: string];

/**
 * Keys are the first part of a picture's name. The order of the shades matters, as the drawing
 * functions pick them by position.
 */
export const palette: Partial<Record<string, Shades>> = {
  blue: ['#e9f7fe', '#c4e9fa', '#1cb5f2', '#00558f'],
  green: ['#e9f9f1', '#bfedd8', '#3ccf9a', '#0b6b50'],
  violet: ['#f1eeff', '#d8d1fb', '#8a7bf0', '#43309c'],
  orange: ['#fff3e3', '#ffd9ab', '#ffab52', '#b5480a'],
};

const svg = (box: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${box}">${content}</svg>`;
/**
 * With `x2` at 1 the gradient runs from corner to corner, with 0 straight down.
 */
const shade = (from: string, to: string, x2 = 1) =>
  `<linearGradient id="g" x2="${x2}" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;
/**
 * The opacity applies to each circle separately, so the inner one, lying over the outer, looks
 * brighter. A radius of 64 gives an outer ring of 92.8.
 */
const rings = (x: number, y: number, radius: number, opacity: number) =>
  `<g fill="#fff" fill-opacity="${opacity}"><circle cx="${x}" cy="${y}" r="${radius}"/><circle cx="${x}" cy="${y}" r="${radius * 1.45}"/></g>`;
/**
 * Needs `shade` in the same drawing, or the fill has nothing to refer to.
 */
const ground = '<rect width="100%" height="100%" fill="url(#g)"/>';
/**
 * The star reaches 5 units from its centre, so a size of 1.3 makes it 6.5.
 */
const spark = (x: number, y: number, size: number) =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0-5Q.8-.8 5 0 .8.8 0 5-.8.8-5 0-.8-.8 0-5" fill="#fff"/>`;

const grounds: Partial<Record<string, (shades: Shades) => string>> = {
  /** Under dark text. */
  pale: ([pale, soft]) => svg('432 144', shade(pale, soft) + ground + rings(368, 96, 64, 0.25)),
  /** These two under white text. */
  deep: ([, , light, deep]) =>
    svg(
      '432 144',
      shade(deep, deep) +
        ground +
        `<g opacity=".35" fill="${light}"><circle cx="400" cy="110" r="90"/><circle cx="400" cy="110" r="135" opacity=".5"/></g>`,
    ),
  // Both stops are the same shade, which gives a flat fill while `ground` still works. The circles
  // are centred on 195, half the width of 390.
  screen: ([, , light, deep]) =>
    svg(
      '390 844',
      shade(deep, deep, 0) +
        ground +
        `<g opacity=".3" fill="${light}"><circle cx="195" cy="290" r="150"/><circle cx="195" cy="290" r="220" opacity=".6"/><circle cx="195" cy="290" r="300" opacity=".3"/></g>`,
    ),
};

/** A symbol of the icon set on a tilted plate, with a coin. */
export function emblem([, , light, deep]: Shades, symbol: string): string {
  // Later parts cover earlier ones, so the coin and sparks must come last. The symbol is scaled by
  // .05: one 960 units wide becomes 48 and spans 44 to 92, the middle of a plate that spans 32 to
  // 104.
  return svg(
    '144 144',
    shade(light, deep) +
      '<filter id="d" x="-30%" y="-30%" width="160%" height="180%"><feDropShadow dy="4" stdDeviation="4" flood-color="#1d2831" flood-opacity=".22"/></filter>' +
      '<rect x="46" y="36" width="68" height="68" rx="16" fill="#fff" transform="rotate(12 80 70)" filter="url(#d)"/>' +
      '<g transform="rotate(-8 68 78)"><rect x="32" y="42" width="72" height="72" rx="18" fill="url(#g)" filter="url(#d)"/>' +
      `<path transform="translate(44 102) scale(.05)" fill="#fff" d="${symbolPath(symbol)}"/></g>` +
      '<circle cx="108" cy="108" r="13" fill="#ffc94d" filter="url(#d)"/><path transform="translate(108.5 108) scale(.9)" d="M-2.5 7V-7H2a4 4 0 0 1 0 8h-7.5m0 3.2H2" fill="none" stroke="#9a5b00" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>' +
      spark(24, 42, 1.3) +
      spark(126, 80, 0.8),
  );
}

/** The pictures of stories, banners, teasers and campaigns. */
export const artwork: Area = {
  paths: {
    /** A colour, a hyphen, and a ground or a symbol: `green-screen`, `green-savings`. */
    'GET /api/resources/Artwork/*': (call) => {
      const [colour, name] = nameOf(call).split('-');
      const shades = palette[colour];
      // Grounds are tried first, so a symbol with a ground's name could not be reached. A colour
      // outside the palette yields undefined instead of a picture.
      return shades && drawn(grounds[name]?.(shades) ?? emblem(shades, name));
    },
  },
};
