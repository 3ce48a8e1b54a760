// The estimate of the consumables screen: its entries as they were typed, and what follows from them.
import { pipeFor } from '#model/joints/fittings/fittingSizes.ts';
import { type PipeDimensions, pipeDims } from '#model/joints/pipeSizes.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { exactText, roundTo } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { type ConsumablesResult, computeConsumables } from './consumables.ts';
import { processDef, SMAW_RATE } from './fillerProcesses.ts';
import { CAP_OVERLAP, capArea, type SectionAreaResult, sectionArea } from './sectionArea.ts';
import { type TankSeams, tankSeams } from './tankSeams.ts';
import { branchWeldLength, pipeWeldLength } from './weldLengths.ts';

export const INITIAL = {
  id: 'consumables',
  proc: '135',
  mat: 'cs',
  density: '7,85',
  joint: 'V',
  t: '12',
  gap: '2',
  rf: '2',
  angle: '60',
  angle2: '',
  split: '50',
  radius: '6',
  cap: '2',
  overlap: '1,5',
  rootReinf: '1',
  /** "throat": the leg is the throat. */
  filletBy: 'leg',
  leg: '6',
  convexity: '1',
  bothSides: false,
  /** "drawing": the area is given, not the joint. */
  areaSrc: 'calc',
  drawGroove: '',
  drawTop: '',
  /** "plate", "pipe", "tank" or "branch". */
  lenMode: 'pipe',
  plateLen: '1',
  plateCount: '1',
  /** Or "custom": then the diameter is typed. */
  nps: '6',
  sch: '40',
  od: '168,3',
  pipeCount: '20',
  tankD: '10',
  tankH: '10',
  tankW: '2',
  tankL: '6',
  tankCount: '1',
  tankBottom: false,
  tankRoof: false,
  tankSlope: '10',
  tankSel: ['vertical', 'circumferential'],
  branchSeam: '',
  branchCount: '1',
  eff: '',
  waste: '10',
  eDia: '3,2',
  eLen: '350',
  eMass: '',
  rate: '',
  of: '',
  gas: '',
  cyl: '10',
  flux: '1,2',
  pack: '',
  pFiller: '',
  pGas: '',
  pFlux: '',
  pLabor: '',
  currency: '₺',
  /** The name of the next row of the list. */
  label: '',
  /** The unit of the lengths below: "mm" or "in". */
  u: 'mm',
};
export type ConsumablesToolState = typeof INITIAL;

/** What is typed in the unit of the drawing. */
const LEN_KEYS = [
  't',
  'gap',
  'rf',
  'radius',
  'cap',
  'overlap',
  'rootReinf',
  'leg',
  'convexity',
  'drawTop',
  'od',
  'branchSeam',
] as const;
const AREA_KEYS = ['drawGroove'] as const;

/** The text of a number that a screen writes into a box. */
export const typedText = (value: number, decimals: number): string => exactText(roundTo(value, decimals), 'tr');

/** What is no number stays as it is. */
const convertField = (text: string, factor: number, decimals: number): string =>
  Number.isNaN(n(text)) ? text : typedText(n(text) * factor, decimals);

/** The entries in the other unit. */
export function inUnit(state: ConsumablesToolState, u: 'mm' | 'in'): Partial<ConsumablesToolState> {
  if (state.u === u) return {};
  const [factor, lengthDecimals, areaDecimals] = u === 'in' ? [1 / MM_PER_INCH, 4, 4] : [MM_PER_INCH, 2, 1];
  return {
    u,
    ...Object.fromEntries(LEN_KEYS.map((key) => [key, convertField(state[key], factor, lengthDecimals)])),
    ...Object.fromEntries(AREA_KEYS.map((key) => [key, convertField(state[key], factor ** 2, areaDecimals)])),
  };
}

/** A length in mm, as it is written into a box in the unit of the entries. */
export const lengthText = ({ u }: ConsumablesToolState, mm: number, inMm = 1, inInches = 4): string =>
  u === 'in' ? typedText(mm / MM_PER_INCH, inInches) : typedText(mm, inMm);
/** The same for an area in mm². */
export const areaText = ({ u }: ConsumablesToolState, mm2: number): string =>
  u === 'in' ? typedText(mm2 / MM_PER_INCH ** 2, 4) : typedText(mm2, 1);

/** None for a diameter of one's own. A schedule that the size lacks has another in its place. */
export const pipeOf = ({ nps, sch }: ConsumablesToolState): PipeDimensions | undefined =>
  pipeDims(nps, pipeFor(nps, sch)?.sch ?? sch);

