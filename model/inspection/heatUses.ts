// Where the material of a heat went.
import { oncePerVersion } from '#model/perRecord.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import type { LayoutPlate } from '#model/tank/plates/tankLayout.ts';
import { plateEntry } from '#model/tank/record/entries.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import { heatKey } from './record/heatKey.ts';
import type { InspectionRecord } from './record/inspection.ts';

export interface HeatWeld {
  weld: WeldRecord;
  /** Which of its two parts is of the heat; the first when both are. */
  side: 1 | 2;
}

export interface HeatPlate {
  plate: LayoutPlate;
  tank: TankDefinition;
}

export interface HeatUses {
  welds: readonly HeatWeld[];
  plates: readonly HeatPlate[];
}

/** What a project has made of each heat, by its key. */
export const usesByHeat = oncePerVersion((project: WeldLogProject): ReadonlyMap<string, HeatUses> => {
  const found = new Map<string, { welds: HeatWeld[]; plates: HeatPlate[] }>();
  const usesOf = (key: string) => {
    const uses = found.get(key) ?? { welds: [], plates: [] };
    found.set(key, uses);
    return uses;
  };
  for (const weld of project.welds) {
    const [first, second] = [heatKey(weld.heat1), heatKey(weld.heat2)];
    if (first) usesOf(first).welds.push({ weld, side: 1 });
    if (second && second !== first) usesOf(second).welds.push({ weld, side: 2 });
  }
  for (const tank of tanksOf(project))
    for (const plate of heatedPlates(tank)) usesOf(heatKey(plate.heatNo)).plates.push({ plate, tank });
  return found;
});

/** The plates whose heat is known. A tank without one needs no layout for this. */
const heatedPlates = oncePerVersion((tank: TankDefinition): readonly LayoutPlate[] =>
  Object.keys(tank.plateData).some((key) => heatKey(plateEntry(tank, key).heatNo))
    ? layoutOf(tank).plates.filter(({ heatNo }) => heatKey(heatNo))
    : [],
);

const keyOf = oncePerVersion(({ item }: InspectionRecord) => heatKey(item.heatNo));

export const inspectionsOfHeat = (records: readonly InspectionRecord[], heat: string): InspectionRecord[] => {
  const key = heatKey(heat);
  return key === '' ? [] : records.filter((record) => keyOf(record) === key);
};
