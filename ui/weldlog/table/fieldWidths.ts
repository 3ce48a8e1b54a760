import { oncePerVersion } from '#model/perRecord.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldNoWidth } from '../weld/weldNoWidth.ts';

/** In px: a cell's padding; a doubt about the welders has its mark beside them. */
const [PADDING, MARK] = [18, 16];

/** In px: room for so many characters, as wide as they are on average in these texts, between the least and the most. */
const room = (characters: number, width: number, least: number, most: number) =>
  Math.min(most, Math.max(least, Math.ceil(characters * width) + PADDING));

/** How wide the columns are whose texts are short in one project and long in another, by their keys. */
export const fieldWidths = oncePerVersion((welds: readonly WeldRecord[]): Readonly<Record<string, number>> => {
  let [lines, spools, procedures, stamps, materials] = [0, 0, 0, 0, 0];
  for (const { line, spool, wps, welders, material } of welds) {
    lines = Math.max(lines, line.length);
    spools = Math.max(spools, spool.length);
    procedures = Math.max(procedures, wps.length);
    stamps = Math.max(stamps, welders.length);
    materials = Math.max(materials, material.length);
  }
  return {
    weldNo: weldNoWidth({ welds }),
    line: room(lines, 7.6, 116, 220),
    spool: room(spools, 7.6, 79, 140),
    wps: room(procedures, 8.8, 104, 170),
    welders: room(stamps, 6.4, 84, 164) + MARK,
    material: room(materials, 8, 100, 150),
  };
});
