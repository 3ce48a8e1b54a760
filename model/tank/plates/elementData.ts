// What users have added to a plate or a seam, as the layout shows it.
import { plateEntry, seamEntry, userCode } from '../record/entries.ts';
import type { PlateDataEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

/** The user's code stands before the default one. */
export const codedSeam = (tank: TankDefinition, key: string, defaultCode: string) => ({
  key,
  code: userCode(seamEntry(tank, key)) ?? defaultCode,
  defaultCode,
});

export const codedPlate = (tank: TankDefinition, key: string, defaultCode: string) => ({
  key,
  code: userCode(plateEntry(tank, key)) ?? defaultCode,
  defaultCode,
});

type Data = Pick<PlateDataEntry, 'heatNo' | 'certNo' | 'material'>;

export function plateData(tank: TankDefinition, key: string): Data {
  const { heatNo, certNo, material } = plateEntry(tank, key);
  return { ...(heatNo && { heatNo }), ...(certNo && { certNo }), ...(material && { material }) };
}

/** The heat and material of a plate, for where it is shown without a certificate. */
export function heatAndMaterial(tank: TankDefinition, key: string): Data {
  const { certNo: _, ...data } = plateData(tank, key);
  return data;
}
