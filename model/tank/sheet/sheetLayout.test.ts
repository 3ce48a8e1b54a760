import { expect, test } from 'vitest';
import { roundTo } from '#model/rounding.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { tankRuleModelFor } from '../plan/tankRuleModel.ts';
import { coursesFromDiameter } from '../record/sizing.ts';
import { defaultTank } from '../record/tank.ts';
import { sheetInfo, sheetLayoutFor, tankSheetLayout } from './sheetLayout.ts';

const OPTIONS = { paper: 'A3', compress: false, split: false } as const;
const small = { shellLength: 31_441, shellHeight: 12_000, bottomDia: 10_200, minPlate: 9000, minCourse: 2400 };
const usual = { shellLength: 125_714, shellHeight: 16_000, bottomDia: 40_200, minPlate: 9000, minCourse: 2000 };
const large = { ...usual, shellLength: 251_378, shellHeight: 20_000, bottomDia: 80_200 };

// biome-ignore format: one line is one sheet
test.each([
  // tank, options                              scale 1:  compression  shell w  h       bottom w  lod  font
  ['10 m',            small, {},                          [87,  1,     362,     138.16, 106.84,   2,   3.2]],
  ['40 m',            usual, {},                          [347, 1,     362,     46.07,  160,      2,   1.8]],
  ['40 m compressed', usual, { compress: true },          [112, 3.1,   362,     142.66, 106.34,   2,   3.2]],
  ['40 m in halves',  usual, { split: true },             [244, 1,     257.09,  142.66, 106.34,   2,   2.45]],
  ['80 m',            large, {},                          [694, 1,     362,     28.8,   160,      0,   1.8]],
  // Compression never stretches: a shell that is higher than its room stays as it is.
  ['10 m compressed', small, { compress: true },          [84,  1.03,  362,     142.66, 106.34,   2,   3.2]],
  ['40 m, both',      usual, { split: true, compress: true }, [244, 1, 257.09,  142.66, 106.34,   2,   2.45]],
])('%s', (_, tank, options, expected) => {
  const sheet = tankSheetLayout({ ...OPTIONS, ...tank, codeChars: 7, ...options });
  const { scaleN, compression, shell, bottomArea, lod, font } = sheet;
  const found = [scaleN, compression, shell.w, shell.h, bottomArea.w, lod, font].map((one) => roundTo(one, 2));
  expect(found).toEqual(expected);
  const { x, y, w, h } = sheet.frame;
  for (const box of [sheet.shell, sheet.bottomArea, sheet.legend, sheet.progress, sheet.title])
    expect([box.x >= x, box.y >= y, box.x + box.w <= x + w, box.y + box.h <= y + h, box.w > 0, box.h > 0]).not.toContain(false);
});

test('its summary, and a tank without measures', () => {
  const of = (over: object) => tankSheetLayout({ ...OPTIONS, ...usual, ...over });
  expect(sheetInfo(of({ compress: true }), 'tr')).toBe('ölçek ≈ 1:112 (×3.1) · LOD 2 · punto 3.2 mm (≥ 1.8)');
  expect(sheetInfo(of({ shellLength: 460_000 }), 'en')).toBe('scale ≈ 1:1,271 · LOD 0 · text 1.8 mm (≥ 1.8)');
  expect(of({ shellLength: 0, shellHeight: -1, bottomDia: 0 }).kx).toBeGreaterThan(0);
});

test('a low course on top takes the codes off no other', () => {
  const size = { diameter: 80_000, courseHeight: 2400, plateLength: 10_000 };
  const lodOf = (height: number) => {
    const tank = defaultTank({ diameter: size.diameter, courses: coursesFromDiameter({ ...size, height }) });
    const model = tankRuleModelFor(withTanks(newProject(''), [tank]), tank);
    return sheetLayoutFor(model, { ...OPTIONS, split: true }).lod;
  };
  expect([19_200, 20_000].map(lodOf)).toEqual([2, 2]);
});
