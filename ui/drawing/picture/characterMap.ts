// Which glyph of a TrueType font stands for a character.

type Lookup = (codePoint: number) => number;

/** A table for all of Unicode goes before one for its first 65,536 characters. Without either, everything is glyph 0. */
export function characterMap(data: DataView, cmap: number): Lookup {
  const records = Array.from({ length: data.getUint16(cmap + 2) }, (_, i) => cmap + 4 + 8 * i);
  const maps = records.map((at) => {
    const [platform, encoding] = [data.getUint16(at), data.getUint16(at + 2)];
    const map = cmap + data.getUint32(at + 4);
    const format = data.getUint16(map);
    const isUnicode = platform === 0 || platform === 3;
    return {
      map,
      isFull: format === 12 && isUnicode,
      isBasic: format === 4 && isUnicode && encodingFits(platform, encoding),
    };
  });
  const full = maps.find(({ isFull }) => isFull);
  if (full) return (codePoint) => findInGroups(data, full.map, codePoint);
  const basic = maps.find(({ isBasic }) => isBasic);
  return basic ? (codePoint) => findInSegments(data, basic.map, codePoint) : () => 0;
}

/** Whether the map goes by Unicode. Windows' encoding for symbols has signs of its own in the places of letters. */
const encodingFits = (platform: number, encoding: number): boolean => platform === 0 || encoding === 1;

/** Format 12: sorted groups of neighbours, each with its first and last character and its first glyph. */
function findInGroups(data: DataView, map: number, codePoint: number): number {
  let [low, high] = [0, data.getUint32(map + 12) - 1];
  while (low <= high) {
    const middle = (low + high) >> 1;
    const group = map + 16 + 12 * middle;
    const first = data.getUint32(group);
    if (codePoint < first) high = middle - 1;
    else if (codePoint > data.getUint32(group + 4)) low = middle + 1;
    else return data.getUint32(group + 8) + codePoint - first;
  }
  return 0;
}

/** Format 4: sorted segments, whose ends, starts, shifts and lists of glyphs stand in four arrays. */
function findInSegments(data: DataView, map: number, codePoint: number): number {
  const size = data.getUint16(map + 6); // of each array, in bytes
  const ends = map + 14;
  const starts = ends + size + 2;
  for (let at = 0; at < size; at += 2) {
    if (data.getUint16(ends + at) < codePoint) continue;
    const first = data.getUint16(starts + at);
    if (codePoint < first) return 0;
    const shift = data.getInt16(starts + size + at);
    const list = starts + 2 * size + at;
    const offset = data.getUint16(list); // from where it stands itself
    const glyph = offset === 0 ? codePoint : data.getUint16(list + offset + 2 * (codePoint - first));
    return offset !== 0 && glyph === 0 ? 0 : (glyph + shift) & 0xffff;
  }
  return 0;
}
