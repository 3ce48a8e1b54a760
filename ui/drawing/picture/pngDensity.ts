// Tells programs how large a PNG is meant to be: without it a page of text shows it at the screen's resolution.
import { MM_PER_INCH } from '#model/lengths.ts';

/** The signature and the first chunk, which the density may follow. */
const HEAD = 33; // bytes

export function withDensity(png: Uint8Array<ArrayBuffer>, dpi: number): Uint8Array<ArrayBuffer> {
  const chunk = new DataView(new ArrayBuffer(21));
  const perMetre = Math.round((dpi * 1000) / MM_PER_INCH);
  chunk.setUint32(0, 9); // bytes of data
  chunk.setUint32(4, 0x70485973); // "pHYs"
  chunk.setUint32(8, perMetre);
  chunk.setUint32(12, perMetre);
  chunk.setUint8(16, 1); // the unit is the metre
  chunk.setUint32(17, crc32(new Uint8Array(chunk.buffer, 4, 13)));
  const whole = new Uint8Array(png.length + chunk.byteLength);
  whole.set(png.subarray(0, HEAD));
  whole.set(new Uint8Array(chunk.buffer), HEAD);
  whole.set(png.subarray(HEAD), HEAD + chunk.byteLength);
  return whole;
}

function crc32(bytes: Uint8Array): number {
  let crc = -1;
  for (const byte of bytes) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit += 1) crc = (crc >>> 1) ^ (crc & 1 ? 0xedb88320 : 0);
  }
  return ~crc >>> 0;
}
