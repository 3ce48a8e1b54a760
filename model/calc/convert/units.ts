// A value in all the units in which it is met on site.
import type { Bilingual } from '#model/language.ts';

interface Unit {
  id: string;
  label: string;
  /** In the first unit of the quantity. */
  factor: number;
  /** What it shows where the first unit shows 0. */
  zero: number;
}

interface UnitGroup {
  id: string;
  label: Bilingual;
  units: readonly [Unit, ...Unit[]];
}

type Row = readonly [id: string, label: string, factor: number, zero?: number];
const unit = ([id, label, factor, zero = 0]: Row): Unit => ({ id, label, factor, zero });
const units = (first: Row, ...rows: readonly Row[]): UnitGroup['units'] => [unit(first), ...rows.map(unit)];

// biome-ignore format: a table is read by columns
export const UNIT_GROUPS: readonly [UnitGroup, ...UnitGroup[]] = [
  { id: 'length',      label: { tr: 'Uzunluk', en: 'Length' },
    units: units(['mm', 'mm', 1], ['in', 'in', 25.4], ['m', 'm', 1000], ['ft', 'ft', 304.8]) },
  { id: 'pressure',    label: { tr: 'Basınç', en: 'Pressure' },
    units: units(['bar', 'bar', 1], ['psi', 'psi', 1 / 14.5037738], ['MPa', 'MPa', 10], ['kPa', 'kPa', 0.01], ['kgcm2', 'kgf/cm²', 0.980665]) },
  { id: 'temperature', label: { tr: 'Sıcaklık', en: 'Temperature' },
    units: units(['C', '°C', 1], ['F', '°F', 5 / 9, 32], ['K', 'K', 1, 273.15]) },
  { id: 'heat',        label: { tr: 'Isı girdisi', en: 'Heat input' },
    units: units(['kJmm', 'kJ/mm', 1], ['kJin', 'kJ/in', 1 / 25.4], ['Jin', 'J/in', 1 / 25400], ['kJcm', 'kJ/cm', 0.1]) },
  { id: 'flow',        label: { tr: 'Gaz debisi', en: 'Gas flow' },
    units: units(['Lmin', 'L/dk', 1], ['CFH', 'CFH (ft³/h)', 0.4719474], ['m3h', 'm³/h', 1000 / 60]) },
  { id: 'mass',        label: { tr: 'Kütle', en: 'Mass' },
    units: units(['kg', 'kg', 1], ['lb', 'lb', 0.45359237], ['g', 'g', 0.001]) },
  { id: 'speed',       label: { tr: 'Hız (ilerleme / tel)', en: 'Speed (travel / wire)' },
    units: units(['mmmin', 'mm/dk', 1], ['cmmin', 'cm/dk', 10], ['inmin', 'in/dk', 25.4], ['mmin', 'm/dk', 1000]) },
  { id: 'stress',      label: { tr: 'Gerilme', en: 'Stress' },
    units: units(['MPa', 'MPa (N/mm²)', 1], ['ksi', 'ksi', 6.894757], ['psi', 'psi', 0.006894757]) },
  { id: 'energy',      label: { tr: 'Darbe enerjisi', en: 'Impact energy' },
    units: units(['J', 'J', 1], ['ftlb', 'ft·lbf', 1.355818]) },
];

/** The group with this id, or the first one when the id is unknown. */
export const unitGroup = (id: string): UnitGroup => UNIT_GROUPS.find((group) => group.id === id) ?? UNIT_GROUPS[0];
export const unitIn = ({ units }: UnitGroup, id: string): Unit => units.find((unit) => unit.id === id) ?? units[0];

/** Between two units of one quantity. */
export const convertUnit = (value: number, from: Unit, to: Unit): number =>
  ((value - from.zero) * from.factor) / to.factor + to.zero;
