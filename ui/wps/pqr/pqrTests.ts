// The tables of the tests that a qualification weld has passed: columns, and what follows from the readings.
import type { Bilingual } from '#model/language.ts';
import { newBend, newHardness, newImpact, newNdt, newTensile, type PqrRecord } from '#model/wps/pqr.ts';
import { formatNum, hardnessMax, impactAverage, tensileRm } from '#model/wps/pqrResults.ts';

export type TestName = 'tensile' | 'bend' | 'impact' | 'hardness' | 'ndt';
export type TestRow<Name extends TestName> = PqrRecord[Name][number];

interface TestColumn<Row> {
  label: Bilingual;
  /** In px on a sheet of 1412. */
  width: number;
  /** What the column stores, or else what it works out. */
  member?: keyof Row & string;
  figure?(row: Row): string;
  suggestions?: readonly string[];
}

export interface PqrTest<Name extends TestName> {
  name: Name;
  title: Bilingual;
  columns: readonly TestColumn<TestRow<Name>>[];
  /** A new row. */
  make(): TestRow<Name>;
}

const SPECIMEN = { member: 'specimen', width: 140, label: { tr: 'Numune', en: 'Specimen' } } as const;

// biome-ignore format: a table is read by columns
export const TENSILE: PqrTest<'tensile'> = {
  name: 'tensile',
  title: { tr: 'Çekme testi (QW-150 / ISO 4136)', en: 'Tensile test (QW-150 / ISO 4136)' },
  make: newTensile,
  columns: [
    SPECIMEN,
    { member: 'width',     width: 130, label: { tr: 'En [mm]',       en: 'Width [mm]' } },
    { member: 'thickness', width: 130, label: { tr: 'Kalınlık [mm]', en: 'Thickness [mm]' } },
    { member: 'area',      width: 130, label: { tr: 'Alan [mm²]',    en: 'Area [mm²]' } },
    { member: 'maxLoad',   width: 130, label: { tr: 'Maks yük [kN]', en: 'Max. load [kN]' } },
    { figure: (row) => formatNum(tensileRm(row), 0), width: 110, label: { tr: 'Rm [MPa]', en: 'Rm [MPa]' } },
    { member: 'fracture',  width: 280, label: { tr: 'Kırılma yeri',  en: 'Fracture location' } },
  ],
};
// biome-ignore format: a table is read by columns
export const BEND: PqrTest<'bend'> = {
  name: 'bend',
  title: { tr: 'Eğme testi (QW-160 / ISO 5173)', en: 'Bend test (QW-160 / ISO 5173)' },
  make: newBend,
  columns: [
    SPECIMEN,
    { member: 'type',    width: 130, label: { tr: 'Tip',               en: 'Type' }, suggestions: ['face', 'root', 'side', 'longitudinal'] },
    { member: 'mandrel', width: 170, label: { tr: 'Mandrel çapı [mm]', en: 'Mandrel dia. [mm]' } },
    { member: 'angle',   width: 100, label: { tr: 'Açı [°]',           en: 'Angle [°]' } },
    { member: 'note',    width: 510, label: { tr: 'Not',               en: 'Note' } },
  ],
};
// biome-ignore format: a table is read by columns
export const IMPACT: PqrTest<'impact'> = {
  name: 'impact',
  title: { tr: 'Darbe testi (QW-170 / ISO 9016)', en: 'Impact test (QW-170 / ISO 9016)' },
  make: newImpact,
  columns: [
    SPECIMEN,
    { member: 'location',    width: 190, label: { tr: 'Çentik konumu', en: 'Notch location' } },
    { member: 'notch',       width: 100, label: { tr: 'Çentik',        en: 'Notch' } },
    { member: 'size',        width: 110, label: { tr: 'Boyut [mm]',    en: 'Size [mm]' } },
    { member: 'temperature', width: 140, label: { tr: 'Sıcaklık [°C]', en: 'Temperature [°C]' } },
    { member: 'e1',          width: 90,  label: { tr: 'J 1',           en: 'J 1' } },
    { member: 'e2',          width: 90,  label: { tr: 'J 2',           en: 'J 2' } },
    { member: 'e3',          width: 90,  label: { tr: 'J 3',           en: 'J 3' } },
    { figure: (row) => formatNum(impactAverage(row)), width: 100, label: { tr: 'Ort. [J]', en: 'Avg. [J]' } },
  ],
};
// biome-ignore format: a table is read by columns
export const HARDNESS: PqrTest<'hardness'> = {
  name: 'hardness',
  title: { tr: 'Sertlik (ISO 9015-1, HV10)', en: 'Hardness (ISO 9015-1, HV10)' },
  make: newHardness,
  columns: [
    { member: 'location', width: 180, label: { tr: 'Bölge (BM / HAZ / WM)', en: 'Zone (BM / HAZ / WM)' } },
    { member: 'values',   width: 290, label: { tr: 'HV noktaları',          en: 'HV points' } },
    { figure: (row) => formatNum(hardnessMax(row.values), 0), width: 70, label: { tr: 'Maks', en: 'Max' } },
  ],
};
// biome-ignore format: a table is read by columns
export const NDT: PqrTest<'ndt'> = {
  name: 'ndt',
  title: { tr: 'Tahribatsız muayene', en: 'Non-destructive testing' },
  make: newNdt,
  columns: [
    { member: 'method', width: 140, label: { tr: 'Yöntem',   en: 'Method' } },
    { member: 'report', width: 220, label: { tr: 'Rapor no', en: 'Report no.' } },
  ],
};
