// Where the material of a heat went.
import { oncePerVersion } from '../perRecord.ts';
import type { WeldLogProject } from '../weldlog/record/project.ts';
import type { WeldRecord } from '../weldlog/record/weld.ts';
import { heatKey } from './record/heatKey.ts';
import type { InspectionRecord } from './record/inspection.ts';

export interface HeatWeld {
  weld: WeldRecord;
  /** Which of its two parts is of the heat; the first when both are. */
  side: 1 | 2;
}

/** The welds of a project by the heat keys of their parts. */
export const weldsByHeat = oncePerVersion(({ welds }: WeldLogProject): ReadonlyMap<string, readonly HeatWeld[]> => {
  const found = new Map<string, HeatWeld[]>();
  for (const weld of welds)
    for (const [key, side] of new Map([
      [heatKey(weld.heat2), 2],
      [heatKey(weld.heat1), 1],
    ] as const)) {
      if (key === '') continue;
      const uses = found.get(key);
      if (uses) uses.push({ weld, side });
      else found.set(key, [{ weld, side }]);
    }
  return found;
});

const keyOf = oncePerVersion(({ item }: InspectionRecord) => heatKey(item.heatNo));

export const inspectionsOfHeat = (records: readonly InspectionRecord[], heat: string): InspectionRecord[] => {
  const key = heatKey(heat);
  return key === '' ? [] : records.filter((record) => keyOf(record) === key);
};
