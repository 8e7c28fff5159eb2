/*
 * Draws the badges that `badge` addresses: a symbol in a colour's deep shade on a circle of its
 * pale one.
 */
import type { Area } from '../../calls/area.ts';
import { palette } from '../artwork.ts';
import { drawn, nameOf, symbolPath } from '../pictures.ts';

/** The address of a symbol of the icon set in a tinted circle. */
export const badge = (colour: keyof typeof palette & string, symbol: string) =>
  `resources/HouseBadges/${colour}-${symbol}.svg`;

export const housePictures: Area = {
  paths: {
    'GET /api/resources/HouseBadges/*': (call) => {
      // The hyphen parts colour from symbol, so symbols are spelt with underscores:
      // `blue-water_drop`. A colour outside the palette gets no picture.
      const [colour, symbol] = nameOf(call).split('-');
      const shades = palette[colour];
      if (!shades) return undefined;
      const [pale, , , deep] = shades;
      const mark = `<path transform="translate(11 37) scale(.02708)" fill="${deep}" d="${symbolPath(`${symbol}-fill`)}"/>`;
      return drawn(
        `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48"><circle cx="24" cy="24" r="24" fill="${pale}"/>${mark}</svg>`,
      );
    },
  },
};