/** The deposition rate that holds while none is typed, in kg/h. */
export function usualRate({ proc, eDia }: ConsumablesToolState): number {
  const { form, rate } = processDef(proc);
  return (form === 'electrode' && SMAW_RATE.get(n(eDia) || 3.2)) || rate;
}

export interface Estimate {
  section: SectionAreaResult | null;
  pipe: PipeDimensions | undefined;
  /** The outside diameter of the pipe, in mm. */
  od: number;
  tank: TankSeams | null;
  /** The length of all welds, in m. */
  length: number;
  result: ConsumablesResult | null;
}

export function estimate(state: ConsumablesToolState): Estimate {
  const section = sectionOf(state);
  const pipe = pipeOf(state);
  const od = pipe?.od ?? mm(state, 'od');
  const tank = state.lenMode === 'tank' ? tankOf(state) : null;
  const length = lengthOf(state, od, tank);
  const result = section && resultOf(state, section.total, length);
  return { section, pipe, od, tank, length, result };
}

const mm = (state: ConsumablesToolState, key: (typeof LEN_KEYS)[number]): number =>
  n(state[key]) * (state.u === 'in' ? MM_PER_INCH : 1);
const share = (text: string): number => n(text) / 100;
const countOf = (text: string): number => (Number.isNaN(n(text)) ? 1 : n(text));

function sectionOf(state: ConsumablesToolState): SectionAreaResult | null {
  if (state.areaSrc === 'drawing') return drawnSection(state);
  const { joint, filletBy, bothSides } = state;
  return sectionArea({
    joint,
    t: mm(state, 't'),
    gap: mm(state, 'gap'),
    rootFace: mm(state, 'rf'),
    angle: n(state.angle),
    angle2: n(state.angle2),
    split: share(state.split),
    radius: mm(state, 'radius'),
    cap: mm(state, 'cap'),
    capOverlap: mm(state, 'overlap'),
    rootReinf: mm(state, 'rootReinf'),
    [filletBy === 'throat' ? 'throat' : 'leg']: mm(state, 'leg'),
    convexity: mm(state, 'convexity'),
    bothSides,
  });
}

/** With one cap over the width that was taken from the drawing. */
function drawnSection(state: ConsumablesToolState): SectionAreaResult | null {
  const groove = n(state.drawGroove) * (state.u === 'in' ? MM_PER_INCH ** 2 : 1);
  if (!(groove > 0)) return null;
  const topWidth = mm(state, 'drawTop') || 0;
  const overlap = mm(state, 'overlap');
  const over = 2 * (overlap >= 0 ? overlap : CAP_OVERLAP);
  const reinforcement = topWidth > 0 ? capArea(topWidth + over, mm(state, 'cap')) : 0;
  const formula = { tr: 'A = |çokgen| + ⅔·w·h', en: 'A = |polygon| + ⅔·w·h' };
  return { groove, reinforcement, total: groove + reinforcement, topWidth, formula };
}

const tankOf = (state: ConsumablesToolState): TankSeams | null =>
  tankSeams({
    diameter: n(state.tankD),
    height: n(state.tankH),
    plateWidth: n(state.tankW),
    plateLength: n(state.tankL),
    count: n(state.tankCount),
    bottom: state.tankBottom,
    roof: state.tankRoof,
    roofSlopeDeg: n(state.tankSlope),
  });

function lengthOf(state: ConsumablesToolState, od: number, tank: TankSeams | null): number {
  switch (state.lenMode) {
    case 'plate':
      return (n(state.plateLen) || 0) * countOf(state.plateCount);
    case 'branch':
      return branchWeldLength(mm(state, 'branchSeam'), countOf(state.branchCount));
    case 'tank': {
      const seams = tank?.seams.filter(({ id }) => state.tankSel.includes(id)) ?? [];
      return seams.reduce((sum, { length }) => sum + length, 0) * (tank?.count ?? 0);
    }
    default:
      return pipeWeldLength(od, n(state.pipeCount));
  }
}

const resultOf = (state: ConsumablesToolState, area: number, length: number): ConsumablesResult | null =>
  computeConsumables({
    process: state.proc,
    area,
    length,
    density: n(state.density),
    efficiency: share(state.eff),
    waste: share(state.waste),
    electrodeDia: n(state.eDia),
    electrodeLen: n(state.eLen),
    electrodeMassG: n(state.eMass),
    packKg: n(state.pack),
    depositionRate: n(state.rate) || usualRate(state),
    operatorFactor: share(state.of),
    gasFlow: n(state.gas),
    cylinderM3: n(state.cyl),
    fluxRatio: n(state.flux),
    priceFiller: n(state.pFiller),
    priceGas: n(state.pGas),
    priceFlux: n(state.pFlux),
    priceLabor: n(state.pLabor),
  });
