import { emblem as artwork, palette } from '../artwork.ts';
import { symbolPath } from '../pictures.ts';

const colours = {
  blue: ['#1cb5f2', '#00659f'],
  green: ['#3ccf9a', '#0b7a58'],
  violet: ['#9a8cf5', '#4d38b0'],
  orange: ['#ffb25c', '#cf5a08'],
  rose: ['#f2769f', '#a81c50'],
  graphite: ['#76858f', '#2b3740'],
} as const;

export type LogoColour = keyof typeof colours;

const dataAddress = (svg: string) =>
  `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`;

/** A white symbol on a coloured ground, which whoever shows it cuts round. */
export function logo(symbol: string, colour: LogoColour): string {
  const [light, deep] = colours[colour];
  return dataAddress(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">' +
      `<linearGradient id="g" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></linearGradient>` +
      `<path fill="url(#g)" d="M0 0h48v48H0z"/><path transform="translate(11 37) scale(.027)" fill="#fff" d="${symbolPath(symbol)}"/></svg>`,
  );
}

/** A large symbol in white, for a card with a ground of its own. */
export const emblem = (symbol: string, colour: LogoColour): string =>
  dataAddress(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 72 72">' +
      `<circle cx="36" cy="36" r="34" fill="#fff"/><path transform="translate(17 55) scale(.0396)" fill="${colours[colour][1]}" d="${symbolPath(symbol)}"/></svg>`,
  );

/** Above a notice of the programme: a coin on a plate, as large as it says. */
export function noticePicture(colour: LogoColour, symbol: string): string {
  const shades = palette[colour];
  return shades
    ? dataAddress(artwork(shades, symbol).replace('<svg', '<svg width="200" height="200"'))
    : '';
}
