// What users write on single seams and plates.
import { type Change, changed } from '#model/change.ts';
import { seamEntry } from '../record/entries.ts';
import { editEntries, storedEntry } from '../record/entryEdits.ts';
import type { PlateDataEntry, SeamDataEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

/** Gives many seams a new value each. */
export function setSeams(
  tank: TankDefinition,
  changes: Iterable<readonly [key: string, change: Change<SeamDataEntry>]>,
): TankDefinition {
  const seamData = editEntries(tank.seamData, changes);
  return seamData === tank.seamData ? tank : { ...tank, seamData };
}

export const setSeam = (tank: TankDefinition, key: string, change: Change<SeamDataEntry>): TankDefinition =>
  setSeams(tank, [[key, change]]);

/** Puts the weld on the seam, and takes it from any other. Without a weld the seam bears none from now on. */
export function linkSeam(tank: TankDefinition, seamKey: string, weldId: string | undefined): TankDefinition {
  const others = Object.keys(tank.seamData).filter(
    (key) => weldId && key !== seamKey && seamEntry(tank, key).weldId === weldId,
  );
  return setSeams(tank, [...others.map((key) => [key, { weldId: '' }] as const), [seamKey, { weldId: weldId ?? '' }]]);
}

/** A blank code gives the seam its default one again. */
export const setSeamCode = (tank: TankDefinition, key: string, code: string): TankDefinition =>
  setSeam(tank, key, { code: code.trim() || undefined });

/** An empty value leaves the plate. */
export function setPlateData(tank: TankDefinition, key: string, change: Change<PlateDataEntry>): TankDefinition {
  const entry = storedEntry(tank.plateData, key);
  const values = Object.entries<unknown>({ ...entry, ...change });
  const next = changed(
    entry,
    Object.fromEntries(values.map(([name, value]) => [name, value === '' ? undefined : value])),
  );
  return next === entry ? tank : { ...tank, plateData: { ...tank.plateData, [key]: next } };
}
