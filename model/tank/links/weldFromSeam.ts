// What a seam knows of the weld that is to lie on it. The texts become part of the weld: they are Turkish in both languages.
import type { NdtMethod, WeldRecord, WeldType } from '#model/weldlog/record/weld.ts';
import { plateByKey } from '../plates/layoutIndex.ts';
import type { LayoutPlate, LayoutSeam, SeamKind, TankLayout } from '../plates/tankLayout.ts';
import { codeKey } from '../record/codes.ts';
import { courseNo } from '../record/courseNumbers.ts';
import type { TankDefinition } from '../record/tank.ts';
import { weldCodeKeys } from './codeKeys.ts';

const BUTT: readonly SeamKind[] = ['V', 'H', 'A', 'P'];
const VACUUM_TESTED: readonly SeamKind[] = ['B', 'SK', 'AB'];

/** Around an opening only the weld of the neck is a butt weld. */
const weldTypeFor = ({ kind, seq }: LayoutSeam): WeldType =>
  BUTT.includes(kind) || (kind === 'N' && seq === 1) ? 'BW' : 'FW';

const defaultNdtFor = ({ kind }: LayoutSeam): NdtMethod[] => (VACUUM_TESTED.includes(kind) ? ['VB'] : []);

/** The weld's line: on which part of which tank it lies. */
function seamLine(tank: TankDefinition, { kind, course = 0, opening, patch }: LayoutSeam): string {
  return `${tank.tag} ${part()}`.trim();

  function part(): string {
    const no = `K${courseNo(tank, course)}`;
    switch (kind) {
      case 'V':
        return `Gövde ${no}`;
      case 'H':
        return `Gövde ${no}/K${courseNo(tank, course + 1)}`;
      case 'A':
        return 'Annular';
      case 'B':
      case 'SK':
      case 'AB':
        return 'Taban';
      case 'SB':
        return 'Gövde–taban';
      case 'R':
      case 'RS':
        return 'Çatı';
      case 'BP':
        return `Taban yaması ${tank.bottomPatches?.find(({ id }) => id === patch)?.tag ?? ''}`;
      case 'P':
        return `${tank.patches?.find(({ id }) => id === patch)?.tag ?? 'Yama'} (${no})`;
      case 'N':
        return tank.openings.find(({ id }) => id === opening)?.tag ?? 'Açıklık';
    }
  }
}

const platesOf = (layout: TankLayout, { plates }: LayoutSeam): LayoutPlate[] =>
  plates.flatMap((key) => plateByKey(layout).get(key) ?? []);

const heatsOf = (layout: TankLayout, seam: LayoutSeam): string[] => [
  ...new Set(platesOf(layout, seam).flatMap(({ heatNo }) => heatNo || [])),
];

/** The material of a seam: that of its plates, or of its course. */
const seamMaterial = (tank: TankDefinition, layout: TankLayout, seam: LayoutSeam): string =>
  platesOf(layout, seam).find(({ material }) => material)?.material ?? tank.courses[seam.course ?? 0]?.material ?? '';

/** The seam's code, or the first of "-2", "-3" … behind it that no weld bears. */
function freeWeldNo(code: string, welds: readonly WeldRecord[]): string {
  const taken = new Set(welds.map((weld) => weldCodeKeys(weld).code));
  let no = code;
  for (let count = 2; taken.has(codeKey(no)); count++) no = `${code}-${count}`;
  return no;
}

/** The values of a seam for `newWeld`. The welds are those of the whole project. */
export function weldFromSeam(
  tank: TankDefinition,
  layout: TankLayout,
  seam: LayoutSeam,
  welds: readonly WeldRecord[],
): Partial<WeldRecord> {
  const [heat1, heat2] = heatsOf(layout, seam);
  return {
    weldNo: freeWeldNo(seam.code, welds),
    line: seamLine(tank, seam),
    spool: '',
    date: '',
    thickness: seam.thickness,
    diameter: null,
    material: seamMaterial(tank, layout, seam),
    weldType: weldTypeFor(seam),
    ndtRequired: defaultNdtFor(seam),
    ndtPercent: null,
    tankId: tank.id,
    ...(heat1 && { heat1 }),
    ...(heat2 && { heat2 }),
  };
}

/** The heats of the seam's plates where the weld has none yet. */
export function suggestHeats(
  weld: WeldRecord,
  layout: TankLayout,
  seam: LayoutSeam,
): Pick<WeldRecord, 'heat1' | 'heat2'> | undefined {
  const [heat1, heat2] = heatsOf(layout, seam);
  const first = heat1 && !weld.heat1 ? { heat1 } : undefined;
  const second = heat2 && !weld.heat2 && heat2 !== weld.heat1 ? { heat2 } : undefined;
  return first || second ? { ...first, ...second } : undefined;
}
