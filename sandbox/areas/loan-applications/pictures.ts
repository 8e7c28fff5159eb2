import type { Area } from '../../calls/area.ts';
import { emblem, palette } from '../artwork.ts';
import { drawn, nameOf } from '../pictures.ts';

/** Width, height, and the side of the emblem in the lower right corner. */
const shapes: Partial<Record<string, readonly [number, number, number]>> = {
  page: [390, 180, 150],
  big: [328, 186, 130],
  small: [156, 156, 92],
};

/** The pictures of programmes, under dark text: a colour, a symbol and a shape. */
export const programPictures: Area = {
  paths: {
    'GET /api/resources/CreditPrograms/*': (call) => {
      const [colour, symbol, name] = nameOf(call).split('-');
      const shades = palette[colour];
      const shape = shapes[name];
      if (!shades || !shape) return undefined;
      const [width, height, side] = shape;
      const [x, y] = [width - side - 2, height - side - 2];
      const inset = emblem(shades, symbol).replace(
        '<svg ',
        `<svg x="${x}" y="${y}" width="${side}" height="${side}" `,
      );
      const rings = [0.62, 0.92].map(
        (radius) => `<circle cx="${x + side / 2}" cy="${y + side / 2}" r="${side * radius}"/>`,
      );
      return drawn(
        `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">` +
          `<rect width="100%" height="100%" fill="${shades[1]}"/>` +
          `<g fill="#fff" fill-opacity=".28">${rings.join('')}</g>${inset}</svg>`,
      );
    },
  },
};
