/*
 * Lays out a tank with one patch on an A3 sheet and checks where filmGlyphs puts the films around
 * it. Places on paper are turned back into steps of 500 mm of the tank, counted from the middle of
 * the patch, so the expected values read as sides and corners.
 */
import { expect, test } from 'vitest';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { type TankRuleModel, tankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { tankSheetLayout } from '#model/tank/sheet/sheetLayout.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { projectView, withTanks } from '#model/weldlog/tankViews.ts';
import { filmGlyphs } from './filmGlyphs.ts';
import { PaperShell } from './shellPieces.ts';

registerTankRules();

test('the sheet of a repaired tank shows the films around a new plate, each on its side', () => {
  const door = { id: 'p1', tag: 'DS1', kind: 'door', shape: 'rect', angle: 90, elevation: 1200 } as const;
  const tank = defaultTank({
    ...{ api653: { enabled: true }, erection: { 'C:0': { state: 'erected' } } },
    patches: [{ ...door, w: 2000, h: 1000, thickness: 10 }],
  });
  const model = tankRuleModel(projectView(withTanks(newProject('P'), [tank]))) as TankRuleModel;
  const { shellLength, shellHeight, courses } = model.layout;
  const options = { paper: 'A3', compress: false, split: false } as const;
  const sheet = tankSheetLayout({ ...options, shellLength, shellHeight, bottomDia: tank.diameter });
  const shell = new PaperShell(sheet, model.layout);
  // An angle of 90° is a quarter of the ring, and 1200 is the elevation of the patch.
  const middle = shell.at({ x: (courses[0]?.length ?? 0) / 4, y: 1200 });
  // The edges lie 1000 and 500 from the middle, which gives ±2 across and ±1 up or down.
  const side = (mm: number) => Math.round(mm / sheet.kx / 500);
  // A glyph without bars falls back to the middle and would show up as '0 0'.
  const places = filmGlyphs({ model, sheet, shell }).map(({ bars: [bar = middle] }) => {
    const { x, y, w, h } = { w: 0, h: 0, ...bar };
    return `${side(x + w / 2 - middle.x)} ${side(middle.y - y - h / 2)}`;
  });
  expect(places.sort()).toEqual(['-2 -1', '-2 0', '-2 1', '0 -1', '2 -1', '2 1']);
});
