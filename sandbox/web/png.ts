/*
 * Draws a round badge pixel by pixel and packs it into a PNG in memory.
 */
import { crc32, deflateSync } from 'node:zlib';

const chunk = (type: string, content: Uint8Array) => {
  const named = Buffer.concat([Buffer.from(type), content]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(content.length, 0);
  // The checksum covers type and content but not the length, which is why the frame is split
  // around them.
  frame.writeUInt32BE(crc32(named), 4);
  return Buffer.concat([frame.subarray(0, 4), named, frame.subarray(4)]);
};

/** A round badge with a lighter ring inside, for logos that are asked for as PNG. */
export function badge([red, green, blue]: readonly [number, number, number], size = 92): Buffer {
  const middle = (size - 1) / 2;
  // Each row begins with a filter byte, left at 0 for no filter: 1 + 92 * 4 = 369 bytes at the
  // default size.
  const rows = Buffer.alloc(size * (1 + size * 4));
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      const distance = Math.hypot(x - middle, y - middle);
      const light = Math.abs(distance - size / 4) < size / 16 ? 0.85 : 0;
      // Opacity fades over the last pixel: at size 92 a distance of 45.5 gives 0.5, and 46 or more
      // gives 0.
      const edge = Math.min(1, Math.max(0, size / 2 - distance));
      const colours = [red, green, blue].map((colour) => colour + (255 - colour) * light);
      rows.set([...colours, edge * 255], y * (1 + size * 4) + 1 + x * 4);
    }
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(size, 0);
  head.writeUInt32BE(size, 4);
  head.set([8, 6], 8); // Eight bits a channel, colour with transparency.
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}
