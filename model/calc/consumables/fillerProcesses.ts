// What welding processes use, with the values that hold as long as nobody has measured better ones.
import type { Bilingual } from '#model/language.ts';

export interface FillerProcess {
  /** ISO 4063 number. */
  id: string;
  name: Bilingual;
  /** Deposited metal by filler consumed, and between which values that lies. */
  efficiency: number;
  range: readonly [number, number];
  /** Deposition rate in kg/h, while the arc burns. */
  rate: number;
  /** How much of the working time the arc burns. */
  operatorFactor: number;
  /** L/min. */
  gasFlow: number;
  /** Covered electrodes are counted in pieces, the others in packs; submerged-arc wire comes with flux. */
  form: 'electrode' | 'wire' | 'sawWire' | 'rod';
  packKg: number;
}

// biome-ignore format: a table is read by columns
export const PROCESSES: readonly FillerProcess[] = [
  { id: '111', efficiency: 0.6,  range: [0.55, 0.65], rate: 1.5, operatorFactor: 0.3,  gasFlow: 0,  form: 'electrode', packKg: 5,
    name: { tr: '111 — Örtülü elektrot (SMAW)', en: '111 — Covered electrode (SMAW)' } },
  { id: '131', efficiency: 0.93, range: [0.9, 0.95],  rate: 2.5, operatorFactor: 0.35, gasFlow: 18, form: 'wire',      packKg: 7,
    name: { tr: '131 — MIG dolu tel (GMAW)', en: '131 — MIG solid wire (GMAW)' } },
  { id: '135', efficiency: 0.93, range: [0.9, 0.97],  rate: 3,   operatorFactor: 0.4,  gasFlow: 15, form: 'wire',      packKg: 15,
    name: { tr: '135 — MAG dolu tel (GMAW)', en: '135 — MAG solid wire (GMAW)' } },
  { id: '136', efficiency: 0.83, range: [0.8, 0.87],  rate: 3.5, operatorFactor: 0.4,  gasFlow: 18, form: 'wire',      packKg: 15,
    name: { tr: '136 — Gaz korumalı özlü tel (FCAW)', en: '136 — Gas-shielded flux-cored wire (FCAW)' } },
  { id: '138', efficiency: 0.92, range: [0.9, 0.95],  rate: 4,   operatorFactor: 0.4,  gasFlow: 16, form: 'wire',      packKg: 15,
    name: { tr: '138 — Metal özlü tel (MCAW)', en: '138 — Metal-cored wire (MCAW)' } },
  { id: '121', efficiency: 0.99, range: [0.95, 1],    rate: 7,   operatorFactor: 0.6,  gasFlow: 0,  form: 'sawWire',   packKg: 25,
    name: { tr: '121 — Tozaltı tel (SAW)', en: '121 — Submerged arc, wire (SAW)' } },
  { id: '141', efficiency: 0.97, range: [0.95, 1],    rate: 0.6, operatorFactor: 0.3,  gasFlow: 10, form: 'rod',       packKg: 5,
    name: { tr: '141 — TIG (GTAW)', en: '141 — TIG (GTAW)' } },
];

const [MAG] = PROCESSES.filter(({ id }) => id === '135') as [FillerProcess];

/** Any other number counts as MAG. */
export const processDef = (id: string): FillerProcess => PROCESSES.find((one) => one.id === id) ?? MAG;

/** Deposition rates of covered electrodes in kg/h, by their core diameter in mm. */
export const SMAW_RATE: ReadonlyMap<number, number> = new Map([
  [2.5, 0.8],
  [3.2, 1.1],
  [4, 1.5],
  [5, 2.1],
]);

export interface WeldMetal {
  id: string;
  name: Bilingual;
  /** g/cm³. */
  density: number;
}
export const STEEL_DENSITY = 7.85;

// biome-ignore format: a table is read by columns
export const MATERIALS: readonly WeldMetal[] = [
  { id: 'cs',     density: STEEL_DENSITY, name: { tr: 'Karbon / düşük alaşımlı çelik', en: 'Carbon / low-alloy steel' } },
  { id: 'ss',     density: 7.95, name: { tr: 'Östenitik paslanmaz (304/316)', en: 'Austenitic stainless (304/316)' } },
  { id: 'duplex', density: 7.8,  name: { tr: 'Dubleks paslanmaz', en: 'Duplex stainless' } },
  { id: 'ni',     density: 8.44, name: { tr: 'Nikel alaşımı (625 vb.)', en: 'Nickel alloy (625 etc.)' } },
  { id: 'al',     density: 2.7,  name: { tr: 'Alüminyum alaşımı', en: 'Aluminium alloy' } },
  { id: 'cu',     density: 8.9,  name: { tr: 'Bakır / CuNi', en: 'Copper / CuNi' } },
];
